using Nerith.Quests;
using Nerith.Tutorial;

namespace Nerith.UI;

// A quest with all missions cleared can be repeated automatically, or skipped for tickets.
public sealed partial class QuestEnemyPresenter
{
    static bool IsRepeatingUnlocked => TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.COMMUNICATION_13);

    bool IsRepeatable => IsRepeatingUnlocked && context.IsAutomatable;

    static bool HasSkipTicket => User.GetTUserItemInventoryFromItemID(GameDefine.SKIP_TICKET_ITEM_ID) is { Quantity: > 0 };

    QuestCountContext Runs => new(context.QuestName, context.NeedStamina, RemainTries);

    static Action<DialogResponse, int> Counted(Action<int> go) => (response, count) =>
    {
        if (response is DialogResponse.Confirm or DialogResponse.Yes && count > 0)
            go(count);
    };

    bool MayRepeat(string lockedTitle, string title, string text)
    {
        if (!IsRepeatingUnlocked)
            Dialog.ShowNotice(lockedTitle, MessageUtility.GetMessage(MessageDefine.eMessageIds.OPEN_CONDITION_CASE_0))
                .AddTo(this);
        else if (!context.IsAutomatable)
            Dialog.ShowNotice(title, text).AddTo(this);
        else if (!HasTry)
            OfferTries();
        else
            return true;
        return false;
    }

    void ClickAuto()
    {
        if (!MayRepeat(Word.QUEST_AUTO_LOCK_DIALOG_TITLE, Word.QUEST_AUTO_DISABLE_DIALOG_TITLE,
            Word.QUEST_AUTO_DISABLE_DIALOG))
            return;
        Dialog.Instance.AddQuestAutoDialog(Runs, Counted(count =>
        {
            QuestUtility.StartAutoQuest(count);
            BattleStart();
        })).Subscribe().AddTo(this);
    }

    void SkipClick()
    {
        if (!MayRepeat(Word.QUEST_SKIP_LOCK_DIALOG_TITLE, Word.QUEST_SKIP_DISABLE_DIALOG_TITLE,
            Word.QUEST_SKIP_DISABLE_DIALOG))
            return;
        if (HasSkipTicket)
            OpenSkipTicketDialog();
        else
            Ask(Word.QUEST_LACK_TICKET_DIALOG_TITLE, Word.QUEST_LACK_TICKET_DIALOG, () =>
            {
                context.Restore.IsOpenSkipDialog = true;
                Trip.TransitionShop(Parameter.ItemType.BattleSkipTicketNormal);
            });
    }

    void OpenSkipTicketDialog() => Dialog.Instance
        .AddQuestSkipDialog(Runs with { BonusWithoutAssist = view.BonusWithoutAssist }, Counted(Skip)).Subscribe().AddTo(this);

    void Skip(int count)
    {
        if (!LeavesEndedEvent())
            QuestSkipManager.ExecuteSkip(ChosenParty.DeckNo, QuestKind.Current.Type, context.QuestId, context.BattleId, count,
                Trip.TransitionLimitedShop, context.Actions);
    }
}
