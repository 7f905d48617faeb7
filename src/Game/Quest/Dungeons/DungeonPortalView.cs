using Nerith.Api.DataDungeon;
using static Nerith.General.ResumeSettings;

namespace Nerith.UI;

/// <summary>The four kinds of dungeon, each open or locked.</summary>
public sealed class DungeonPortalView : UIView
{
    /// <summary>One for each kind, from experience on.</summary>
    [Authored] readonly List<Button> dungeonButtons = [];

    DungeonPortalPresenter.Context context = null!;

    /// <summary>The dungeons as a list of quests has handed them back; none while nothing has changed.</summary>
    public DungeonPortalPresenter.Context? UpdateContext { get; private set; }

    public void Init(DungeonPortalPresenter.Context data) => context = data;

    public List<Dungeon> CreateDungeonListByType(DungeonType type) =>
        [.. context.DungeonList.Where(dungeon => dungeon.Type == (int)type)];

    /// <summary>Opens the quests of a kind.</summary>
    public UIView? DungeonButtonAction(DungeonType type)
    {
        ResumeSettings.Instance.dungeonType.Value = type;
        return MainCanvas.AddDungeonQuestSelectView(new(CreateDungeonListByType(type)));
    }
}

public sealed class DungeonPortalPresenter : UIPresenter<DungeonPortalPresenter.Context>
{
    public sealed record Context(IReadOnlyList<Dungeon> DungeonList);

    [Authored] readonly DungeonPortalView view = null!;

    protected override void OnAwake(Context data)
    {
        view.Init(data);
        view.OnAwake();
    }
}
