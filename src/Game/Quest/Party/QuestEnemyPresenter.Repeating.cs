using Nerith.Tutorial;

namespace Nerith.UI;

// A quest whose missions are all met can repeat by itself, or be skipped for tickets.
public sealed partial class QuestEnemyPresenter
{
    static bool IsRepeatingUnlocked => TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.COMMUNICATION_13);

    static bool HasSkipTicket => User.GetTUserItemInventoryFromItemID(GameDefine.SKIP_TICKET_ITEM_ID) is { Quantity: > 0 };

    QuestCountContext Runs => new(context.QuestName, context.NeedStamina, RemainTries);

    static Action<DialogResponse, int> Counted(Action<int> go) => (response, count) =>
    {
        if (response is DialogResponse.Confirm or DialogResponse.Yes && count > 0)
            go(count);
    };

    bool MayRepeat(string title, string deed)
    {
        if (!IsRepeatingUnlocked)
            Tell(Confirm, MessageUtility.GetMessage(MessageDefine.eMessageIds.OPEN_CONDITION_CASE_0));
        else if (!context.IsAutomatable)
            Tell(title, $"ミッションをコンプリートしている\nクエストのみ{deed}可能です");
        return IsRepeatingUnlocked && context.IsAutomatable;
    }

    void ClickAuto()
    {
        if (!MayRepeat("オート周回", "オート周回"))
            return;
        Dialog.Instance.AddQuestAutoDialog(Runs, Counted(count =>
        {
            QuestUtility.StartAutoQuest(count);
            BattleStart();
        })).Subscribe().AddTo(this);
    }

    void SkipClick()
    {
        if (!MayRepeat(Confirm, "スキップ"))
            return;
        if (HasSkipTicket)
            OpenSkipTicketDialog();
        else
            Ask("スキップチケットを所持していません。\nショップに移動しスキップチケットを購入しますか？", () =>
            {
                context.Restore.IsOpenSkipDialog = true;
                Trip.TransitionShop(Parameter.ItemType.BattleSkipTicketNormal);
            });
    }

    void OpenSkipTicketDialog() => Dialog.Instance.AddQuestSkipDialog(Runs, Counted(Skip)).Subscribe().AddTo(this);

    void Skip(int count)
    {
        if (!LeavesEndedEvent())
            QuestSkipManager.ExecuteSkip(Resume.DeckId.Value, Resume.questType.Value, context.QuestId, context.BattleId, count,
                Trip.TransitionLimitedShop, context.Actions);
    }
}
