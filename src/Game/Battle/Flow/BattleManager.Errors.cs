using Nerith.UI;

namespace Nerith.Battle;

// What happens when a rule fails, for example because a skill has an effect without one. The player can go on or leave.
public sealed partial class BattleManager
{
    /// <summary>The action whose rule has failed. Null once the player has been told.</summary>
    UseSkillInput? failedAction;

    /// <summary>Whether the battle's loop has failed, so that there are no further steps.</summary>
    bool hasRuleFailed;

    void TakeActionError(UseSkillInput action, Exception error)
    {
        Log.Error(error, this);
        failedAction = action;
    }

    /// <summary>Tells the player that an action has failed and ended early. The player chooses to go on or to give up.</summary>
    IEnumerator<Wait> TellFailedAction()
    {
        if (failedAction is null)
            yield break;
        var text = $"「{failedAction.skill.Data.Name}」の処理中に問題が発生したため\n行動を中断しました\n\nバトルを続けますか？";
        failedAction = null;
        var goesOn = true;
        yield return Wait.For(Dialog.Instance.AddYesNoDialog(Word.ERROR_TITLE, text, "続ける", "リタイア").Take(1)
            .Do(answer => goesOn = answer));
        if (!goesOn)
            Retire();
    }

    bool MoveOn()
    {
        try
        {
            return steps.MoveNext();
        }
        catch (Exception error)
        {
            Log.Error(error, this);
            hasRuleFailed = true;
            return false;
        }
    }

    /// <summary>Ends a battle whose loop has failed like one that the player has given up.</summary>
    IEnumerator<Wait> LeaveBroken()
    {
        yield return Dialog.WaitForNotice(Word.ERROR_TITLE, "問題が発生したため\nバトルを終了します");
        Retire();
        Step = new BattleLost(Defeat.Retired);
        yield return Wait.For(Lose());
    }
}
