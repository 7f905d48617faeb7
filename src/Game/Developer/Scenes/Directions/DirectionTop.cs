/*
 * Shows the subject of a growth presentation in a small and a full icon and closes the view on a
 * click of NewsButton. A presenter's OnAwake first lets the view subscribe that button and then
 * hands it the subject. Cards and characters go through the shared Show, which also sets up a
 * voice; weapons fill the two icons alone.
 */
namespace Nerith.UI;

/// <summary>
/// What the presentations of growth share: the subject, large and small, and the button that closes them.
/// </summary>
public abstract class DirectionTopView : UIView
{
    [Authored] public Button NewsButton { get; } = null!;
    [Authored] protected ItemIcon SmallCardIcon { get; } = null!;
    [Authored] protected ItemIcon FullCardIcon { get; } = null!;

    public Observable<Unit> NewsButtonEvent => NewsButton.Clicked;

    /// <summary>
    /// A second call would subscribe the button twice, so the presenter calls this once. AddTo ties
    /// the subscription to the view.
    /// </summary>
    public override void OnAwake() => NewsButtonEvent.Subscribe(_ => Close()).AddTo(this);

    /// <summary>
    /// The small icon takes the card itself, the full one only its id. The voice follows from the
    /// heroine of the card, so picture and voice belong together.
    /// </summary>
    protected void Show(CardData card, VoiceRegister voiceRegister)
    {
        SmallCardIcon.SetItem(card);
        FullCardIcon.ShowAlone(ItemIconType.CardFull, card.Card_ID);
        voiceRegister.Init(card.Heroine_ID);
    }
}

public sealed class CardDirectionTopView : DirectionTopView
{
    [Authored] readonly VoiceRegister voiceRegister = null!;

    public void SetCard(CardData card) => Show(card, voiceRegister);
}

public sealed class CharacterDirectionTopView : DirectionTopView
{
    /// <summary>The sample that is shown for every character.</summary>
    const int SampleCard = 39;

    [Authored] readonly VoiceRegister voiceRegister = null!;

    /// <summary>
    /// Picture and voice both come from card 39, whichever character has grown.
    /// </summary>
    public void SetCharacter() => Show(new CardData(SampleCard), voiceRegister);
}

public sealed class WeaponDirectionTopView : DirectionTopView
{
    public void SetWeapon(WeaponData weapon)
    {
        SmallCardIcon.SetItem(weapon);
        FullCardIcon.SetItem(weapon);
    }
}

public sealed class CardDirectionTopPresenter : UIPresenter<CardData>
{
    [Authored] readonly CardDirectionTopView view = null!;

    protected override void OnAwake(CardData card)
    {
        view.OnAwake();
        view.SetCard(card);
    }
}

public sealed class CharacterDirectionTopPresenter : UIPresenter
{
    [Authored] readonly CharacterDirectionTopView view = null!;

    protected override void OnAwake()
    {
        view.OnAwake();
        view.SetCharacter();
    }
}

public sealed class WeaponDirectionTopPresenter : UIPresenter<WeaponData>
{
    [Authored] readonly WeaponDirectionTopView view = null!;

    protected override void OnAwake(WeaponData weapon)
    {
        view.OnAwake();
        view.SetWeapon(weapon);
    }
}
