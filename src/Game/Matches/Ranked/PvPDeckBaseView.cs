namespace Nerith.UI;

/// <summary>
/// The base of the screens on which the player chooses a deck for matches. The player leaves a deck or the screen when
/// the server has all edits.
/// </summary>
public abstract class PvPDeckBaseView : DeckPagesView
{
    public int DeckIndex { get; protected set; }

    public int TotalPower => CharaMenuUtility.DeckPower(DeckIndex);

    protected static DeckSaver Saver => DeckSaver.Instance;

    /// <summary>Runs the action when the server has all that was changed here.</summary>
    public virtual void SendDeckDefineAPI(Action? proceed = null, Action? failed = null) => Saver.SendAPI(proceed, failed);

    public override void OnAwake()
    {
        DeckIndex = ChosenParty.DeckNo;
        Swipe.Swiped.Subscribe(ArrowAction).AddTo(this);
        foreach (var (index, panel) in Cards.Index())
        {
            panel.SelectButtonEvent.Subscribe(_ => CardButtonAction(index)).AddTo(this);
            panel.CharaIcon.LongClick = _ => CardButtonAction(index);
        }
        Header.Instance.OnOpenHeader.Where(static isOpen => isOpen).Subscribe(_ => SendDeckDefineAPI()).AddTo(this);
        BeforeDestroy += static () => Header.SetCallBackFuncBeforeHeaderAction(null);
        ChosenParty.LeaveNobodyOut();
        BackAction(() => SendDeckDefineAPI(() => this.Alive()?.Close()));
    }

    /// <summary>
    /// Shows the deck again, since a screen above this one may have changed it, and takes back the header's buttons.
    /// </summary>
    public override void ReturnUpdate()
    {
        DispUpdate();
        Header.SetCallBackFuncBeforeHeaderAction(SendDeckDefineAPI);
    }

    public void DispUpdate() => Show(DeckIndex, eventId: 0);

    protected virtual void TurnTo(int deck) => ChosenParty.DeckNo = DeckIndex = deck;

    /// <param name="step">-1 for the previous deck, 1 for the next.</param>
    protected void ArrowAction(int step) => Saver.SendAPI(() => this.Alive()?.Slide(step, () =>
    {
        var count = LocalUser.Instance.deckNum;
        TurnTo((DeckIndex - 1 + step + count) % count + 1);
        DispUpdate();
    }));

    /// <summary>A unit of the shown deck has been changed.</summary>
    protected virtual void OnEdited() { }

    void CardButtonAction(int unitIndex) =>
        MainCanvas.AddFormationEditUnitView(new(DeckIndex, unitIndex, 0, OnEdited))?.BeforeClose += DispUpdate;
}
