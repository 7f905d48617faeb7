using Nerith.Battle;
using Nerith.Quests;

namespace Nerith.UI;

/// <summary>Lets the player choose the deck for a match or for a practice against the defence deck.</summary>
public sealed class PvPAttackDeckPresenter : UIPresenter<PvPAttackDeckPresenter.Context>
{
    public sealed record Context(BattleType Type, Action OnClickQuestStartEvent);

    [Authored] readonly PvPAttackDeckView view = null!;

    Context context = null!;

    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        view.ReturnUpdate();
    }

    protected override void OnAwake(Context data)
    {
        context = data;
        view.OnAwake();
        view.SetType(data.Type);
        view.ReturnUpdate();
    }

    void Decide() => view.SendDeckDefineAPI(DecideAction);

    void DecideAction()
    {
        ChosenParty.DeckNo = view.DeckIndex;
        Matches.AttackPower = view.TotalPower;
        ResumeSettings.Instance.SaveToPlayerPrefs();
        context.OnClickQuestStartEvent();
    }
}

public sealed class PvPAttackDeckView : PvPDeckBaseView
{
    [Authored] readonly Text purpose = null!, decideText = null!;

    public void SetType(BattleType type)
    {
        var isPractice = type == BattleType.PvPMock;
        purpose.Value = isPractice ? "防衛パーティと模擬戦をします" : "攻撃パーティを選んでください";
        decideText.Value = isPractice ? "模擬戦開始" : "決定";
    }
}
