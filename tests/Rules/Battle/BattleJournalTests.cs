/*
 * Checks that a battle can be rebuilt from its journal. One battle is played with random choices
 * up to some command while the journal notes each step; then a second battle from the same seed
 * replays the journal and must reach the same state. Play drives the first battle, and StateOf
 * turns a battle into text for the comparison. StateOf also draws a number from the battle's luck,
 * so it is called once for each battle, when both stand at the same point.
 */
using System.Text.Json;

namespace Nerith.Battle.Tests;

/// <summary>A battle that was cut short comes to the same point from its commands alone.</summary>
public sealed class BattleJournalTests
{
    const int Battles = 600;

    /// <summary>
    /// The tests count on one seed giving the same battle each time, with automatic play off at the
    /// start.
    /// </summary>
    static HeadlessBattle Fresh(int seed)
    {
        var battle = WorldTests.RandomBattle(seed);
        battle.AutoType = AutoType.Off;
        return battle;
    }

    /// <summary>Everything that can differ between two battles, also the luck that is to come.</summary>
    static string StateOf(HeadlessBattle battle) => string.Join('\n',
        battle.Status.Characters.Select(static unit => JsonSerializer.Serialize(CharaSerialize.Of(unit)) + unit.BreakPoint
            + string.Join(',', unit.States.GetStates().Select(static state => state.Type))))
        + battle.BattleData.ToJson() + battle.Status.Friends.Statuses[0].Random.Range(0, int.MaxValue);

    /// <summary>Plays by whim, now by hand and now automatically, up to a command. False if the battle ends before.</summary>
    static bool Play(HeadlessBattle battle, IEnumerator<BattleStep> steps, BattleJournal journal, Random whim, int commands)
    {
        while (steps.MoveNext())
        {
            var isNew = journal.Note(steps.Current, battle);
            if (steps.Current is not CommandWanted wanted)
                continue;
            Assert.Equal(wanted.CanChoose, isNew);
            // The count falls after the comparison, so 0 stops at the first command and 2 at the
            // third, noted but not yet answered.
            if (commands-- == 0)
                return true;
            // Three times in four a command that allows it is answered by hand; the others go on
            // unanswered.
            if (wanted.CanChoose && whim.Next(4) > 0)
            {
                var own = wanted.Actor.Skills.Where(skill => skill.Selectable && wanted.Actor.CanUseSkill(skill));
                var assist = battle.Status.Assist is { AssistType: FriendAssistType.Available } helper ? helper.Skills[1..2] : [];
                var ready = own.Concat(assist).Where(skill => wanted.Candidates(skill).Count > 0).ToList();
                var skill = ready[whim.Next(ready.Count)];
                var candidates = wanted.Candidates(skill);
                wanted.Answer(skill, candidates[whim.Next(candidates.Count)]);
            }
            battle.AutoType = (AutoType)whim.Next(3);
        }
        return false;
    }

    [Fact]
    public void A_battle_is_brought_back_to_any_of_its_commands()
    {
        var reached = 0;
        for (var seed = 0; seed < Battles; seed++)
        {
            var played = Fresh(seed);
            var journal = new BattleJournal { Seed = seed };
            // With 600 seeds and seed % 25, each stopping point from 0 to 24 gets 24 battles; one
            // that ends earlier is passed over.
            if (!Play(played, new BattleLoop(played).Run().GetEnumerator(), journal, new Random(seed), commands: seed % 25))
                continue;
            // Going through JSON shows that the written text alone is enough to resume from.
            var kept = JsonSerializer.Deserialize<BattleJournal>(JsonSerializer.Serialize(journal))!;
            var resumed = Fresh(seed);
            var position = kept.Replay(new BattleLoop(resumed).Run().GetEnumerator(), resumed);
            Assert.Equal(played.BattleData.currentWaveNum, position!.Wave.Number);
            Assert.Equal(StateOf(played), StateOf(resumed));
            reached += played.BattleData.currentWaveNum > 1 ? 1 : 0;
        }
        // 600 / 40 is 15, so at least 16 battles must be cut off after their first wave, or later
        // waves would hardly be tested.
        Assert.True(reached > Battles / 40, $"Only {reached} battles came beyond their first wave.");
    }

    [Fact]
    public void A_command_that_was_given_but_not_shown_is_given_again()
    {
        var played = Fresh(3);
        var steps = new BattleLoop(played).Run().GetEnumerator();
        var journal = new BattleJournal();
        Assert.True(Play(played, steps, journal, new Random(1), commands: 2));
        var wanted = (CommandWanted)steps.Current;
        wanted.Answer(wanted.Actor.Skills[0], wanted.Candidates(wanted.Actor.Skills[0])[^1]);
        Assert.True(steps.MoveNext());
        Assert.True(journal.Note(steps.Current, played));

        var resumed = Fresh(3);
        var again = new BattleLoop(resumed).Run().GetEnumerator();
        Assert.True(journal.Replay(again, resumed)!.Command.IsAnswered);
        // The first battle has already taken one step after its answer, while the replayed one
        // still stands at the answered command and so needs two.
        steps.MoveNext();
        again.MoveNext();
        again.MoveNext();
        Assert.Equal(StateOf(played), StateOf(resumed));
    }

    [Fact]
    public void A_battle_that_comes_out_otherwise_is_not_taken_up()
    {
        var played = Fresh(3);
        var journal = new BattleJournal();
        Assert.True(Play(played, new BattleLoop(played).Run().GetEnumerator(), journal, new Random(1), commands: 6));
        var other = Fresh(4);
        // Another seed and halved HP make this battle differ from the notes, and Replay then gives
        // null instead of a position.
        other.BattleData.friends[0].HP /= 2;
        Assert.Null(journal.Replay(new BattleLoop(other).Run().GetEnumerator(), other));
    }
}
