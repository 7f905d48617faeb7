namespace Nerith.UI;

/// <summary>The ring of the player's heroines, which rises from the lower edge and tells whoever listens which one is tapped.</summary>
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

    /// <summary>Heroines have joined who have no button yet.</summary>
    public bool IsReservedUpdate { get; private set; }

    static IEnumerable<int> Owned => LocalUser.Instance.GetTUserHeroineInventoryAll().Select(static heroine => heroine.HeroineId);

    public static bool IsNeedScenarioBadge() => Owned.Any(HeroineUtility.HasNewScenario);

    /// <summary>The buttons are made when the ring first shows; most screens never need its pictures.</summary>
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

    /// <summary>Makes all buttons anew, with the levels as they are now.</summary>
    public void UpdateHeroineLevel()
    {
        listRingButton.ForEach(static button => button.Node.DestroyNow());
        listRingButton.Clear();
        foreach (var heroineId in Owned.OrderBy(orders.Order).Reverse())
            CreateContent(heroineId);
        Rewind();
        ShowScenarioBadge(false);
    }

    /// <summary>Brings the badges up to date; asked to show them, it gives the handle that keeps them on.</summary>
    public ActiveHandle? ShowScenarioBadge(bool isShow)
    {
        var claim = isShow ? scenarioHandleManager.CreateHandle() : null;
        var badgeMode = scenarioHandleManager.IsActive;
        summaryBadge.SetActive(badgeMode && IsNeedScenarioBadge());
        foreach (var button in listRingButton)
            button.ScenarioBadge = badgeMode && HeroineUtility.HasNewScenario(button.HeroineId);
        return claim;
    }

    void IUpdate.Update() => UpdateHeroineChannel();

    void CreateContent(int heroineId)
    {
        var button = defaultContent.Another();
        button.OnAwake(heroineId, HeroineChangeEvent);
        listRingButton.Add(button);
    }

    /// <summary>Puts the first heroine first. As long as all have room they stand in the middle; more go round.</summary>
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

    /// <summary>Who listens for the heroine that is tapped.</summary>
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
