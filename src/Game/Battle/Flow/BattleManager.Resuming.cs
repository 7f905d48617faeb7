namespace Nerith.Battle;

// A battle that was cut short goes on at the command that was due. A raid keeps its own record, because others fight it too.
public sealed partial class BattleManager
{
    BattleJournal journal = null!;

    /// <summary>The point at which the battle is taken up; null if it begins anew.</summary>
    BattlePosition? position;

    /// <summary>The wave for which the battle opens.</summary>
    WaveData FirstWave => position?.Wave.Wave ?? Data.WaveData;

    bool KeepsMoves => Context.BattleType != BattleType.Raid;

    /// <summary>
    /// Brings a battle that the server has kept to the command that was due. False if that was tried in vain, because the
    /// game has changed since.
    /// </summary>
    bool TakeUpMoves()
    {
        var stored = Context.RetryFlag == 1 && KeepsMoves ? StoredMoves.Read()?.Journal : null;
        if (stored is not null && stored.Seed != Data.seed && QuestUtility.IsRepeating)
        {
            // The repetition is that of another battle, which has ended on another device.
            QuestUtility.EndAutoQuest();
            hud.HeaderMenuView.SetDefault();
        }
        if (stored?.Seed == Data.seed && stored.Turn > 0)
        {
            position = stored.Replay(steps, Context);
            failedAction = null;
            if (position is null)
            {
                StoredMoves.Delete();
                return false;
            }
            journal = stored;
        }
        else if (KeepsMoves)
            StoredMoves.Save(journal);
        return true;
    }

    void NoteMove(BattleStep step)
    {
        if (journal.Note(step, Context) && KeepsMoves)
            StoredMoves.Save(journal);
    }

    /// <summary>Gives all heroines full SP, for a tutorial.</summary>
    internal void FillSP() => journal.FillSP(Data);

    /// <summary>Opens the wave in which the battle was cut short, and shows it as it was.</summary>
    IEnumerator<Wait> ReturnTo(BattlePosition position)
    {
        yield return Wait.For(OpenWave(position.Wave));
        if (isBrokenOff)
            yield break;
        tutorials.SkipTo(position.Choices);
        foreach (var foe in Context.Enemies.Where(static foe => foe.Status.IsAlive() && foe.Status.IsBroken()))
            foe.SetBroken(true);
        foreach (var friend in Context.Friends.Where(static friend => friend.Status.IsAlive() && friend.Status.IsFainting()))
            Run(friend.PlayAnimation(CharacterAnimation.Fainting)!);
        battleEffects.RefreshMarks();
        yield return Wait.For(hud.HeaderMenuView.SetBoxNum(Data.GetTotalBoxNums(position.Wave.Number - 1), anim: false));
        yield return Wait.For(PlayFirstMove(new(position.Pick.Actor, IsFirstWave: false)));
        StartTurn(new(Data.currentTurnNum));
        yield return Wait.For(Announce(position.Pick));
    }

    /// <summary>New bodies stand upright, also those of units that have fallen before the battle was taken up.</summary>
    void LayDown()
    {
        foreach (var fallen in Context.Characters.Where(static body => body.Status.IsDead()))
            if (fallen.Locator.CharacterAnimator is EnemyCharacterAnimator monster)
                monster.Withhold();
            else
                Run(fallen.PlayAnimation(CharacterAnimation.Down)!);
    }
}
