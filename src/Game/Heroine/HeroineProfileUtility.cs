namespace Nerith.UI;

public static partial class HeroineProfileUtility
{
    /// <summary>The tabs of a heroine's profile.</summary>
    public enum ContentsType { Profile, HeroineScenario, CharacterScenario, CardScenario, Voice, Charm, Memorabilia }
}
