using Nerith.Makers.Screenplays;

namespace Nerith.Makers.Content;

/// <summary>Where a file goes: a bundle, and the groups in which that is downloaded.</summary>
readonly record struct BundlePlace(string Bundle, string Labels)
{
    /// <summary>The bundle for things that several show. Its lines in the table tell which files are things.</summary>
    const string Shared = "things/shared";

    /// <summary>The label of what is there before the first story.</summary>
    const string First = "inApp";

    /// <summary>
    /// Finds the places of all files by their paths. Most have that of the first line that fits. The things of stories go with whoever
    /// shows them, so that nobody waits for what is seen much later. A thing that nobody shows, such as a piece of which others are made,
    /// has no place.
    /// </summary>
    public static Dictionary<string, BundlePlace> FindAll(
        IReadOnlyList<BundleRule> rules, string content, IReadOnlyList<Asset> assets, References references)
    {
        var places = assets.ToDictionary(asset => asset.Path, asset => BundleRule.PlaceOf(rules, asset.Path));
        var things = assets.Where(asset => places[asset.Path].Bundle == Shared).ToDictionary(asset => asset.Path, references.In);
        var showing = assets.Where(asset => !things.ContainsKey(asset.Path)).ToList();
        var stories = StoriesIn(content);
        // Tours show things of all stories, and only to those who make the game. So they get what nobody else shows.
        foreach (var areTours in (bool[])[false, true])
        {
            var shown = new Dictionary<string, HashSet<BundlePlace>>();
            foreach (var asset in showing)
                if (!stories.TryGetValue(Path.GetFileNameWithoutExtension(asset.Path), out var story))
                    Note(references.In(asset), places[asset.Path]);
                else if (story.StartsWith("Scenario/Tours/", StringComparison.Ordinal) == areTours)
                    Note(references.In(asset), BundleRule.PlaceOf(rules, story));
            foreach (var (thing, by) in shown)
            {
                places[thing] = by.Count == 1 ? by.Single()
                    : by.Where(IsFirst).OrderBy(place => place.Bundle, StringComparer.Ordinal).FirstOrDefault(places[thing]);
                things.Remove(thing);
            }

            void Note(IEnumerable<string> named, BundlePlace place)
            {
                foreach (var path in named)
                {
                    if (!things.TryGetValue(path, out var itself))
                        continue;
                    if (!shown.TryGetValue(path, out var by))
                        shown[path] = by = [];
                    if (by.Add(place))
                        Note(itself, place);
                }
            }
        }
        foreach (var thing in things.Keys)
            places.Remove(thing);
        return places;
    }

    /// <summary>The authored files that it reads besides the assets.</summary>
    public static IEnumerable<string> Sources(string content) => ScreenplayMaker.Sources(content);

    static bool IsFirst(BundlePlace place) => place.Labels.Split(' ').Contains(First);

    /// <summary>The path of each story, such as "Scenario/Story/lake/10301", by the name of its script.</summary>
    static Dictionary<string, string> StoriesIn(string content) =>
        (from file in Sources(content)
         from scenario in Screenplay.Split(TextLine.Read(file))
         let screenplay = Path.ChangeExtension(Path.GetRelativePath(content, file), null).Replace('\\', '/')
         select KeyValuePair.Create(ScreenplayMaker.NameOf(scenario.Id), $"{screenplay}/{scenario.Id}")).ToDictionary();
}
