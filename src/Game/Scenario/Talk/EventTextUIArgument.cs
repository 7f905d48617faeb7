using static Nerith.General.FacialDefine;

namespace Nerith.ADV;

/// <summary>A line, and who says it.</summary>
public sealed record EventTextUIArgument
{
    /// <summary>−1 for anybody else.</summary>
    public int HeroineID { get; init; } = -1;

    /// <summary>The name to show; it may still hold variables.</summary>
    public string Talker { get; init; } = "";

    /// <summary>The speaker's key on the stage.</summary>
    public string OriginalTalker { get; init; } = "";

    public string Message { get; init; } = "";

    public MSoundData? MSoundData { get; init; }

    /// <summary>The face beside the line in the backlog.</summary>
    public eFacialTags FacialTags { get; init; } = eFacialTags.Default;

    /// <summary>The line of a TALK row.</summary>
    public static EventTextUIArgument Of(ScenarioRow row, FlashVariable variables)
    {
        var cid = Utility.GetCharacterCID(row.Name, out var heroine);
        var name = heroine == -1 ? row.Name : HeroineName(heroine);
        return new()
        {
            HeroineID = heroine,
            Talker = row.DisplayName.Length > 0 ? row.DisplayName : name,
            OriginalTalker = cid,
            Message = variables.Replace(row.Param(3)),
            MSoundData = Utility.ParseVoice(row.Voice),
            FacialTags = Utility.ParseFacialTag(row.LogChara, Utility.ParseFacialTag(row.Face))
        };
    }

    /// <summary>The line as the backlog keeps it.</summary>
    public Scenario.LogManager.LogData ToLog(FlashVariable variables)
    {
        var talker = Talker.Trim();
        return new(chara: FaceOf(talker), tag: FacialTags, name: variables.Replace(talker), text: Message,
            mSoundData: variables.EnableVoice ? MSoundData : null);
    }

    public static string HeroineName(int heroineId) => MasterData.GetMHeroine(heroineId)?.Name is { Length: > 0 } name ? name : "No Data";

    /// <summary>A heroine who speaks under another name than her own is not given away by her face.</summary>
    string FaceOf(string talker) => HeroineID < 0 ? (OriginalTalker.Length > 0 ? OriginalTalker : talker)
        : HeroineName(HeroineID).Contains(talker) || talker == $"{HeroineID}" ? $"{HeroineID}"
        : "";
}

/// <summary>An answer of a choice, with who gives it and with what face.</summary>
public sealed record SelectArgument(string Message = "", string Character = "", eFacialTags Tag = eFacialTags.Default);
