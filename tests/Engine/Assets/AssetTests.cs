using System.IO.Compression;
using Nerith.Formats;

namespace Nerith.Engine.Tests;

public sealed class AssetTests : IDisposable
{
    readonly string path = Path.Combine(ContentFolder.Built, "AssetTests.txt");
    readonly string archive = Path.Combine(ContentFolder.Built, "AssetTests.zip");

    public AssetTests()
    {
        Loop.Start();
        Directory.CreateDirectory(ContentFolder.Built);
        File.WriteAllText(path, "content");
        using var packed = new ZipArchive(File.Create(archive), ZipArchiveMode.Create);
        packed.CreateEntryFromFile(path, "Packed.txt");
    }

    public void Dispose()
    {
        Loop.Stop();
        File.Delete(path);
        File.Delete(archive);
    }

    [Theory]
    [InlineData("AssetTests", "content")]
    [InlineData("Assets/AssetTests.bytes", "content")]
    [InlineData("AssetTests ", "content")]       // the blank belongs to some names, but to no file
    [InlineData("AssetTests/Packed", "content")] // from the archive that a player has in place of the folder
    [InlineData("AssetTests/Other", null)]
    [InlineData("AssetTest", null)]
    [InlineData("", null)]
    public void A_path_leads_to_what_comes_with_the_program(string path, string? content)
    {
        Assert.Equal(content, Assets.Load<string>(path));
        var pending = Assets.LoadAsync<string>(path);
        Assert.False(pending.IsDone);
        Assert.Equal(content, World.Finish(pending).Value);
    }

    [Fact]
    public void What_is_still_used_stays_shared_when_the_rest_is_forgotten()
    {
        var used = Assets.Load<string>("AssetTests");
        for (var change = 0; change < 2; change++)
        {
            Assets.ForgetUnused();
            GC.Collect();
        }
        Assert.Same(used, Assets.Load<string>("AssetTests"));
    }
}
