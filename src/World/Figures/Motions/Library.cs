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
        var all = files["common"].Concat(files[weapon]).ToList();
        foreach (var motion in all)
        {
            var whole = motion.From is null ? motion : motion.After(all.Find(other => other.Name == motion.From)
                ?? throw new InvalidDataException($"\"{motion.Name}\" starts from \"{motion.From}\", which {weapon}.txt and common.txt lack."));
            var isBattle = motion.Name == "battle" || motion.From == "battle";
            yield return (whole, isBattle ? null : stance);
        }
    }
}
