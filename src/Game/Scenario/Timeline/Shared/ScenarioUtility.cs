namespace Nerith.Scenario;

/// <summary>What both story engines ask about texts and the cast's names.</summary>
public static partial class ScenarioUtility
{
    /// <summary>Stands for the player's name in a story's texts.</summary>
    public const string UserNameWord = "$$主人公$$";

    static readonly PerGame<OrderedDictionary<string, string>> userWords = new(static () => []);
    static readonly PerGame<OrderedDictionary<string, string>> prefixDic = new(static () => []);

    public static IReadOnlyDictionary<string, string> UserWords => userWords.Value;

    /// <summary>What a heroine wears when a scene is played back, by her name in the story.</summary>
    public static IReadOnlyDictionary<string, string> UserCostumeDic { get; } =
        new Dictionary<string, string> { ["リーゼ"] = "PC_01_A_Scl" };

    /// <summary>What she carries then.</summary>
    public static IReadOnlyDictionary<string, string> UserWeaponDic { get; } =
        Weapons(static kind => $"{kind}/WEP_{kind}07/WEP_{kind}07");

    /// <summary>What she carries in a quest.</summary>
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

    /// <summary>How the models of a character begin, such as "PC_01".</summary>
    public static string? GetPcPrefix(string name) => Prefixes.GetValueOrDefault(name);

    public static string? GetGroupTrackNameFromPrefix(string? prefix) =>
        Prefixes.FirstOrDefault(entry => entry.Value == prefix).Key;

    /// <summary>"PC_01" for "PC_01_A_Scl".</summary>
    public static string? GetPcPrefixByObjectName(string objectName) =>
        objectName.Split('_') is [var kind, var number, ..] ? $"{kind}_{number}" : null;

    public static string GetAnimationClipName(int facialId)
    {
        if (MasterData.GetMScenarioFacialStatus(facialId) is { } row)
            return row.ClipName;
        Log.Warn($"MasterData.GetMScenarioFacialStatus({facialId}) 失敗しました。");
        return "";
    }

    /// <summary>The name of a character's face clip; empty where the id has none.</summary>
    public static string GetFacialStatus(string prefix, int facialId) =>
        GetAnimationClipName(facialId) is { Length: > 0 } clip ? $"{prefix}_Face_{clip}" : "";

    /// <summary>The first track of a name among those that no other groups.</summary>
    public static Track? getTrackGroupByName(DirectorAsset? timeline, string? name) =>
        timeline?.Tracks.FirstOrDefault(track => track.Name == name);

    /// <summary>The child of "ScenarioObjects" that holds a node; else the top of its hierarchy.</summary>
    public static Scenode getRootInScenarioObjects(Scenode node) =>
        node.Parent is { Name: not ScenarioDefine.ScenarioObjects } parent ? getRootInScenarioObjects(parent) : node;

    static Dictionary<string, string> Weapons(Func<string, string> path) => new()
    {
        ["リーゼ"] = path("SW"), ["ミレイユ"] = path("BI"), ["カリン"] = path("BI"), ["アデル"] = path("SW"),
        ["シルヴィ"] = path("SC"), ["フィオナ"] = path("KN"), ["セレネ"] = path("SP"), ["コラリー"] = path("BI"),
    };
}
