namespace Nerith.Battle.UI;

/// <summary>Shows and updates the plates over the enemies of a wave.</summary>
public sealed class EnemyStatusBarView : View<IEnemyStatusBarViewBinding>
{
    bool isShow, isInTutorial;
    Action<EnemyStatusBarView>? onTutorialClick;

    public EnemyStatusBarView(BattleContext context, IEnemyStatusBarViewBinding binding) : base(context, binding)
    {
        Hide();
        foreach (var locator in binding.EnemyLocator)
            PlateOf(locator).Assign(locator);
        foreach (var plate in binding.EnemyStatusBarPlates)
            Add(plate.Button.Clicked.Where(_ => !binding.Takes(plate.Unit!)).Merge(plate.Button.OnLongPressAsObservable())
                .Where(static _ => StatusChangeView.IsUnlocked)
                .Subscribe(_ => binding.StatusChangeView.Open(plate.Unit!, context)));
    }

    /// <summary>Shows the plates of all living enemies, or the plate of one enemy in addition to those that are visible.</summary>
    public void Show(ICharacterLocator? target = null)
    {
        isShow |= target is null;
        foreach (var locator in Among(target).Where(static locator => locator.Character.Status.IsAlive()))
            ShowPlate(locator);
        if (isInTutorial && Binding.EnemyLocator is [var first, ..] && PlateOf(first).IsShow)
        {
            isInTutorial = false;
            Add(Disposable.Create(Routine.Start(PlateOf(first).EmphasisBreakGauge(() => onTutorialClick?.Invoke(this))).Stop));
        }
    }

    /// <summary>Updates the visible plates. If only some are shown, this is done for defeated enemies alone.</summary>
    public void RenderTarget()
    {
        foreach (var plate in Binding.EnemyStatusBarPlates)
            if (plate is { IsShow: true, IsLeaving: false, Unit: { } unit } && (isShow || unit.IsDead()))
                plate.Render(unit, animate: true);
    }

    public void Hide()
    {
        isShow = false;
        foreach (var plate in Binding.EnemyStatusBarPlates)
            plate.SetActive(false);
    }

    /// <summary>Hides the plates and closes the popup.</summary>
    public void Close()
    {
        Hide();
        Binding.StatusChangeView.Close();
    }

    public void RenderAttibuteIcon(bool isShown, ICharacterLocator? target = null)
    {
        foreach (var locator in Among(target))
            PlateOf(locator).ShowAttributeIcon(isShown);
    }

    public void ShowBreakIcon(bool isShown, ICharacterLocator? target = null)
    {
        foreach (var locator in Among(target))
            PlateOf(locator).ShowBreakIcon(isShown);
    }

    /// <summary>Makes the next <see cref="Show"/> begin the tutorial about the break gauge. The action runs at its end.</summary>
    public void SetBreakGaugeTutorialFlag(Action<EnemyStatusBarView>? action)
    {
        onTutorialClick = action ?? onTutorialClick;
        isInTutorial = true;
    }

    IEnumerable<ICharacterLocator> Among(ICharacterLocator? target) =>
        Binding.EnemyLocator.Where(locator => target is null || locator == target);

    StatusBarPlate PlateOf(ICharacterLocator locator) => Binding.EnemyStatusBarPlates[locator.Index];

    void ShowPlate(ICharacterLocator locator)
    {
        var plate = PlateOf(locator);
        var unit = locator.Character.Status;
        if (plate.Unit != unit)
            plate.Assign(locator);
        plate.Render(unit, animate: plate.IsShow);
        plate.ShowAttributeIcon(true);
        plate.SetActive(true);
        plate.Node.Get<BodyFollower>()!.Follow(Context.Camera, locator.TRoot, locator.TGaugeLocator, Binding.EnemyStatusBarPlateOffset);
    }
}
