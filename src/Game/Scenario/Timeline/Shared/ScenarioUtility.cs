namespace Nerith.Scenario;

/// <summary>Helpers for texts and characters' names, for both scripts and timeline scenes.</summary>
public static partial class ScenarioUtility
{
    /// <summary>The placeholder for the player's name in texts.</summary>
    public const string UserNameWord = "$$主人公$$";

    static readonly PerGame<OrderedDictionary<string, string>> userWords = new(static () => []);
    static readonly PerGame<OrderedDictionary<string, string>> prefixDic = new(static () => []);

    public static IReadOnlyDictionary<string, string> UserWords => userWords.Value;

    /// <summary>Costumes of heroines in replayed scenes, by their names in the story.</summary>
    public static IReadOnlyDictionary<string, string> UserCostumeDic { get; } =
        new Dictionary<string, string> { ["リーゼ"] = "PC_01_A_Scl" };

    /// <summary>Weapons of heroines in replayed scenes, by their names in the story.</summary>
    public static IReadOnlyDictionary<string, string> UserWeaponDic { get; } =
        Weapons(static kind => $"{kind}/WEP_{kind}07/WEP_{kind}07");

    /// <summary>Weapons of heroines in quests, by their names in the story.</summary>
    public static IReadOnlyDictionary<string, string> DefaultWeaponDic { get; } =
        Weapons(static kind => $"{kind}/WEP_{kind}01");

    static OrderedDictionary<string, string> Prefixes
    {
        get
        {
            if (prefixDic.Value.Count == 0)
                CreatePrefixDic();
            return prefixDic.Value;
        }
    }

    public static void AddUserName() => AddUserWords(UserNameWord, ADV.ADVSceneManager.PlayerName);

    public static void AddUserWords(string key, string value) => userWords.Value[key] = value;

    public static string ReplaceToUserSettingWords(string text) =>
        UserWords.Aggregate(text, static (replaced, word) => replaced.Replace(word.Key, word.Value));

    public static int CountChar(string text, char character) => text.AsSpan().Count(character);

    public static void CreatePrefixDic()
    {
        prefixDic.Value.Clear();
        foreach (var row in MasterData.GetMScenarioCharacterAll())
            prefixDic.Value.Add(row.Name, row.Prefix);
    }

    /// <summary>Beginning of the names of a character's models, such as "PC_01".</summary>
    public static string? GetPcPrefix(string name) => Prefixes.GetValueOrDefault(name);

    public static string? GetGroupTrackNameFromPrefix(string? prefix) =>
        Prefixes.FirstOrDefault(entry => entry.Value == prefix).Key;

    /// <summary>The beginning of a model's name that identifies the character: "PC_01" for "PC_01_A_Scl".</summary>
    public static string? GetPcPrefixByObjectName(string objectName) =>
        objectName.Split('_') is [var kind, var number, ..] ? $"{kind}_{number}" : null;

    public static string GetAnimationClipName(int facialId)
    {
        if (MasterData.GetMScenarioFacialStatus(facialId) is { } row)
            return row.ClipName;
        Log.Warn($"MasterData.GetMScenarioFacialStatus({facialId}) 失敗しました。");
        return "";
    }

    /// <summary>Name of a character's clip for an expression; empty if the expression has none.</summary>
    public static string GetFacialStatus(string prefix, int facialId) =>
        GetAnimationClipName(facialId) is { Length: > 0 } clip ? $"{prefix}_Face_{clip}" : "";

    /// <summary>The first top-level track with this name.</summary>
    public static Track? getTrackGroupByName(DirectorAsset? timeline, string? name) =>
        timeline?.Tracks.FirstOrDefault(track => track.Name == name);

    /// <summary>The child of "ScenarioObjects" that contains a node; or the root node if it is elsewhere.</summary>
    public static Scenode getRootInScenarioObjects(Scenode node) =>
        node.Parent is { Name: not ScenarioDefine.ScenarioObjects } parent ? getRootInScenarioObjects(parent) : node;

    static Dictionary<string, string> Weapons(Func<string, string> path) => new()
    {
        ["リーゼ"] = path("SW"), ["ミレイユ"] = path("BI"), ["カリン"] = path("BI"), ["アデル"] = path("SW"),
        ["シルヴィ"] = path("SC"), ["フィオナ"] = path("KN"), ["セレネ"] = path("SP"), ["コラリー"] = path("BI"),
    };
}
