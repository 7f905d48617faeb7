namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// All movements: those in common.txt and poses.txt are for everybody, those in the file of a weapon for who carries it.
/// Her bearing, one of the movements in bearings.txt, is her "idle".
/// </summary>
sealed class Library(IEnumerable<string> paths)
{
    readonly Dictionary<string, List<Motion>> files = paths.ToDictionary(path => Path.GetFileNameWithoutExtension(path), Motion.Read);

    public IEnumerable<Motion> For(string weapon, string bearing)
    {
        var idle = files["bearings"].Find(motion => motion.Name == bearing)
            ?? throw new InvalidDataException($"bearings.txt has no \"{bearing}\".");
        var known = new Dictionary<string, Motion>();
        Motion[] all = [idle with { Name = "idle" }, .. files["common"], .. files.Named(weapon, "file of movements"), .. files["poses"]];
        foreach (var motion in all)
            known[motion.Name] = motion;
        return known.Values.Select(Whole);

        Motion Whole(Motion motion) => motion.From is null ? motion : motion.After(Whole(known.GetValueOrDefault(motion.From)
            ?? throw new InvalidDataException($"\"{motion.Name}\" starts from \"{motion.From}\", which she does not know.")));
    }
}
