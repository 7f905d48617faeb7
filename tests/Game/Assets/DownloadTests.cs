using System.Text.RegularExpressions;
using Nerith.Makers.MasterData;
using Nerith.Title;
using static Nerith.Master.MasterData0.Types;

namespace Nerith.Game.Tests;

/// <summary>Bundles come one by one, so each has to say truly what it needs.</summary>
public sealed partial class DownloadTests
{
    static readonly Catalog written = Catalog.Read(File.ReadAllBytes(Path.Combine(ContentFolder.Public, "catalog")));
    static readonly AssetCatalog catalog = new(written, new Uri("http://localhost/"));

    [Fact]
    public void What_a_downloaded_template_loads_is_in_the_bundles_that_it_needs()
    {
        // Content names the game's components; they are found once the game is loaded.
        Assert.NotNull(typeof(LevelManager));
        var lacking = new List<string>();
        foreach (var template in written.Bundles.SelectMany(static bundle => bundle.Assets.Keys).Where(static name => name.EndsWith(".xml")))
        {
            var file = new PackedFile(catalog.Find(template, typeof(object))[0], lacking);
            using var stream = file.Open();
            if (AssetKinds.TypeOfElement(Markup.Read(stream, template).Name) is { } type)
                AssetKinds.Make(type, file);
        }
        Assert.Empty(lacking);
    }

    [Fact]
    public void What_is_seen_before_the_first_battle_is_in_the_first_download()
    {
        var scenes = MasterPacker.Read().Rows<MMainStoryQuest>().Select(static quest => quest.ScenarioId).TakeWhile(static scene => scene > 0);
        int[] stories = [TitlePresenter.FIRST_SCENARIO_ID, TitlePresenter.SECOND_SCENARIO_ID, .. scenes];
        var first = catalog.BundlesOf("inApp").ToHashSet();
        var shown = from story in stories
                    let script = ContentFolder.FileAt(ADV.ADVResourceLoader.GetEventMacroPath(story)["Assets/".Length..])!
                    from name in Address().Matches(File.ReadAllText(script))
                    select catalog.Find(name.Value, typeof(object))[0];
        Assert.True(shown.Count() > stories.Length);
        Assert.Empty(from thing in shown where !first.Contains(thing.Bundle) select thing.PrimaryKey);
    }

    [GeneratedRegex("Assets/[^\"]+")]
    private static partial Regex Address();

    /// <summary>A file of a bundle, which notes what it loads from elsewhere.</summary>
    sealed class PackedFile(AssetLocation location, List<string> lacking) : AssetFile(location.Path!)
    {
        public override Stream Open() => File.OpenRead(ContentFolder.FileAt(Path["Assets/".Length..])!);

        public override object? Load(Type type, string path)
        {
            if (catalog.FindPlain(path, type) is { } needed && !location.Dependencies.Any(bundle => bundle.Bundle == needed.Bundle))
                lacking.Add($"{Path} loads {path} from {needed.Bundle.File}");
            return Assets.Load(type, path);
        }
    }
}
