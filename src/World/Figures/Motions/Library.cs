namespace Nerith.World.Figures.Motions;

/// <summary>
/// All movements: those in common.txt are for everybody, those in the file of a weapon for who carries it. A bearing is a
/// single pose in bearings.txt that is added to what she does outside of battle.
/// </summary>
sealed class Library
{
    readonly Dictionary<string, List<Motion>> files = [];

    public static Library Read(string folder)
    {
        var library = new Library();
        foreach (var file in Directory.GetFiles(folder, "*.txt"))
            library.files[Path.GetFileNameWithoutExtension(file)] = Motion.Read(file);
        return library;
    }

    public IEnumerable<(Motion Motion, Motion? Bearing)> For(string weapon, string bearing)
    {
        var stance = files["bearings"].Find(motion => motion.Name == bearing)
            ?? throw new InvalidDataException($"bearings.txt has no \"{bearing}\".");
        foreach (var motion in files["common"])
            yield return (motion, stance);
        foreach (var motion in files[weapon])
            yield return (motion, null);
    }
}
