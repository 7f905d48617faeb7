/*
 * Takes the player through the battles beside the story. Each outing opens its entrance with
 * GoToQuests, reaches a battle, and then leaves a picture with Remember and a diary line with
 * Note. Most start through FightFrom, which copes with a guide that may lead to the party screen
 * or straight into the battle.
 */
using Nerith.Game.Tests.Quests;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

// The battles beside the story. Each is begun once, and need not be won.
sealed partial class Beginner
{
    /// <summary>Gathers experience on the highest floor that is open and recommended to the party, if there is a try left today.</summary>
    public async Task TryDungeon()
    {
        await GoToQuests("dailyQuestButton");
        await player.Tap("exp");
        await player.WaitForFront<DungeonQuestSelectView>();
        await GoOn();
        // With no try left, the outing ends here without a picture or a diary line.
        if (Outset.Says("remainChallengeNumText") == "0")
            return;
        await Refresh();
        var open = Travel.Strip.Node.AllBelow<QuestNode>().Where(static floor => !floor.IsLocked);
        var floors = open.Select(static floor => int.Parse(floor.Node.Name));
        // The first floor of each hundred passes whatever the party's power, so a beginner still
        // finds one: 301 is always allowed, 305 only if its recommended power is within reach.
        // Last relies on the strip listing floors upwards, and throws if none is open.
        var floor = floors.Last(static floor => floor % 100 == 1
            || MasterData.GetMDungeonQuest(floor)!.RecommendParam <= CharaMenuUtility.DeckPower(1));
        await FightFrom($"strip/{floor}", "battleButton");
        await Remember("dungeon");
        Note("dungeon");
    }

    public async Task ClimbTower()
    {
        await GoToQuests("towerQuestButton");
        await FightFrom("start");
        await Remember("tower");
        Note("tower");
    }

    /// <summary>The story event opens with a scene, and goes on with a battle.</summary>
    public async Task JoinFestival()
    {
        await GoToQuests("limitedQuestButton/button");
        // NextQuest is read anew each round, so the loop ends once the next quest is no longer a
        // scene.
        while (NextQuest is ScenarioObject scene)
        {
            await player.Tap($"strip/{scene.Node.Name}");
            await GoOn();
        }
        await Refresh();
        await FightFrom($"strip/{NextQuest!.Node.Name}", "battleButton");
        await Remember("festival");
        Note("festival");
    }

    public async Task HuntDragon()
    {
        await GoToQuests("tarskGrellBattleButton/button");
        await Open("newTargetsListButton");
        await Refresh();
        await FightFrom("questEnemyButton");
        await Remember("raid");
        Note("raid");
    }

    public async Task FightRival()
    {
        // The match has its own start button and a dialog to confirm, so it doesn't go through
        // FightFrom.
        await GoToQuests("rankMatchButton");
        await Open("rivalPlayerInformationList/RivalRow[0]");
        await Open("decideButton");
        await player.Tap("battleStartButton");
        await player.Tap("btnOk");
        await player.WaitFor(static () => IsInBattle, "the match");
        await GoOn();
        await Remember("ranked-match");
        Note("ranked match");
    }

    async Task GoToQuests(string entrance)
    {
        await GoTo("quest");
        await player.Tap(entrance);
        // An entrance may open on a scene while the portal is still in front, so either counts as
        // having got in.
        await player.WaitFor(static () => Front is not QuestPortalView || IsInScene, entrance);
        await GoOn();
    }

    /// <summary>Goes to the party screen, and starts from there.</summary>
    async Task FightFrom(params string[] buttons)
    {
        foreach (var button in buttons)
            await player.Tap(button);
        // The guide is obeyed until the battle has begun or the party screen can start it. Only in
        // the second case is the button still to be pressed.
        await player.ObeyGuide(() => IsInBattle || Front is QuestEnemyView && player.CanTap("battleButton"));
        if (!IsInBattle)
            await player.Tap("battleButton");
        await player.WaitFor(static () => IsInBattle, "the battle");
        await GoOn();
    }
}
