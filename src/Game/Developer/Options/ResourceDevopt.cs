using System.ComponentModel;

namespace Nerith.General;

/// <summary>
/// Lists what the game loads, for whoever chooses what is to come with the program. The device keeps the answer; the
/// list is "InAppResources.log" among the logs in the data folder.
/// </summary>
[Category(CATEGORY)]
public sealed class ResourceDevopt
{
    public const string CATEGORY = "InAppResources";

    const string REGISTER_IN_APP = "Register";

    readonly HashSet<string> listed = [];

    public static ResourceDevopt Instance { get; } = new();

    [DisplayName(REGISTER_IN_APP)]
    public bool RegisterInAppResources
    {
        get => Preferences.Game.GetInt(REGISTER_IN_APP) == 1;
        set
        {
            Preferences.Game.Set(REGISTER_IN_APP, value ? 1 : 0);
            Preferences.Game.Save();
            listed.Clear();
        }
    }

    /// <summary>Called for every load; each path is listed once.</summary>
    internal void Note(string path)
    {
        if (!RegisterInAppResources || !listed.Add(path))
            return;
        using var log = new DebugLogFile(CATEGORY);
        log.WriteLine(path);
    }
}
