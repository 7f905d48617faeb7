namespace Nerith.UI;

/// <summary>
/// The quests of a map from left to right: battles in the upper lane, scenes in the lower, and a path from each to the next.
/// The screen adds the quests; the strip lays them out, scrolls, and shows the opening of new ones.
/// </summary>
public sealed partial class QuestStrip : Component, ILateUpdate
{
    /// <summary>From the middle of one quest to that of the next: in a lane, and across to the other one.</summary>
    const float BattlePitch = 248, ScenarioPitch = 296, CrossPitch = 168;

    /// <summary>From an end of the map to the middle of its outermost quest.</summary>
    const float Margin = 160;

    /// <summary>A hard map has no scenes, so every other battle stands this much lower.</summary>
    const float HardDip = 120;

    [Authored] readonly ScrollView scrollRect = null!;
    [Authored] readonly CanvasGroup contentCanvasGroup = null!;
    [Authored] readonly BattleObject defaultBattleObject = null!;
    [Authored] readonly ScenarioObject defaultScenarioObject = null!;
    [Authored] readonly QuestPath defaultPath = null!;

    /// <summary>Wider than the screen; it drifts by as the strip scrolls.</summary>
    [Authored] readonly Quadnode? scenery = null;

    [Authored] readonly Color hardLight = Color.White;

    readonly List<Entry> createdList = [];

    /// <param name="QuestId">0 at the ends of the map.</param>
    sealed record Entry(int QuestId, QuestNode Node, QuestPath? Path, bool IsNew)
    {
        public Vector2 Position => ((Quadnode)Node.Transform).AnchoredPosition;
    }

    /// <summary>The x position of the map's content: 0 at the map's start, and negative further on.</summary>
    public float ScrollPos
    {
        get => Content.AnchoredPosition.X;
        set
        {
            scrollRect.StopMovement();
            Content.AnchoredPosition = Content.AnchoredPosition with { X = Clamp(value) };
        }
    }

    public bool IsNewQuestOpen => createdList.Any(static entry => entry.IsNew);

    /// <summary>
    /// The button of the first quest that is open and not cleared. Without one, the map's end if the path there is open; else
    /// null.
    /// </summary>
    public Control? NextButton => (createdList.Find(static entry => entry.QuestId != 0 && entry.Node.IsToDo)
        ?? createdList.FindLast(static entry => entry is { QuestId: 0, Path.Share: 1 }))?.Node.Button;

    Quadnode Content => scrollRect.Content;

    float ViewWidth => ((Quadnode)Transform).Width;

    /// <summary>Empties the strip, which stays unseen until <see cref="Show"/>.</summary>
    public void Clear()
    {
        StopAnnouncing();
        foreach (var entry in createdList)
        {
            entry.Node.Node.DestroyNow();
            entry.Path?.Node.DestroyNow();
        }
        createdList.Clear();
        contentCanvasGroup.Alpha = 0;
    }

    /// <summary>Whether a quest has opened since the last visit. On a first visit none has.</summary>
    /// <param name="isCleared">From the record of the quest; null if there is none, since the quest is closed.</param>
    /// <param name="lastListed">The quests that were open on the last visit; null on the first.</param>
    public static bool HasOpened(int questId, int? isCleared, IReadOnlySet<int>? lastListed) =>
        isCleared == 0 && lastListed?.Contains(questId) == false;

    /// <param name="isNew">Whether the quest has opened since the last visit.</param>
    public BattleObject AddBattle(int questId, bool isNew) => Add(defaultBattleObject, questId, isNew);

    public ScenarioObject AddScenario(int questId, bool isNew) => Add(defaultScenarioObject, questId, isNew);

    /// <summary>Adds the sign for the start or the end of the map.</summary>
    public ScenarioObject AddTerminal(SwitchMode look)
    {
        var node = Add(defaultScenarioObject, 0, isNew: false);
        node.Node.Name = createdList.Count == 1 ? "mapStart" : "mapEnd";
        node.SetMode(look);
        return node;
    }

    public QuestNode? Find(int questId) => EntryOf(questId)?.Node;

    /// <summary>Lights the paths to all that is open, and lets the strip be seen.</summary>
    /// <param name="isEndReached">Whether the path to the map's end is open too.</param>
    public void Show(bool isEndReached = false)
    {
        foreach (var entry in createdList)
            entry.Path?.Share = (entry.QuestId == 0 ? isEndReached : !entry.Node.IsLocked) ? 1 : 0;
        // A map that is shorter than the screen stands in its middle.
        var length = createdList is [.., var last] ? last.Position.X + Margin : 0;
        Content.SizeDelta = Content.SizeDelta with { X = MathF.Max(length, ViewWidth) };
        ((Quadnode)contentCanvasGroup.Transform).AnchoredPosition = new(MathF.Max(ViewWidth - length, 0) / 2, 0);
        ScrollPos = ScrollPos;
        contentCanvasGroup.Alpha = 1;
    }

    /// <summary>Brings a quest to the middle, as far as the ends allow.</summary>
    public void ScrollTo(int questId)
    {
        if (EntryOf(questId) is { } entry)
            ScrollPos = Centring(entry);
    }

    public void ScrollToEnd() => ScrollPos = float.MinValue;

    public void LateUpdate()
    {
        if (scenery is null)
            return;
        var range = Content.Width - ViewWidth;
        var passed = range > 0 ? Math.Clamp(-ScrollPos / range, 0, 1) : 0.5f;
        scenery.AnchoredPosition = scenery.AnchoredPosition with { X = (0.5f - passed) * (scenery.Width - ViewWidth) };
    }

    T Add<T>(T template, int questId, bool isNew) where T : QuestNode
    {
        var node = template.Another();
        node.Node.Name = $"{questId}";
        var before = createdList.LastOrDefault();
        var isHard = BattleObject.IsHard();
        var pitch = (before?.Node, node) switch
        {
            (BattleObject, BattleObject) => BattlePitch,
            (ScenarioObject, ScenarioObject) => ScenarioPitch,
            _ => isHard ? BattlePitch : CrossPitch
        };
        var quad = (Quadnode)node.Transform;
        var dip = node is BattleObject && isHard && createdList.Count % 2 == 1 ? HardDip : 0;
        quad.AnchoredPosition = new(before?.Position.X + pitch ?? Margin, quad.AnchoredPosition.Y - dip);
        var path = before is null ? null : defaultPath.Another();
        path?.Lay(before!.Position, quad.AnchoredPosition);
        if (isHard)
            path?.Light = hardLight;
        createdList.Add(new(questId, node, path, isNew));
        return node;
    }

    Entry? EntryOf(int questId) => createdList.Find(entry => entry.QuestId == questId && questId != 0);

    float Centring(Entry entry) => Clamp(ViewWidth / 2 - entry.Position.X);

    float Clamp(float position) => Math.Clamp(position, MathF.Min(ViewWidth - Content.Width, 0), 0);
}
