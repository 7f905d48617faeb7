namespace Nerith.Battle;

// An error in a rule, such as that of a skill whose effect has none, must not leave the player in a battle that stands still.
public sealed partial class BattleManager
{
    /// <summary>The action whose rule has failed, until the player has been told.</summary>
    UseSkillInput? failedAction;

    /// <summary>No further step can be made of the battle.</summary>
    bool hasRuleFailed;

    void TakeActionError(UseSkillInput action, Exception error)
    {
        Log.Error(error, this);
        failedAction = action;
    }

    /// <summary>The action has ended where it failed. The player goes on with the next one, or gives up.</summary>
    IEnumerator<Wait> TellFailedAction()
    {
        if (failedAction is null)
            yield break;
        var text = $"「{failedAction.skill.Data.Name}」の処理中に問題が発生したため\n行動を中断しました\n\nバトルを続けますか？";
        failedAction = null;
        var goesOn = true;
        yield return Wait.For(Dialog.Instance.AddYesNoDialog("エラー", text, "続ける", "リタイア").Take(1)
            .Do(answer => goesOn = answer));
        if (!goesOn)
            Retire();
    }

    bool MoveOn(IEnumerator<BattleStep> steps)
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

    /// <summary>A battle without a next step ends like one that is given up.</summary>
    IEnumerator<Wait> LeaveBroken()
    {
        yield return Wait.For(Dialog.Instance.AddConfirmDialog("エラー", "問題が発生したため\nバトルを終了します").Take(1));
        Retire();
        Step = new BattleLost(Defeat.Retired);
        yield return Wait.For(Lose());
    }
}
