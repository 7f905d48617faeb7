using Nerith.UI;

namespace Nerith.General;

/// <summary>A quest that is to be played several times over.</summary>
/// <param name="StaminaConsumptionUnit">The stamina of one run.</param>
/// <param name="RemainChallengeNum">The tries that are left; below zero for no limit.</param>
/// <param name="BonusWithoutAssist">
/// The event's bonus in percent that a skip pays, if the assist would raise it in a battle; null if there is nothing to say.
/// </param>
public sealed record QuestCountContext(string QuestTitle = "", int StaminaConsumptionUnit = 0, int RemainChallengeNum = -1,
    int? BonusWithoutAssist = null)
{
    public const int MostRuns = 99;

    /// <summary>The runs that this much stamina and the tries allow.</summary>
    public int CalculateLimit(int stamina) => Math.Min(StaminaConsumptionUnit < 1 ? MostRuns : stamina / StaminaConsumptionUnit,
        RemainChallengeNum < 0 ? int.MaxValue : RemainChallengeNum);
}

// Both dialogs call `decide` with the answer and the count, which is 0 after a cancel.
public sealed partial class Dialog
{
    public const string PATH_DIALOG_QUEST_SKIP = "Prefabs/UIparts/UI_NumSelectQuest";
    public const string PATH_DIALOG_QUEST_AUTO = "Prefabs/UIparts/UI_NumSelectQuestAuto";

    public Observable<DialogResponse> AddQuestAutoDialog(QuestCountContext context, Action<DialogResponse, int>? decide) =>
        AskCount<QuestAutoDialogView>(PATH_DIALOG_QUEST_AUTO, view => view.Set(context), decide);

    public Observable<DialogResponse> AddQuestSkipDialog(QuestCountContext context, Action<DialogResponse, int>? decide) =>
        AskCount<QuestSkipDialogView>(PATH_DIALOG_QUEST_SKIP, view => view.Set(context), decide);
}

/// <summary>Counts the runs of a quest against the stamina that the player had when it opened.</summary>
public abstract class QuestCountDialogView : CountDialogView
{
    [Authored] readonly Text detailText = null!;
    [Authored] readonly ChangeRow stamina = null!;

    QuestCountContext quest = new();
    int beforeStaminaValue;

    public int Cost => quest.StaminaConsumptionUnit * Amount;

    /// <summary>The word for the action in the question.</summary>
    protected abstract string Deed { get; }

    protected void Set(QuestCountContext context, int most)
    {
        quest = context;
        beforeStaminaValue = LocalUser.Instance.Stamina.CurrentValue;
        Count(Least, Math.Min(context.CalculateLimit(beforeStaminaValue), most));
    }

    protected override void ShowOutcome()
    {
        detailText.Value = $"「{quest.QuestTitle}」を\n{Amount}回{Deed}しますか？";
        stamina.Show(beforeStaminaValue, beforeStaminaValue - Cost);
        BtnOk.Interactable = Amount > 0;
    }
}

/// <summary>Asks how often a quest is to repeat by itself.</summary>
public sealed class QuestAutoDialogView : QuestCountDialogView
{
    protected override int Least => 1;

    protected override string Deed => "周回";

    public void Set(QuestCountContext context) => Set(context, int.MaxValue);
}

/// <summary>Asks how often a quest is to be skipped, and counts the tickets.</summary>
public sealed class QuestSkipDialogView : QuestCountDialogView
{
    [Authored] readonly ItemIcon skipTicketIcon = null!;
    [Authored] readonly ChangeRow tickets = null!;
    [Authored] readonly Text bonusText = null!;

    int beforeSkipTicketValue;

    protected override int Least => 0;

    protected override string Deed => "スキップ";

    public void Set(QuestCountContext context)
    {
        skipTicketIcon.SetItem(GameDefine.SKIP_TICKET_ITEM_ID);
        skipTicketIcon.DisableQuantity();
        bonusText.Node.ActiveSelf = context.BonusWithoutAssist is not null;
        bonusText.Value = $"特効ボーナス：{context.BonusWithoutAssist}%（スキップではアシストの分は加算されません）";
        beforeSkipTicketValue = AmountDialogView.GetNumberOfPossession(eRewardTypes.Item, GameDefine.SKIP_TICKET_ITEM_ID);
        Set(context, Math.Min(beforeSkipTicketValue, QuestCountContext.MostRuns));
    }

    protected override void ShowOutcome()
    {
        base.ShowOutcome();
        tickets.Show(beforeSkipTicketValue, beforeSkipTicketValue - Amount);
    }
}

/// <summary>Asks once more when the stamina has gone elsewhere while the player was counting.</summary>
public sealed class QuestAutoDialogPresenter : CountDialogPresenter
{
    public override void ClickOK()
    {
        if (LocalUser.Instance.Stamina.CurrentValue >= ((QuestAutoDialogView)View).Cost)
            base.ClickOK();
        else if (IsCurrent)
            Dialog.Instance.AddYesNoDialog(Word.AUTO_QUEST, "現在のスタミナが足りないため\nスタミナアイテムを自動的に使う場合も\nございます\nよろしいでしょうか",
                "周回開始", "キャンセル", isOverDialog: true, costs: true).Where(static isYes => isYes).Subscribe(_ => base.ClickOK()).AddTo(this);
    }
}
