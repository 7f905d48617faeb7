using Nerith.Quests;
using Nerith.UI;

namespace Nerith.Battle;

/// <summary>
/// Asks the player about a battle that the server has kept, and resumes it or gives it up. It goes on in the turn that
/// the device has stored, and a quest that repeats by itself goes on repeating. After the battle the player is on the
/// map, as if the game had not been closed.
/// </summary>
public sealed class Retry
{
    Api.Myhome.ResponseGet kept = new();

    /// <summary>Whether the battle is being resumed, so that the scene is about to change.</summary>
    public bool IsBattle { get; private set; }

    /// <summary>Null for one that this version of the game doesn't know. It can only be given up.</summary>
    QuestKind? Kind => QuestKind.Of((BattleCategory)kept.PlayingBattleCategory);

    public void Init(Api.Myhome.ResponseGet home)
    {
        kept = home;
        IsBattle = false;
    }

    public IEnumerator<Wait> ConfirmRetry()
    {
        var stake = Kind is { Stake: { Length: > 0 } taken } ? string.Format(Word.RETRY_STAKE, taken) : "";
        var question = string.Format(Word.RETRY_MESSAGE, $"{Kind?.Describe(kept)}\n{GetPlaceInfo()}", stake);
        var (isResumed, isGivenUp) = (false, false);
        while (!isResumed && !isGivenUp)
        {
            yield return Wait.For(Dialog.Instance.AddResumeDialog(Word.RETRY_TITLE, question).Take(1)
                .Do(answer => isResumed = answer));
            // Whoever has pressed the wrong button can go back.
            if (!isResumed)
                yield return Wait.For(Dialog.Instance.AddYesNoDialog(Word.RETRY_TITLE, Word.RETRY_CANCEL + stake,
                    "OK", Word.DIALOG_BACK, costs: true).Take(1).Do(answer => isGivenUp = answer));
        }
        yield return Wait.For(isResumed ? BattleStart() : BattleEnd());
    }

    /// <summary>Tells whether the battle would go on in a stored turn or begin anew.</summary>
    string GetPlaceInfo() =>
        Kind is { StoredTurn: > 0 and var turn } ? string.Format(Word.RETRY_FROM_TURN, turn) : Word.RETRY_FROM_START;

    IEnumerator<Wait> BattleStart()
    {
        StoredBattle.IsResumed = true;
        ChosenParty.DeckNo = kept.BattleDeckNo;
        if (Kind is { } kind)
        {
            if (StoredMoves.Read() is { RunsLeft: > 0 } stored && stored.Kind == kind.Type)
                QuestUtility.StartAutoQuest(stored.RunsLeft);
            if (kind.TakesAssist)
                ChosenParty.Assist = new() { FollowCode = kept.TargetFollowCode };
            yield return Wait.For(kind.TakeUp(kept, result => IsBattle = result == QuestUtility.QuestStartResult.Battle));
        }
        if (IsBattle)
        {
            Header.Instance.SetSection(Section.Quest, isCallOnValueChanged: false);
            yield break;
        }
        QuestUtility.EndAutoQuest();
        var (title, text) = Kind?.LostBattle ?? (Word.RETRY_TITLE, Word.RETRY_CANCEL);
        yield return Dialog.WaitForNotice(title, text);
        yield return Wait.For(BattleEnd());
    }

    IEnumerator<Wait> BattleEnd()
    {
        StoredBattle.Reset();
        yield return Wait.For(Kind?.GiveUp(kept) ?? Observable.ReturnUnit());
        Interrupt.Delete();
    }
}
