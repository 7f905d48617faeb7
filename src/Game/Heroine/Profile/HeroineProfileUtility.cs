namespace Nerith.UI;

/// <summary>What a heroine's notebook is made of.</summary>
public static class HeroineProfileUtility
{
    /// <summary>The tabs.</summary>
    public enum ContentsType { Profile, HeroineScenario, CharacterScenario, CardScenario, Voice, Charm, Memorabilia }

    static readonly string[] names =
    [
        Word.HEROINE_PROFILE, Word.SCENARIO_HEROINE, Word.SCENARIO_CHARA, Word.SCENARIO_CARD,
        Word.VOICE, Word.CHARM, Word.MEMORABILIA
    ];

    public static string GetContentsName(ContentsType contents) => names.ElementAtOrDefault((int)contents) ?? "";

    /// <summary>Whether the notebook, opened at this tab, holds the stories; else it tells of her.</summary>
    public static bool IsMemory(ContentsType contents) =>
        contents is ContentsType.HeroineScenario or ContentsType.CharacterScenario or ContentsType.CardScenario;

    public static bool IsHaveCardScenario(MCard card) => card.HeroineStoryId1.ToInt(0) > 0 || card.HeroineStoryId2.ToInt(0) > 0;
}
