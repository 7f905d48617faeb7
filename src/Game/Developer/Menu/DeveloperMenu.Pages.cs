using Nerith.Auralis;
using Nerith.Date;
using Nerith.Download;

namespace Nerith.Developer;

public sealed partial class DeveloperMenu
{
    /// <summary>
    /// The pages that are always there. <see cref="OptionPage.Add"/> adds others for as long as they are of use.
    /// </summary>
    public static IReadOnlyList<OptionPage> Pages { get; } =
    [
        new("Home", static () => HomeDevopts.Instance),
        new("Battle", static () => BattleDevopts.Instance),
        new("Formation", static () => FormationDevopts.Instance),
        new("Outings", static () => DateDevopt.Instance),
        new("Sound", static () => SoundDevopts.Instance),
        new("Downloads", static () => AddressableDevopt.Instance),
        new("Resources", static () => ResourceDevopt.Instance)
    ];
}
