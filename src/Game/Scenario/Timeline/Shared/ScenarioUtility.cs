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

    /// <summary>Weapons of heroines in stories, by their names there.</summary>
    public static IReadOnlyDictionary<string, string> UserWeaponDic { get; } = new Dictionary<string, string>
    {
        ["リーゼ"] = "SW/WEP_SW07/WEP_SW07", ["ミレイユ"] = "BI/WEP_BI07/WEP_BI07", ["カリン"] = "BI/WEP_BI07/WEP_BI07",
        ["アデル"] = "SW/WEP_SW04/WEP_SW04", ["シルヴィ"] = "SC/WEP_SC07/WEP_SC07", ["フィオナ"] = "KN/WEP_KN07/WEP_KN07",
        ["セレネ"] = "SP/WEP_SP07/WEP_SP07", ["コラリー"] = "BI/WEP_BI07/WEP_BI07",
    };

    /// <summary>
    /// Weapons of heroines in the scenes of a quest. They are the same: between a script and a scene of one story, no sword may become
    /// another.
    /// </summary>
    public static IReadOnlyDictionary<string, string> DefaultWeaponDic => UserWeaponDic;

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
}
