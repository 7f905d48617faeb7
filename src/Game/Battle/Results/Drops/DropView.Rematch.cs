using Nerith.Home;
using Nerith.Quests;
using Nerith.UI;

namespace Nerith.Battle;

// Repeating the same quest: once at the player's request, or automatically for a number of runs.
public sealed partial class DropView
{
    const float RepeatingPause = 1;

    /// <summary>
    /// The stamina for another run of the quest. Null if its row is missing, or if this kind of quest needs no stamina.
    /// </summary>
    public static int? GetNeedStamina() => QuestKind.Current.StaminaAgain;

    public void OnClickRematch()
    {
        if (QuestKind.Current.Battle is BattleType.Normal or BattleType.Raid)
            LeaveBy(TryRematch());
    }

    static bool IsRecovery(int itemId) => (Parameter.ItemType?)MasterData.GetMItem(itemId)?.Type
        is Parameter.ItemType.LegacyRecoverStamina or Parameter.ItemType.RecoverStamina;

    static Wait Ask(string text, string yes, string no, Action agreed) =>
        Wait.For(Dialog.Instance.AddYesNoDialog(Word.STAMINA_DEFICUENCY, text, yes, no).Take(1)
            .Where(static isYes => isYes).Do(_ => agreed()));

    /// <summary>Offers to use a recovery item if the player has one, and otherwise to go to the shop.</summary>
    Wait OfferStamina() => User.GetTUserItemInventoryAll().Any(static item => item.Quantity > 0 && IsRecovery(item.ItemId))
        ? Ask(Word.STAMINA_ITEM_USE_CONFIRM, Word.DIALOG_OK, Word.DIALOG_CANCEL,
            static () => Dialog.Instance.AddRecoverStaminaDialog(Parameter.ItemType.RecoverStamina).Subscribe())
        : Ask(Word.STAMINA_ITEM_SHORTAGE, Word.DIALOG_TRANSITION_SHOP, Word.DIALOG_BACK, GotoShop);

    void GotoShop()
    {
        isEndEvent = true;
        UnseenVictory.Forget();
        Loading.Instance.Show(LoadingType.Tips);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main, new Dictionary<string, object?>
        {
            [HomeManager.DATA_KEY_SUB] = HomeManager.SUB_SHOP
        });
    }

    IEnumerator<Wait> TryRematch()
    {
        var cost = GetNeedStamina();
        if (cost is null)
        {
            yield return Dialog.WaitForNotice(Word.ERROR_TITLE, "バトル情報が正常に取得できませんでした");
            yield return Wait.For(GotoNextScene());
        }
        else
            yield return cost > User.Stamina.CurrentValue ? OfferStamina() : Wait.For(Rematch());
    }

    IEnumerator<Wait> Rematch()
    {
        isEndEvent = true;
        yield return Wait.For(FadeOut());
        yield return Wait.Frame;
        QuestKind.Current.FightAgain();
    }

    /// <param name="runs">The number of runs that were left when the panel opened, including this one. The player may stop
    /// the repetition meanwhile.</param>
    IEnumerator<Wait> AutoPlay(int runs)
    {
        yield return Wait.UnscaledSeconds(RepeatingPause);
        yield return Wait.Until(static () => !QuestUtility.IsAskedToStop);
        if (QuestUtility.IsRepeating)
            LeaveBy(runs == 1 ? AutoPlayCompleted() : AutoPlayContinue());
    }

    static IEnumerator<Wait> AutoPlayCompleted()
    {
        QuestUtility.EndAutoQuest();
        yield return Dialog.WaitForNotice(Word.AUTO_QUEST, "オート周回が完了しました");
    }

    IEnumerator<Wait> AutoPlayContinue()
    {
        var cost = GetNeedStamina();
        if (cost <= User.Stamina.CurrentValue)
        {
            QuestUtility.RunsLeft--;
            yield return Wait.For(Rematch());
            yield break;
        }
        QuestUtility.EndAutoQuest();
        if (cost is not null)
            yield return Dialog.WaitForNotice(Word.ERROR_TITLE, Word.STAMINA_DEFICUENCY);
    }
}
