using Nerith.Api.DataUserDeck;
using DeckMember = Nerith.Api.DataUserBattle.BattleCharacter;

namespace Nerith.Battle;

/// <summary>
/// Lets any unit use any skill in a battle that its manager no longer leads, with everything that a battle does around
/// an action.
/// </summary>
static class Rehearsal
{
    const int Plenty = 1_000_000;

    /// <summary>A party member with the given cards. The player need not own the character.</summary>
    public static DeckMember Member(int character, int level, params int[] cards) => new OwnedUnits(MasterData.Tables,
        [
            new()
            {
                CharacterId = character, Level = level, SkillLevel = 1, Rare = MasterData.GetMCharacter(character)!.Rare
            }
        ],
        [.. cards.Select(static card => new Api.DataUserInventory.TUserCardInventory { CardId = card, Level = 1 })], [])
        .ToBattleCharacter(new Deck
        {
            CharacterId = character, CardId1 = cards.ElementAtOrDefault(0), CardId2 = cards.ElementAtOrDefault(1)
        });

    /// <summary>Stops the battle, which must be waiting for the player's command.</summary>
    public static void TakeOver(BattleManager manager)
    {
        var context = manager.Context;
        manager.StopRoutines();
        context.CreateWaitObject = null;
        while (Scenes.FindFirst<ResultObject>() is { } waiting)
            waiting.Node.ActiveSelf = false;
        context.FriendTeamLocator.SetActiveCursorAll(false);
        foreach (var body in context.Characters)
            body.Show(true);
        context.BattleCamera.BirdEye(Team.Enemy, isBoss: false);
    }

    /// <summary>
    /// Uses a skill. Before that, all units are put into a state in which nobody falls or breaks, and friends can be
    /// healed.
    /// </summary>
    public static Routine Use(BattleManager manager, ICharacterSkill skill, ICharacterStatus user,
        ICharacterStatus? target = null)
    {
        var context = manager.Context;
        foreach (var unit in context.Status.Characters)
        {
            unit.HP = unit.Team == Team.Enemy ? Plenty : unit.Params.MaxHP.Value * 9 / 10;
            unit.BreakPoint = unit.CurrentMaxBreakPoint = Plenty;
            Routine.Start(new ViewCommandPlayer().Play(unit.States.RemoveAllStates(), new(context)));
        }
        skill.SP = skill.Data.SP;
        var candidates = SkillTargetUtility.Candidates(context.Status, user, skill.Data);
        var input = new UseSkillInput(skill, user, target ?? candidates.ElementAtOrDefault(candidates.Count / 2) ?? user);
        context.Hud.SkillMenuView.Hide(true);
        manager.Focus(new CommandChosen(user, input));
        return Routine.Start(new ViewCommandPlayer().Play(input.Execute(context, out _), new(context)));
    }
}
