using System.Globalization;

namespace Nerith.ADV;

/// <summary>
/// A scenario's variables. Names are between two dollar signs, all values are texts, and the order is that in which they
/// were first set.
/// </summary>
public sealed class FlashVariable
{
    public const string KEY_TITLE = "$title$", KEY_EPISODE = "$episode$", KEY_EPISODE_NO = "$episode_no$";
    public const string KEY_CHAPTER_NAME = "$chapter_name$", KEY_CHAPTER_ID = "$chapter_id$", KEY_HEROINE_ID = "$heroine_id$";
    public const string KEY_COMMAND_TIME_SCALE = "$cmd_timescale$", KEY_SYSTEM_TIME_SCALE = "$sys_timescale$";
    public const string KEY_ENABLE_COSTUME_CHANGE = "$enable_costume_change$", KEY_ENABLE_VOICE = "$enable_voice$";
    public const string KEY_SELECT_POSITION = "SelectPosition{0}", KEY_MAIN_CHARACTER = "$主人公$";
    public const string SYS_VARIABLE_NAME_DIALOG_RESPONSE = "$dialog_response$";
    public const string SYS_VARIABLE_NAME_DATE_ID = "$date_id$", SYS_VARIABLE_NAME_DATE_BGM_ID = "$date_bgm_id$";
    public const string SYS_VARIABLE_NAME_DATE_RESULT = "$date_result$", SYS_VARIABLE_NAME_DATE_SPOT_LV = "$date_spot_lv$";

    static readonly OrderedDictionary<string, string> initSysVariableList = new()
    {
        [SYS_VARIABLE_NAME_DIALOG_RESPONSE] = "0",
        [SYS_VARIABLE_NAME_DATE_ID] = "",
        [SYS_VARIABLE_NAME_DATE_BGM_ID] = "1043",
        [KEY_COMMAND_TIME_SCALE] = "1",
        [KEY_SYSTEM_TIME_SCALE] = "1"
    };

    readonly OrderedDictionary<string, string> variableList = [];

    /// <summary>The variables of the running scenario; null outside a scenario scene.</summary>
    public static FlashVariable? Reference => ADVCmds.Reference?.FlashVariable;

    public IReadOnlyDictionary<string, string> VariableList => variableList;

    public bool EnableVoice => !Utility.IsFalse(Get(KEY_ENABLE_VOICE));
    public bool EnableCostume => !Utility.IsFalse(Get(KEY_ENABLE_COSTUME_CHANGE));
    public string Episode => Get(KEY_EPISODE);
    public string ChapterName => Get(KEY_CHAPTER_NAME);
    public int EpisodeNo => Utility.Parse(Get(KEY_EPISODE_NO), 0);
    public int ChapterID => Utility.Parse(Get(KEY_CHAPTER_ID), 0);
    public int DateID => Utility.Parse(Get(SYS_VARIABLE_NAME_DATE_ID), 0);

    /// <summary>The speed that the script has set.</summary>
    public float CommandTimeScale
    {
        get => Utility.Parse(Get(KEY_COMMAND_TIME_SCALE), 1f);
        set => Set(KEY_COMMAND_TIME_SCALE, value.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>The speed that the player has chosen with the fast button.</summary>
    public float SystemTimeScale
    {
        get => Utility.Parse(Get(KEY_SYSTEM_TIME_SCALE), 1f);
        set => Set(KEY_SYSTEM_TIME_SCALE, value.ToString(CultureInfo.InvariantCulture));
    }

    public string MainCharacter
    {
        get => Get(KEY_MAIN_CHARACTER);
        set => Set(KEY_MAIN_CHARACTER, value);
    }

    public static string KeySelectScrollPosition(int row) =>
        string.Format(CultureInfo.InvariantCulture, KEY_SELECT_POSITION, row);

    public bool IsExistSelectScrollPosition(int row) => variableList.ContainsKey(KeySelectScrollPosition(row));

    public float SelectScrollPosition(int row, float otherwise) =>
        Utility.Parse(Get(KeySelectScrollPosition(row)), otherwise);

    /// <summary>Resets the system variables. All others keep their values from earlier scenarios.</summary>
    public void Initialize()
    {
        foreach (var name in initSysVariableList.Keys)
            InitSysVariable(name);
    }

    public void InitSysVariable(string name)
    {
        if (initSysVariableList.TryGetValue(name, out var value))
            Set(name, value);
    }

    public void Set(string name, string value) => variableList[name] = value;

    public string Get(string name, string otherwise = "") => variableList.GetValueOrDefault(name, otherwise);

    /// <summary>
    /// Adds a whole number to a variable. A new variable gets the value as it is; if either side is not a whole number,
    /// nothing changes.
    /// </summary>
    public void Add(string name, string value)
    {
        if (!variableList.TryAdd(name, value) && Utility.TryParse(Get(name), out var held)
            && Utility.TryParse(value, out var more))
            Set(name, ((long)held + more).ToString(CultureInfo.InvariantCulture));
    }

    public string Replace(string text) =>
        variableList.Aggregate(text, static (replaced, variable) => replaced.Replace(variable.Key, variable.Value));
}
