using Nerith.Battle;
using Nerith.Networking;
using Nerith.Quests;

namespace Nerith.UI;

/// <summary>Lets the player choose the defence deck, which other players fight, and practise against it.</summary>
public sealed class PvPDefenseDeckPresenter : UIPresenter
{
    [Authored] readonly PvPDefenseDeckView view = null!;

    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        view.ReturnUpdate();
    }

    protected override void OnAwake()
    {
        view.OnAwake();
        view.ReturnUpdate();
    }

    static void GotoMock()
    {
        QuestKind.Current = QuestKind.Practice;
        MainCanvas.AddPvPAttackDeckView(new PvPAttackDeckPresenter.Context(BattleType.PvPMock,
            static () => QuestUtility.StartPvPMock(LevelManager.SceneType.Quest).Subscribe()));
    }

    void OpenMock() => view.SendDeckDefineAPI(GotoMock);

    void OpenAutoFormation() => MainCanvas.AddSimpleAutoFormationView(new AutoFormationPresenter.Context(view.DeckIndex));
}

public sealed class PvPDefenseDeckView : PvPDeckBaseView
{
    /// <summary>How long a deck is shown before it becomes the defence deck, while the player turns the pages.</summary>
    const float SettleSeconds = 0.7f;

    /// <summary>Whether the server has another defence deck than the shown one, or an older power of it.</summary>
    bool isChangeDeck;

    Routine? settling;

    /// <summary>The first heroine, rather than the arrow to the deck before.</summary>
    public override Control? FirstControl => Cards[0].CharaIcon.Button;

    public override void OnAwake()
    {
        base.OnAwake();
        DeckIndex = ChosenParty.DefenseDeckNo;
    }

    /// <summary>Makes the shown deck the defence deck on the server.</summary>
    public override void SendDeckDefineAPI(Action? proceed = null, Action? failed = null)
    {
        settling?.Stop();
        if (!isChangeDeck)
        {
            Saver.SendAPI(proceed, failed);
            return;
        }
        var deck = DeckIndex;
        var rows = LocalUser.Instance.GetDeckCharactersByNumber(deck).Select(static row => row.Clone());
        API.PvPDeck(isLimited: false, rows, TotalPower).Failed(refusal =>
        {
            failed?.Invoke();
            ResStatusHandler.SimpleFailed(refusal);
        }).Subscribe(request =>
        {
            isChangeDeck &= deck != DeckIndex;
            Saver.MarkSaved(deck);
            LocalUser.Instance.Merge(request.Response);
            proceed?.Invoke();
        });
    }

    protected override void OnEdited() => isChangeDeck = true;

    /// <summary>Shows another deck. It is also the one that the choice of an attack deck begins with.</summary>
    protected override void TurnTo(int deck)
    {
        base.TurnTo(deck);
        ChosenParty.DefenseDeckNo = deck;
        isChangeDeck = true;
        settling?.Stop();
        settling = Run(Settle());
    }

    IEnumerator<Wait> Settle()
    {
        yield return Wait.Seconds(SettleSeconds);
        settling = null;
        SendDeckDefineAPI();
    }
}
