using Nerith.Api.DataDungeon;
using static Nerith.General.ResumeSettings;

namespace Nerith.UI;

/// <summary>A kind of dungeon as a card: its place, what is found there, and the tries that are left today.</summary>
public sealed class DungeonButton : Component
{
    [Authored] readonly Text title = null!, remainChallengeNumText = null!;
    [Authored] readonly ItemIcon questImage = null!;
    [Authored] readonly IconRow drops = null!;
    [Authored] readonly Scenode lockObject = null!, campaignObject = null!;

    Action? tapped;

    /// <param name="dungeon">Null while this kind of dungeon is closed.</param>
    public void Set(DungeonType type, Dungeon? dungeon, Action action)
    {
        tapped = action;
        title.Value = DungeonQuestSelectView.GetDungeonName(type);
        lockObject.ActiveSelf = dungeon is null;
        campaignObject.ActiveSelf = dungeon is not null && QuestUtility.IsCampaign(QuestType.Dungeon);
        remainChallengeNumText.Value = dungeon is null ? "-" : $"{Parameter.MAX_DUNGEON_CHELLENGE_TIMES - dungeon.ChallengeCount}";

        var deepest = dungeon?.DungeonQuestList[^1].BattleId ?? 0;
        var finds = QuestUtility.GetDroppedThings(deepest);
        // Money is paid for every victory, so that no battle has it among its drops. Here it is what the player comes for.
        if (type == DungeonType.Ether && dungeon is not null)
            finds = finds.Prepend((eRewardTypes.Money, 0));
        drops.Show(finds, static (icon, thing) => icon.ShowBare(thing.Type, thing.Id));
        if (MasterData.GetMBattle(deepest) is { } battle)
            questImage.SetItem(battle.PlaceImageId);
    }

    void Click() => tapped?.Invoke();
}
