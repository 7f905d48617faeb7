namespace Nerith.UI;

/// <summary>The tabs of a heroine's notebook.</summary>
public static class HeroineProfileUtility
{
    /// <summary>The notebook's tabs, in their order.</summary>
    public enum ContentsType { Profile, HeroineScenario, CharacterScenario, CardScenario, Voice, Charm, Memorabilia }

    static readonly string[] names =
    [
        Word.HEROINE_PROFILE, Word.SCENARIO_HEROINE, Word.SCENARIO_CHARA, Word.SCENARIO_CARD,
        Word.VOICE, Word.CHARM, Word.MEMORABILIA
    ];

    public static string GetContentsName(ContentsType contents) => names.ElementAtOrDefault((int)contents) ?? "";

    /// <summary>Whether a tab is one of stories. The others are about the heroine, and are shown separately.</summary>
    public static bool IsMemory(ContentsType contents) =>
        contents is ContentsType.HeroineScenario or ContentsType.CharacterScenario or ContentsType.CardScenario;

    public static bool IsHaveCardScenario(MCard card) => card.HeroineStoryId1.ToInt(0) > 0 || card.HeroineStoryId2.ToInt(0) > 0;
}
