using System.Text;
using Nerith.Formats;
using Nerith.Robot;
using static Nerith.Engine.Tests.World;

namespace Nerith.Engine.Tests;

public sealed class RemoteAssetTests : IDisposable
{
    static readonly byte[] picture =
        Convert.FromBase64String("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==");

    readonly string folder = Directory.CreateTempSubdirectory("assets").FullName;
    readonly LoopbackServer server;
    readonly List<string> failures = [];
    readonly Bundle pictures, screens, large;

    /// <summary>What the server does with a file instead of sending it; tests change it on the way.</summary>
    Func<byte[], Stream, Task>? fault;

    public RemoteAssetTests()
    {
        DataFolder.Use(Path.Combine(folder, "data"));
        Loop.Start();
        var random = new byte[300_000];
        new Random(1).NextBytes(random);
        pictures = Pack("pictures", ["initial", "All"], [], ("Assets/UI/Icon.png", ".png", picture),
            ("Assets/noise.bytes", ".bytes", random[..50_000]));
        screens = Pack("screens", ["All"], [pictures.File],
            ("Assets/Prefabs/Page.prefab", ".xml", "<Image sprite='UI/Icon'/>"u8.ToArray()),
            ("Assets/Scenes/Stage.scene", ".xml", "<Scene><Node name='a'/><Node name='b'/></Scene>"u8.ToArray()));
        large = Pack("large", ["All"], [], ("Assets/large.bytes", ".bytes", random),
            ("Assets/doll.glb", ".glb", Doll.File), ("Assets/cut.glb", ".glb", Doll.File[..^2000]),
            ("Assets/cut.png", ".png", picture[..20]));
        File.WriteAllBytes(Path.Combine(folder, "catalog.json"), new Catalog([pictures, screens, large]).Write());
        server = new LoopbackServer(Serve);
        RemoteAssets.Failed += failure => failures.Add(failure.Key);
        Finish(RemoteAssets.Open(server.Url + "/catalog.json"));
    }

