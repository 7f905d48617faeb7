using static Nerith.General.FacialDefine;

namespace Nerith.ADV;

/// <summary>A line and its speaker.</summary>
public sealed record EventTextUIArgument
{
    /// <summary>Id of the heroine who speaks; -1 for other speakers.</summary>
    public int HeroineID { get; init; } = -1;

    /// <summary>The displayed name. It may contain variables.</summary>
    public string Talker { get; init; } = "";

    /// <summary>Key of the speaker on the stage.</summary>
    public string OriginalTalker { get; init; } = "";

    /// <summary>Whether only the speaker's voice is there, even if an earlier place or story has left her figure behind.</summary>
    public bool IsOnlyHeard { get; init; }

    public string Message { get; init; } = "";

    public MSoundData? MSoundData { get; init; }

    /// <summary>The expression of the face beside the line in the backlog.</summary>
    public eFacialTags FacialTags { get; init; } = eFacialTags.Default;

    /// <summary>Reads a TALK row.</summary>
    public static EventTextUIArgument Of(ScenarioRow row, FlashVariable variables)
    {
        var cid = Utility.GetCharacterCID(row.Name, out var heroine);
        var name = heroine == -1 ? row.Name : HeroineName(heroine);
        return new()
        {
            HeroineID = heroine,
            Talker = row.DisplayName.Length > 0 ? row.DisplayName : name,
            OriginalTalker = cid,
            IsOnlyHeard = row.Heard == "only",
            Message = variables.Replace(row.Param(3)),
            MSoundData = Utility.ParseVoice(row.Voice),
            FacialTags = Utility.ParseFacialTag(row.LogChara, Utility.ParseFacialTag(row.Face))
        };
    }

    /// <summary>Creates the entry for the backlog.</summary>
    public Scenario.LogManager.LogData ToLog(FlashVariable variables)
    {
        var talker = Talker.Trim();
        return new(chara: FaceOf(talker), tag: FacialTags, name: variables.Replace(talker), text: Message,
            mSoundData: variables.EnableVoice ? MSoundData : null);
    }

    public static string HeroineName(int heroineId) =>
        MasterData.GetMHeroine(heroineId)?.Name is { Length: > 0 } name ? name : "No Data";

    /// <summary>
    /// Key of the face in the backlog. It is empty for a heroine who speaks under another name, so that her face does not
    /// reveal her.
    /// </summary>
    string FaceOf(string talker)
    {
        if (HeroineID < 0)
            return OriginalTalker.Length > 0 ? OriginalTalker : talker;
        var speaksAsHerself = HeroineName(HeroineID).Contains(talker) || talker == $"{HeroineID}";
        return speaksAsHerself ? $"{HeroineID}" : "";
    }
}
