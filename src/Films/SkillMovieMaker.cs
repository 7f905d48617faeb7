using System.Text.RegularExpressions;
using Nerith.Makers.Content;
using Nerith.Makers.MasterData;

namespace Nerith.Films;

/// <summary>Films the skills of all whom a gacha features, each as the battle shows it.</summary>
sealed partial class SkillMovieMaker : IContentMaker, IDisposable
{
    const string Graphics = "AssetBundle/Graphics";

    SkillSet? set;

    /// <summary>Of the game only what shapes a show, for else a movie would be made anew with every build.</summary>
    public IReadOnlyList<string> Code => ["Films", "/Game/Battle/Shows", "/Engine/Rendering", "/Engine/Effects"];

    public Stage Stage => Stage.Films;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var master = MasterSet.Load(Path.Combine(build, "Public", "masterdata"));
        foreach (var scene in SkillScene.All(master))
        {
            var show = Path.Combine(build, Graphics, "Prefabs/Skill", scene.Show + ".xml");
            var models = scene.Foes.Select(foe => master.Get<MBattleEnemyView>(master.Get<MRaidBattleEnemy>(foe).BattleEnemyId).BattlePrefabPath)
                .Append(scene.User.PrefabName).Distinct();
            var movie = Path.Combine(build, Graphics, "Movie/Skill", $"gacha_{scene.Skill.Id}.avi");
            yield return new(
                [
                    show, Path.Combine(build, Graphics, "Scenes", scene.Stage + ".xml"),
                    .. models.Select(model => Path.Combine(build, Graphics, "Prefabs", model + "_Model.glb")),
                    .. Effect().Matches(File.ReadAllText(show)).Select(match => Path.Combine(build, match.Groups[1].Value)).Distinct()
                ],
                [movie], () => File.WriteAllBytes(movie, (set ??= new()).Film(scene)))
            {
                Facts = [$"{scene.Skill.Name} {scene.User.Id} {scene.Card?.Id}"]
            };
        }
    }

    public void Dispose() => set?.Dispose();

    [GeneratedRegex(@"(AssetBundle/[\w/.]+)\.bytes")]
    private static partial Regex Effect();
}
