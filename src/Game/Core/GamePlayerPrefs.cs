namespace Nerith.General;

/// <summary>The small things that the game remembers on this device.</summary>
public sealed class GamePlayerPrefs
{
    public enum ePlayerPrefsType { UserId }

    readonly Dictionary<ePlayerPrefsType, string> values = [];

    public static GamePlayerPrefs Instance { get; } = new();

    public bool HasKey(ePlayerPrefsType type, string name) => values.ContainsKey(type);

    public string GetString(ePlayerPrefsType type, string instead) => values.GetValueOrDefault(type, instead);

    public void SetString(ePlayerPrefsType type, string value)
    {
        values[type] = value;
        NotBuilt.Yet("keeping preferences beyond this run");
    }
}
