/*
 * Each public method adds one presentation to MainCanvas, made from sample data where it needs
 * any, and gives it to Open. Open hides the buttons until that presentation starts to close. Begin
 * sets the simple window type and hides the header before that.
 */
using Nerith.Developer;
using Nerith.UI;

namespace Nerith.Direction;

/// <summary>Opens each presentation of growth on sample data. Its buttons are away while one is open.</summary>
public sealed class CardDirectionTestManager : TestSceneManager
{
    [Authored] readonly int cardId = 1, weaponId = 3101001;
    [Authored] readonly Scenode buttons = null!;

    /// <summary>
    /// Makes a new card at each read, so no two presentations share one.
    /// </summary>
    CardData DummyCard => new(cardId, level: 1, abilityLevel: 1);

    public void CardGrow() => Open(MainCanvas.AddCardLevelUp(DummyCard));

    /// <summary>The celebration that players see when a card has grown to its end.</summary>
    public void Evolution() => Open(MainCanvas.AddStrengthenCardAnim(new(DummyCard, 1, DummyCard.Max_Level)));

    public void CardLimitBreak() => Open(MainCanvas.AddCardLimitBreak(DummyCard));
    public void CharaLevelUp() => Open(MainCanvas.AddCharacterLevelUp());
    public void CharaRarityUp() => Open(MainCanvas.AddCharacterRarityUp());
    public void CharaScopeOpen() => Open(MainCanvas.AddCharacterScopeOpen());
    public void AcquirePassive() => Open(MainCanvas.AddAcquirePassive());
    public void WeaponGrow() => Open(MainCanvas.AddWeaponLevelUp(new WeaponData(weaponId, level: 1)));

    protected override void Begin()
    {
        if (WindowManager.Instance.CurrentWindowType != WindowType.Simple)
            WindowManager.Instance.ChangeTo(WindowType.Simple);
        Header.ChangeHeaderModeStatic(HeaderMode.Hide);
    }

    void Open(UIView? presentation)
    {
        // Without a presentation there is no CloseStarted to bring the buttons back, so they must
        // stay.
        if (presentation is null)
            return;
        buttons.ActiveSelf = false;
        presentation.CloseStarted += () => buttons.ActiveSelf = true;
    }
}
