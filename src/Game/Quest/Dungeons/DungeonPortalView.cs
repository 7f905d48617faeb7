using Nerith.Api.DataDungeon;
using Nerith.Quests;
using static Nerith.General.ResumeSettings;

namespace Nerith.UI;

/// <summary>The four kinds of dungeon, each open or locked.</summary>
public sealed class DungeonPortalView : UIView
{
    /// <summary>One for each kind, from experience on.</summary>
    [Authored] readonly List<DungeonButton> dungeonButtons = [];

    DungeonPortalPresenter.Context context = null!;

    /// <summary>The dungeons after a change in their list of quests; null while nothing has changed.</summary>
    public DungeonPortalPresenter.Context? UpdateContext { get; private set; }

    public void Init(DungeonPortalPresenter.Context data)
    {
        context = data;
        foreach (var (slot, button) in dungeonButtons.Index())
        {
            var type = (DungeonType)(slot + 1);
            var playable = CreateDungeonListByType(type).Find(static dungeon => dungeon.IsPlayable == 1);
            if (playable is { DungeonQuestList.Count: > 0 })
                button.Set(type, playable, () => DungeonButtonAction(type));
            else
                button.Set(type, dungeon: null, static () => UIManager.CreateToast("開催期間外です"));
        }
    }

    public List<Dungeon> CreateDungeonListByType(DungeonType type) =>
        [.. context.DungeonList.Where(dungeon => dungeon.Type == (int)type)];

    /// <summary>Opens the quests of a kind.</summary>
    public UIView? DungeonButtonAction(DungeonType type)
    {
        Log.Info($"DungeonType = {type}");
        QuestKind.Dungeons.DungeonType = type;
        var list = MainCanvas.AddDungeonQuestSelectView(new(CreateDungeonListByType(type)));
        list?.BeforeClose += () =>
        {
            if (list is DungeonQuestSelectView { IsUpdated: true } && IsAlive)
                Init(UpdateContext = DungeonQuestSelectView.GetPortalContext());
        };
        return list;
    }
}

/// <summary>Keeps the four dungeons up to date while they are shown.</summary>
public sealed class DungeonPortalPresenter : UIPresenter<DungeonPortalPresenter.Context>
{
    public sealed record Context(IReadOnlyList<Dungeon> DungeonList);

    [Authored] readonly DungeonPortalView view = null!;

    protected override void OnAwake(Context data)
    {
        view.Init(data);
        LocalUser.Instance.QuestsFetched.Subscribe(_ => view.Init(DungeonQuestSelectView.GetPortalContext())).AddTo(this);
    }
}
