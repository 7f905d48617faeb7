using System.Text.RegularExpressions;
using Nerith.Makers.Content;
using Nerith.Makers.MasterData;

namespace Nerith.Films;

/// <summary>Makes movies of the skills that gachas feature, recorded in battles of the running game.</summary>
sealed partial class SkillMovieMaker : IContentMaker, IDisposable
{
    const string Graphics = "AssetBundle/Graphics";

    SkillRecorder? recorder;

    /// <summary>
    /// Of the game's code only what changes a skill's look, or every build would make all movies again.
    /// </summary>
    public IReadOnlyList<string> Code => ["Films", "/Makers/Movies", "/Game/Battle/Shows", "/Engine/Rendering", "/Engine/Effects"];

    public BuildPhase Phase => BuildPhase.Films;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var master = MasterSet.Load(Path.Combine(build, "Public", "masterdata"));
        foreach (var scene in SkillScene.All(master))
        {
            var show = Path.Combine(build, Graphics, "Prefabs/Skill", scene.Show + ".xml");
            var stage = Path.Combine(build, Graphics, "Scenes", scene.Stage + ".xml");
            var models = new[] { scene.User.PrefabName, master.Get<MBattleEnemyView>(scene.Foe).BattlePrefabPath }
                .Select(path => Path.Combine(build, Graphics, "Prefabs", path + "_Model.glb"));
            var movie = Path.Combine(build, Graphics, "Movie/Skill", $"gacha_{scene.Skill.Id}.webp");
            yield return new([show, stage, .. models, .. NamedIn(show, ".vfxb"), .. NamedIn(stage, ".glb")],
                [movie], () => File.WriteAllBytes(movie, (recorder ??= new()).Film(scene)))
            {
                Facts = [$"{scene.Skill.Name} {scene.User.Id} {scene.Card?.Id}"]
            };
        }

        IEnumerable<string> NamedIn(string file, string ending) => Asset().Matches(File.ReadAllText(file))
            .Select(asset => Path.Combine(build, asset.Value + ending)).Distinct().Where(File.Exists);
    }

    public void Dispose() => recorder?.Dispose();

    [GeneratedRegex(@"AssetBundle/[\w/]+")]
    private static partial Regex Asset();
}
