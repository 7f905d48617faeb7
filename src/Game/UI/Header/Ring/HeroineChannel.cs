namespace Nerith.UI;

/// <summary>
/// The ring of the player's heroines, which rises from the lower edge. It reports the heroine who is tapped.
/// </summary>
public sealed partial class HeroineChannel : Component, IUpdate
{
    [Authored] readonly HeroineChannelButton defaultContent = null!;
    [Authored] readonly InfiniteScroll infiniteScroll = null!;
    [Authored] readonly CommunicateBadge summaryBadge = null!;
    [Authored] readonly HeroineChannelOrder orders = new();

    readonly List<HeroineChannelButton> listRingButton = [];
    readonly ActiveHandleManager scenarioHandleManager = new();

    [Authored] public TutorialEmphasisScenode TutorialEmphasisObject { get; } = null!;

    public RingEvent HeroineChangeEvent { get; } = new();

    /// <summary>Whether there are new heroines without a button.</summary>
    public bool IsReservedUpdate { get; private set; }

    static IEnumerable<int> Owned =>
        LocalUser.Instance.GetTUserHeroineInventoryAll().Select(static heroine => heroine.HeroineId);

    public static bool IsNeedScenarioBadge() => Owned.Any(static id => HeroineUtility.News(id).Length > 0);

    /// <summary>
    /// Prepares the ring. The buttons are made when it is first shown, because most screens never need them.
    /// </summary>
    public void OnAwake()
    {
        IsReservedUpdate = true;
        LocalUser.Instance.GetTUserHeroineInventoryAll().Added.Subscribe(_ => IsReservedUpdate = true).AddTo(this);
    }

    public void UpdateHeroineChannel()
    {
        if (!IsReservedUpdate)
            return;
        IsReservedUpdate = false;
        if (Owned.Count() > listRingButton.Count)
            UpdateHeroineLevel();
    }

    /// <summary>Makes all buttons again, with the heroines' present levels.</summary>
    public void UpdateHeroineLevel()
    {
        listRingButton.ForEach(static button => button.Node.DestroyNow());
        listRingButton.Clear();
        foreach (var heroineId in Owned.OrderBy(orders.Order).Reverse())
            CreateContent(heroineId);
        Rewind();
        ShowScenarioBadge(false);
    }

    /// <summary>Updates the badges.</summary>
    /// <returns>With true, a handle that keeps the badges visible; otherwise null.</returns>
    public ActiveHandle? ShowScenarioBadge(bool isShow)
    {
        var claim = isShow ? scenarioHandleManager.CreateHandle() : null;
        var badgeMode = scenarioHandleManager.IsActive;
        summaryBadge.SetActive(badgeMode && IsNeedScenarioBadge());
        foreach (var button in listRingButton)
            button.ScenarioBadge = badgeMode ? HeroineUtility.News(button.HeroineId) : "";
        return claim;
    }

    void IUpdate.Update() => UpdateHeroineChannel();

    void CreateContent(int heroineId)
    {
        var button = defaultContent.Another();
        button.OnAwake(heroineId, HeroineChangeEvent);
        listRingButton.Add(button);
    }

    /// <summary>
    /// Scrolls to the first heroine. If all fit on the screen they are centred, otherwise the ring is endless.
    /// </summary>
    void Rewind()
    {
        infiniteScroll.ItemList.Clear();
        foreach (var button in listRingButton)
            infiniteScroll.ItemList.AddLast((Quadnode)button.Transform);
        infiniteScroll.InstantateItemCount = listRingButton.Count;
        infiniteScroll.StartScroll();
        infiniteScroll.Reposition();
        var spare = infiniteScroll.Quad.Width - listRingButton.Count * infiniteScroll.ItemScale;
        infiniteScroll.Enabled = infiniteScroll.ParentScrollRect.Enabled = spare < 0;
        infiniteScroll.ParentScrollRect.StopMovement();
        infiniteScroll.Quad.AnchoredPosition = new(Math.Max(spare, 0) / 2, 0);
    }

    /// <summary>The actions that run when a heroine is tapped.</summary>
    public sealed class RingEvent
    {
        Action<int>? listeners;

        public IDisposable Add(Action<int> action)
        {
            listeners += action;
            return Disposable.Create(() => Remove(action));
        }

        public void Remove(Action<int> action) => listeners -= action;

        public void ClearAll() => listeners = null;

        public void Do(int heroineId) => listeners?.Invoke(heroineId);

        public Action<int>? GetAction() => listeners;

        public void SetAction(Action<int>? action) => listeners = action;
    }
}
