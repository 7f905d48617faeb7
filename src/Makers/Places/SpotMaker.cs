using System.Numerics;
using Nerith.Makers.Content;
using Nerith.Makers.MasterData;
using Nerith.Makers.Stages;
using static System.FormattableString;

namespace Nerith.Makers.Places;

/// <summary>
/// Writes each stage's table of keys: for each of its spots, how the stage must lie to have that spot at the origin.
/// </summary>
public sealed class SpotMaker : IContentMaker
{
    const string Header = "key,position,rotation,scale,";

    public IReadOnlyList<string> Code => ["Places", "Stages"];

    public BuildPhase Phase => BuildPhase.Scripts;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var folder = Path.Combine(content, "Stages");
        if (!File.Exists(Spot.TableIn(content)))
            yield break;
        var kit = Directory.GetFiles(Path.Combine(folder, "Kit"), "*.txt");
        var plans = Directory.GetFiles(folder, "*.stage").Select(file => new StagePlan(file, kit.Order())).ToList();
        var stages = MasterSet.Load(Path.Combine(build, "Public", "masterdata")).File2.MStage.Select(row => (
            plans.Single(plan => Shows(Path.GetFileNameWithoutExtension(row.ScenePath), plan)).Name,
            File: Path.Combine(build, $"AssetBundle/Graphics/PositionData/Stage{row.Id}_Position.bytes"))).ToList();
        yield return new([Spot.TableIn(content)], [.. stages.Select(stage => stage.File)], () =>
        {
            var spots = Spot.ReadAll(content);
            if (spots.Find(spot => !stages.Exists(stage => stage.Name == spot.Stage)) is { } stray)
                throw new InvalidDataException($"Spots.txt: there is no stage \"{stray.Stage}\" for the spot \"{stray.Name}\"");
            foreach (var (name, file) in stages)
                File.WriteAllLines(file, spots.Where(spot => spot.Stage == name).Select(Row).Prepend(Header));
        }) { Facts = [.. stages.Select(stage => stage.Name)] };
    }

    /// <summary>A scene that is written by hand is named after its stage.</summary>
    static bool Shows(string scene, StagePlan plan) =>
        plan.Scenes.ContainsKey(scene) || scene.StartsWith($"Map_{plan.Name}_", StringComparison.Ordinal);

    static string Row(Spot spot)
    {
        var turn = spot.StageTurn;
        var at = -Vector3.Transform(spot.Position, turn);
        return Invariant($"{spot.Name},'({at.X}, {at.Y}, {at.Z})','(0, {turn.Y}, 0, {turn.W})','(1, 1, 1)',");
    }
}

/// <summary>Free, level ground on a stage, where people can stand and talk.</summary>
/// <param name="Turn">Degrees from the z axis to where the cameras look.</param>
/// <param name="Furniture">What of the stage stands so near that somebody could walk into it.</param>
public sealed record Spot(string Stage, string Name, Vector3 Position, float Turn, IReadOnlyList<Vector3> Furniture)
{
    /// <summary>Where the furniture stands in a script.</summary>
    public IEnumerable<Vector3> InTheWay => Furniture.Select(thing => Vector3.Transform(thing - Position, StageTurn));

    /// <summary>A script's cameras look along -z, so the stage turns by half a circle more than the spot says.</summary>
    public Quaternion StageTurn => Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(-(Turn + 180)));

    public static string TableIn(string content) => Path.Combine(content, "Stages", "Spots.txt");

    public static List<Spot> ReadAll(string content) => TextLine.ReadAll(TableIn(content), words =>
        words is [var stage, var name, var x, var y, var z, var turn, .. var furniture]
            ? new Spot(stage, name, new(x.ToNumber(), y.ToNumber(), z.ToNumber()), turn.ToNumber(), [.. furniture.Select(PointOf)])
            : throw new FormatException($"a spot has at least 6 columns, not {words.Length}"));

    static Vector3 PointOf(string word) => word.Split(',') is [var x, var z]
        ? new(x.ToNumber(), 0, z.ToNumber())
        : throw new FormatException($"\"{word}\" is not a place on the ground: x,z");
}