    public void Dispose()
    {
        Loop.Stop();
        server.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    Bundle Pack(string name, string[] labels, string[] needs,
        params (string Address, string Ending, byte[] Content)[] files)
    {
        var paths = new Dictionary<string, string>();
        foreach (var (address, ending, content) in files)
        {
            paths[address] = Path.Combine(folder, $"{name}{paths.Count}{ending}");
            File.WriteAllBytes(paths[address], content);
        }
        return BundleWriter.Write(folder, name, paths, labels, needs);
    }

    async Task Serve(string head, Stream stream)
    {
        var file = await File.ReadAllBytesAsync(Path.Combine(folder, head.Split(' ')[1].TrimStart('/')));
        if (fault is not null && !head.Contains("catalog"))
        {
            await fault(file, stream);
            return;
        }
        var from = head.Split("Range: bytes=") is [_, var range] ? int.Parse(range.Split('-')[0]) : 0;
        await LoopbackServer.Write(stream,
            $"HTTP/1.1 {(from > 0 ? "206 Partial" : "200 OK")}\r\nContent-Length: {file.Length - from}\r\n\r\n");
        await stream.WriteAsync(file.AsMemory(from));
    }

    static async Task SendHalf(byte[] file, Stream stream)
    {
        await LoopbackServer.Write(stream, $"HTTP/1.1 200 OK\r\nContent-Length: {file.Length}\r\n\r\n");
        await stream.WriteAsync(file.AsMemory(0, file.Length / 2));
    }

    [Fact]
    public void An_asset_comes_with_what_it_refers_to_and_lives_until_the_last_one_gives_it_back()
    {
        var page = Finish(RemoteAssets.Load<Scenode>("Assets/Prefabs/Page.prefab")).Value!;
        var again = Finish(RemoteAssets.Load<Scenode>("Assets/Prefabs/Page.prefab")).Value!;
        var sprite = Finish(RemoteAssets.Load<Sprite>("Assets/UI/Icon.png")).Value!;
        Assert.Same(page, again);
        Assert.Same(sprite, page.Get<Image>()!.Sprite);
        Assert.Equal(0, Finish(RemoteAssets.SizeOf("initial")).Value);
        Assert.Equal(large.Size, Finish(RemoteAssets.SizeOf("All")).Value);

        RemoteAssets.Release(page);
        RemoteAssets.Release(page);
        Assert.Equal(["Assets/UI/Icon.png × 1"], LoadedAsset.Held.Where(name => name.Contains(".png")).Distinct());
        RemoteAssets.Release(sprite);
        Assert.Empty(LoadedAsset.Held);
    }

    [Fact]
    public void A_scene_by_address_is_loaded_and_given_back_with_its_scene()
    {
        var scene = Finish(Scenes.Load("Assets/Scenes/Stage.scene")).Value!;
        Assert.Equal(["a", "b"], scene.Roots.Select(root => root.Name));
        Assert.Single(LoadedAsset.Held);
        Finish(Scenes.Unload(scene));
        Assert.Empty(LoadedAsset.Held);
    }

    [Fact]
    public void A_label_downloads_what_is_missing_and_goes_on_where_it_was_cut_off()
    {
        // One bundle alone: of several, the first to fail may keep the others from beginning.
        fault = SendHalf;
        var download = RemoteAssets.Download(large.File);
        Assert.True(((AssetException)Finish(download.Work).Error!).Web!.IsConnectionError);
        Assert.NotEmpty(failures);

        fault = null;
        server.Requests.Clear();
        download = RemoteAssets.Download("All");
        Assert.Equal(pictures.Size + screens.Size + large.Size, download.Total);
        Assert.Null(Finish(download.Work).Error);
        Assert.Equal(download.Total, download.Received);
        Assert.Contains($"Range: bytes={large.Size / 2}-", string.Concat(server.Requests));
        Assert.Equal(0, RemoteAssets.Download("All").Total);
        Assert.Equal(300_000, Finish(RemoteAssets.Load<byte[]>("Assets/large.bytes")).Value!.Length);
    }

    [Theory]
    [InlineData("cut", "The connection broke")]
    [InlineData("wrong", "the server's file is not the one that the catalog tells of")]
    [InlineData("missing", "HTTP/1.1 404 Not Found")]
    [InlineData("full disk", WebResult.CannotWrite)]
    public void A_failed_download_is_never_taken_for_complete(string what, string reason)
    {
        var place = Path.Combine(RemoteAssets.CacheFolders[0], pictures.Hash[..2], pictures.Hash);
        fault = what switch
        {
            "cut" => SendHalf,
            "wrong" => async (file, stream) => await LoopbackServer.Write(stream,
                $"HTTP/1.1 200 OK\r\nContent-Length: {file.Length}\r\n\r\n{new string('x', file.Length)}"),
            "missing" => async (_, stream) => await LoopbackServer.Write(stream, "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"),
            _ => null
        };
        if (what == "full disk")
        {
            if (!OperatingSystem.IsLinux())
                return;
            // A device that takes no byte, where the download wants to write.
            Directory.CreateDirectory(Path.GetDirectoryName(place)!);
            File.CreateSymbolicLink(place + ".part", "/dev/full");
        }
        var load = Finish(RemoteAssets.Load<Texture>("Assets/UI/Icon.png"));
        Assert.StartsWith($"{pictures.File}: {reason}", load.Error!.Message);
        Assert.Equal([pictures.File], failures);
        Assert.False(File.Exists(place));

        fault = null;
        File.Delete(place + ".part");
        Assert.Equal(1, Finish(RemoteAssets.Load<Texture>("Assets/UI/Icon.png")).Value!.Width);
    }

    [Fact]
    public void A_bundle_damaged_on_the_disk_is_downloaded_again()
    {
        var place = Path.Combine(RemoteAssets.CacheFolders[0], pictures.Hash[..2], pictures.Hash);
        Directory.CreateDirectory(Path.GetDirectoryName(place)!);
        File.WriteAllBytes(place, new byte[pictures.Size]);
        Assert.NotNull(Finish(RemoteAssets.Load<Texture>("Assets/UI/Icon.png")).Value);
    }

    [Fact]
    public void An_aborted_download_ends_and_the_next_one_finishes_it()
    {
        fault = async (file, stream) =>
        {
            await SendHalf(file, stream);
            await Task.Delay(Timeout.Infinite);
        };
        var download = RemoteAssets.Download("Assets/large.bytes");
        while (download.Received < large.Size / 2)
            Loop.Step(1 / 30f);
        download.Abort();
        fault = null;
        Assert.Null(Finish(RemoteAssets.Download("Assets/large.bytes").Work).Error);
        Assert.NotNull(Finish(download.Work).Error);
    }

    [Fact]
    public void A_model_needs_its_file_no_more_once_it_is_loaded()
    {
        var model = Finish(RemoteAssets.Load<Model>("Assets/doll.glb")).Value!;
        var doll = model.Template.Instantiate();
        doll.Get<Animator>()!.Play("bow", normalizedTime: 1.5f);
        doll.Get<Animator>()!.Update(0);
        Assert.Equal(315, doll.FindBelow("chest")!.Transform.LocalAngles.Z, 1e-2f);
    }

    [Theory]
    [InlineData("Assets/cut.glb")]
    [InlineData("Assets/cut.png")]
    public void A_damaged_file_is_a_failure_that_names_it(string address)
    {
        var error = address.EndsWith(".glb")
            ? Finish(RemoteAssets.Load<Model>(address)).Error
            : Finish(RemoteAssets.Load<Texture>(address)).Error;
        Assert.StartsWith($"{address}: ", error!.Message);
        Assert.Empty(LoadedAsset.Held);
    }

    [Fact]
    public void What_the_catalog_does_not_have_is_a_failure_that_names_it()
    {
        Assert.Equal("Assets/none.png: the catalog has no such Texture",
            Finish(RemoteAssets.Load<Texture>("Assets/none.png")).Error!.Message);
        Assert.Equal(["Assets/none.png"], failures);
    }

    [Theory]
    [InlineData("{")]
    [InlineData("{\"bundles\": [{\"file\": \"a.zip\"}]}")]
    [InlineData("{\"bundles\": [{\"file\": \"a\", \"size\": 1, \"hash\": \"../../a\", \"labels\": [], \"needs\": [], \"assets\": {}}]}")]
    public void A_faulty_catalog_is_refused_and_the_former_one_stays(string json)
    {
        File.WriteAllText(Path.Combine(folder, "catalog.json"), json, Encoding.UTF8);
        Assert.Contains("catalog", Finish(RemoteAssets.Open(server.Url + "/catalog.json")).Error!.Message);
        Assert.Equal(3,
            RemoteAssets.Catalog!.Find("All", typeof(object)).Select(location => location.Bundle).Distinct().Count());
    }

    [Fact]
    public void What_a_stopped_game_waited_for_ends_with_it_and_is_not_told_to_the_next()
    {
        var answer = new TaskCompletionSource();
        var heard = new List<string>();
        fault = async (file, stream) =>
        {
            await SendHalf(file, stream);
            await answer.Task;
        };
        var download = RemoteAssets.Download("Assets/large.bytes");
        var late = new Pending<int>();
        download.Work.Finished += _ => heard.Add("download");
        late.Finished += _ => heard.Add("pending");
        var formerGame = MainThread.Context;
        Assert.True(SpinWait.SpinUntil(() => download.Received > 0, TestPlayer.LongestLoading));

        Loop.Start();
        RemoteAssets.Failed += failure => heard.Add(failure.Key);
        // A running transfer keeps its file to itself.
        File.OpenRead(Directory.GetFiles(DataFolder.Path, "*.part", SearchOption.AllDirectories).Single()).Dispose();
        answer.SetResult();
        late.Finish(0);
        formerGame.Post(_ => heard.Add("continuation"), null);
        Loop.Step(1 / 30f);
        Assert.Empty(heard);
    }
}
