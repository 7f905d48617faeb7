using Nerith.Makers.Figures.Motions;
using Nerith.Rules;

namespace Nerith.Makers.Shows;

/// <summary>Looks up what timelines refer to: the figures' clips, effects and sounds.</summary>
public class TimelineAssets(MasterTables master, Func<string, string, ClipTiming> timingOf)
{
    readonly Dictionary<(string, string), ClipTiming> timings = [];

    internal ClipTiming Timing(string figure, string clip)
    {
        if (!timings.TryGetValue((figure, clip), out var timing))
        {
            timing = timingOf(figure, clip);
            timings.Add((figure, clip), timing);
        }
        return timing;
    }

    /// <summary>Finds an effect by the end of its name: "Hit_Fire_Lv1" is CMN_0000_Hit_Fire_Lv1.</summary>
    internal MEffect Effect(string name) =>
        master.Rows<MEffect>().FirstOrDefault(row => row.Name.Split('_', 3)[^1] == name)
        ?? throw new FormatException($"there is no effect \"{name}\" in MasterData/particles.txt");

    internal static string PathOf(MEffect effect) => $"Assets/AssetBundle/Graphics/{effect.Path}.bytes";

    /// <summary>Finds a sound by the end of its name: "beam_big" is se_0106_btl_beam_big.</summary>
    internal static string Sound(string name) =>
        Array.Find(Enum.GetNames<SoundDefine.eSoundIDs>(), id => id.EndsWith("_" + name, StringComparison.Ordinal))
        ?? throw new FormatException($"no sound's name ends in \"{name}\"");
}
