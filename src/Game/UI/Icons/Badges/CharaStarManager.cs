/*
 * Lights the first stars up to the rarity and remembers that number, from which the glow methods
 * find the star to change, so a rarity must be set before they have an effect.
 */
namespace Nerith.UI;

/// <summary>A character's stars. Those that the character has are lit, and the next one can glow.</summary>
public sealed class CharaStarManager : Component
{
    const SwitchMode Lit = SwitchMode.PatternA, Glowing = SwitchMode.PatternB, Unlit = SwitchMode.Default;

    [Authored] readonly UISwitch?[] star = new UISwitch?[GameDefine.MAX_CHARA_RARITY];

    public int CurrentRarity { get; private set; } = -1;

    /// <summary>
    /// At rarity 3 this is star[3], the fourth star. It is null at rarity 0 or below and when no
    /// star is left, so glowing then does nothing.
    /// </summary>
    UISwitch? NextStar => CurrentRarity > 0 ? star.ElementAtOrDefault(CurrentRarity) : null;

    public void SetRarity(int rarity)
    {
        CurrentRarity = rarity;
        for (var i = 0; i < star.Length; i++)
            star[i]?.SetMode(i < rarity ? Lit : Unlit);
    }

    public void ShowGlowNextStar() => NextStar?.SetMode(Glowing);

    public void HideGlowNextStar() => NextStar?.SetMode(Unlit);

    public void SetRarityAndGlowStar(int rarity)
    {
        SetRarity(rarity);
        ShowGlowNextStar();
    }
}
