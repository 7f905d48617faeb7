using System.IO.Compression;
using Nerith.Formats;
using Nerith.Makers.Content;

namespace Nerith.Makers.Tests;

public sealed class BundleTests : IDisposable
{
    const string Prefabs = "AssetBundle/Scenario/EventMacro/Prefab", Props = "AssetBundle/Graphics/Props";

    readonly string root = Directory.CreateTempSubdirectory("bundles").FullName;
    Catalog catalog;

    public BundleTests()
    {
        Write("content/Aliases.txt", "Graphics/Props/* = Graphics/Prefabs/ITEMs/ITEM_prop/ITEM_prop_$1");
        Write("content/Bundles.txt", $"""
            Scenario/Story/opening/*       things/first   inApp All
            Scenario/Story/**/*            things/$1      All
            Scenario/Tours/*/*             things/Tours   All
            {Props}/**                     things/shared  All
            {Prefabs}/**                   things/shared  All
            AssetBundle/Scenario/Scenes/*  scenes/$1      All
            AssetBundle/**                 other          All
            """);
        Write("content/Parts/Hands.xml", $"<parts><part name='Hand' needs='whose'><Copy of='{Props}/{{whose}}Hand'/></part></parts>".Replace('\'', '"'));
        foreach (var thing in "bell boat cup face1 face2 face3 rieseHand karinHand letter rope".Split(' '))
            Write($"build/{Props}/{thing}.glb", thing);
        Template("Bell", "bell");
        Template("Boat", "boat");
        Template("Cup", "cup");
        Template("BoatWithCup", "cup");
        Template("Faces", "face{each}", "each=\"1..2\"");
        Write($"content/{Prefabs}/RieseHand.xml", "<Hand whose=\"riese\"/>");
        Write("content/AssetBundle/Scenario/Scenes/farewell.xml", "<Clip weaponName=\"ITEM_prop_letter\"/>");
        foreach (var picture in "Lake Meadow Place".Split(' '))
            Write($"build/AssetBundle/UI/BG/{picture}.webp", picture == "Lake" ? "lake" : "meadow");
        Story("Story/opening", 10000, "Bell RieseHand");
        Story("Story/lake", 10301, "Bell Boat BoatWithCup Cup");
        Story("Story/Outings/riese", 60011, "Cup Faces");
        Story("Tours/things", 90001, "Bell Boat Cup Faces RieseHand");
        Write("content/Scenario/Tours/hands.play", "scenario 90002");
        Write("build/AssetBundle/Scenario/EventMacro/scenario90002.bytes", $"\"Assets/{Props}/face3.prefab\"");

        catalog = Pack();
    }

    [Theory]
    [InlineData("bell", "things/first")]            // seen first in the opening, and again later
    [InlineData("boat", "things/lake")]             // tours don't count
    [InlineData("cup", "things/shared")]
    [InlineData("face2", "things/Outings/riese")]   // a name with a gap
    [InlineData("face3", "things/Tours")]
    [InlineData("rieseHand", "things/first")]       // named by a part
    [InlineData("karinHand", null)]                 // nobody shows it
    [InlineData("letter", "scenes/farewell.xml")]   // held in a scene, which names the model
    [InlineData("rope", null)]
    public void A_thing_is_downloaded_with_the_stories_that_show_it(string thing, string? bundle) =>
        Assert.Equal(bundle, HolderOf($"Assets/{Props}/{thing}.glb") is { } holder ? NameOf(holder.File) : null);

    [Theory]
    [InlineData("BoatWithCup", "cup")]
    [InlineData("RieseHand", "rieseHand")]
    [InlineData("Faces", "face1")]
    public void What_a_template_names_is_in_its_own_bundle_or_in_one_that_this_needs(string template, string thing)
    {
        var holder = HolderOf($"Assets/{Prefabs}/{template}.xml")!;
        Assert.Contains(HolderOf($"Assets/{Props}/{thing}.glb")!.File, holder.Needs.Append(holder.File));
    }

    [Fact]
    public void A_picture_with_several_files_is_packed_once_and_keeps_all_addresses()
    {
        var bundle = HolderOf("Assets/AssetBundle/UI/BG/Place.webp")!;
        using var archive = ZipFile.OpenRead(Path.Combine(root, "build/Public", bundle.File));
        var packed = archive.Entries.Where(static entry => entry.Name.EndsWith(".webp", StringComparison.Ordinal));
        Assert.Equal(["Lake.webp", "Meadow.webp"], packed.Select(static entry => entry.Name));
        var paths = "Lake Meadow Place".Split(' ').Select(name => bundle.Assets[$"Assets/AssetBundle/UI/BG/{name}.webp"]);
        Assert.Equal(["Lake.webp", "Meadow.webp", "Meadow.webp"], paths.Select(Path.GetFileName));
    }

    [Fact]
    public void Only_what_has_changed_or_is_missing_is_packed_again()
    {
        string FileWith(string thing) => Path.Combine(root, "build/Public", HolderOf($"Assets/{Props}/{thing}.glb")!.File);
        var (bell, boat, cup) = (FileWith("bell"), FileWith("boat"), FileWith("cup"));
        var before = new DateTime(2020, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        File.SetLastWriteTimeUtc(cup, before);
        File.Delete(boat);
        Write($"build/{Props}/bell.glb", "a larger bell");

        catalog = Pack();

        Assert.NotEqual(bell, FileWith("bell"));
        Assert.Equal((boat, true), (FileWith("boat"), File.Exists(boat)));
        Assert.Equal((cup, before), (FileWith("cup"), File.GetLastWriteTimeUtc(cup)));
    }

    public void Dispose() => Directory.Delete(root, recursive: true);

    Catalog Pack()
    {
        var step = new BundleMaker().Plan(Path.Combine(root, "content"), Path.Combine(root, "build")).Single();
        Directory.CreateDirectory(Path.GetDirectoryName(step.Outputs[0])!);
        step.Make();
        return Catalog.Read(File.ReadAllBytes(step.Outputs[0]));
    }

    static string NameOf(string file) => file["bundles/".Length..file.LastIndexOf('-')];

    Bundle? HolderOf(string address) => catalog.Bundles.SingleOrDefault(bundle => bundle.Assets.ContainsKey(address));

    void Template(string name, string thing, string more = "") =>
        Write($"content/{Prefabs}/{name}.xml", $"<PrefabScript><Copy {more} of=\"{Props}/{thing}\"/></PrefabScript>");

    void Story(string screenplay, int number, string things)
    {
        Write($"content/Scenario/{screenplay}.play", $"scenario {number}");
        Write($"build/AssetBundle/Scenario/EventMacro/scenario{number}.bytes",
            string.Join('\n', things.Split(' ').Select(thing => $"\"Assets/{Prefabs}/{thing}.prefab\"")));
    }

    void Write(string path, string text)
    {
        var file = Path.Combine(root, path);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }
}
