/*
 * Passes the dungeons to the view, which reads their kind from QuestKind.Dungeons.DungeonType, so
 * that must be set before this opens.
 */
using Nerith.Api.DataDungeon;

namespace Nerith.UI;

/// <summary>Opens the quests of one dungeon.</summary>
public sealed class DungeonQuestSelectPresenter : UIPresenter<DungeonQuestSelectPresenter.Context>
{
    public sealed record Context(IReadOnlyList<Dungeon> DungeonList);

    [Authored] readonly DungeonQuestSelectView view = null!;

    protected override void OnAwake(Context data)
    {
        view.Init(data);
    }

    void OpenGuide() => Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_TIPS_DUNGEON_TOP);
}
