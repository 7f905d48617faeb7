namespace Nerith.Battle.UI;

/// <summary>Marks the possible targets of the chosen command, and tells which of them the player taps.</summary>
public sealed class SelectorView : View<ISelectorPlateViewBinding>
{
    readonly Subject<IBattleCharacter> chosen = new();
    readonly Signal<IBattleCharacter> onActionSelected;
    IReadOnlyList<ICharacterLocator> offered = [];
    bool isCreateTutorialEmphasisPlate, hitsAll;
    eElementType element;
    SkillType? blow;

    public SelectorView(BattleContext context, ISelectorPlateViewBinding binding) : base(context, binding)
    {
        Add(onActionSelected = chosen.AsSignal());
        foreach (var plate in binding.SelectorPlates)
        {
            Add(plate.Btn.Clicked.Subscribe(_ => Choose(MeantBy(plate))));
            Add(plate.Btn.OnLongPressAsObservable().Where(static _ => StatusChangeView.IsUnlocked).Subscribe(_ => Explain(MeantBy(plate))));
            plate.Btn.Steer = direction => Steer(plate, direction);
        }
    }

    /// <summary>The target that was tapped since the last <see cref="Show"/>.</summary>
    public ISignal<IBattleCharacter> OnActionSelected => onActionSelected;

    /// <summary>Those who have a mark now: nobody, unless the player is asked for a target.</summary>
    public IEnumerable<ICharacterLocator> Marked =>
        offered.Where(locator => Binding.SelectorPlates[locator.Index].Node.ActiveInHierarchy);

    /// <summary>Has keys go from the marks down to the commands.</summary>
    public Action? ToCommands { get; set; }

    public bool IsTutorialPlateActive => FirstPlate is { Node.ActiveInHierarchy: true };

    ICharacterLocator? Likeliest =>
        offered.MaxBy(locator => Likelihood(Binding.SelectorPlates[locator.Index], locator.Character.Status, element, blow));

    SelectorPlate? FirstPlate => offered is [var first, ..] ? Binding.SelectorPlates[first.Index] : null;

    /// <summary>
    /// Marks the units of <see cref="ISelectorPlateViewBinding.Locator"/>. Keys begin at an enemy that the command hurts
    /// most, through whatever shell it has, among equals at the boss or who has lost the most, or at the friend who has lost the most.
    /// </summary>
    /// <param name="isSelectable">False for a command that hits the whole side, whichever target is tapped.</param>
    /// <param name="isPlay">Whether marks that are already visible are animated again.</param>
    /// <param name="blow">The kind of a command that deals damage; null for any other.</param>
    public void Show(eElementType element, bool isSelectable, bool isPlay, SkillType? blow = null)
    {
        if (isPlay)
            Hide();
        onActionSelected.Reset();
        (hitsAll, this.element, this.blow) = (!isSelectable, element, blow);
        offered = [.. Binding.Locator];
        foreach (var (slot, plate) in Binding.SelectorPlates.Index())
        {
            var locator = offered.FirstOrDefault(candidate => candidate.Index == slot);
            plate.Node.ActiveSelf = locator is not null;
            if (locator is null)
                continue;
            var unit = locator.Character.Status;
            plate.Render(element, unit.ELM, isSelectable, throwsBack: blow is { } kind && unit.ThrowsBack(kind));
            plate.Follower.Follow(Context.Camera, locator.TRoot, locator.TCursorLocator, Binding.SelectorsOffset);
        }
        Selection.Select(Likeliest is { } likeliest ? Binding.SelectorPlates[likeliest.Index].Btn : null);
        EmphasizeIfDue();
    }

    /// <summary>Takes the likeliest target as if it had been tapped; for somebody who plays with keys, the selected one.</summary>
    public void SelectLikeliest() => Choose(
        offered.FirstOrDefault(locator => Selection.IsShown && Selection.Current == Binding.SelectorPlates[locator.Index].Btn)
        ?? Likeliest);

    /// <summary>Takes a unit as if its mark had been tapped; false if it has none.</summary>
    public bool Take(ICharacterStatus unit)
    {
        var target = Marked.FirstOrDefault(locator => locator.Character.Status == unit);
        Choose(target);
        return target is not null;
    }

    public void Hide()
    {
        foreach (var plate in Binding.SelectorPlates)
            plate.Node.ActiveSelf = false;
    }

    /// <summary>Makes the tutorial point at the first mark, now or when it appears.</summary>
    public void CreateTutorialEmphasisPlate(bool isCreate)
    {
        isCreateTutorialEmphasisPlate = isCreate;
        EmphasizeIfDue();
    }

    static (bool IsOpen, float Effect, float Weight) Likelihood(
        SelectorPlate plate, ICharacterStatus unit, eElementType element, SkillType? blow) =>
        unit.Team == Team.Friend
            ? (!plate.ThrowsBack, 0, 1 - unit.HPRatio())
            : (!plate.ThrowsBack && !IsBetterLeft(unit), Effect(unit, element, blow), unit.IsBoss() ? 1 : 1 - unit.HPRatio());

    /// <summary>How well a blow works there. A weakness is worth it even through half a shell.</summary>
    static float Effect(ICharacterStatus enemy, eElementType element, SkillType? blow)
    {
        var kept = blow is { } kind && enemy.States.GetStates().OfType<Barrier>().FirstOrDefault() is { } shell ? shell.RateFor(kind) : 0;
        return element.RateElement(enemy.ELM).Float * (1 - kept / 1000f);
    }

    /// <summary>Whether an enemy sleeps, or strikes back as soon as it is touched: that is for the player to begin.</summary>
    static bool IsBetterLeft(ICharacterStatus enemy) => enemy.IsSetOffByAnyHit() || enemy.States.HavingStateByType(StateType.Sleep);

    /// <summary>Where marks lie over each other, a touch means the one whose middle is nearest. Keys mean the very mark.</summary>
    ICharacterLocator? MeantBy(SelectorPlate pressed)
    {
        var touched = Input.Primary.Position;
        var meant = Selection.IsShown || !pressed.Covers(touched)
            ? pressed
            : Binding.SelectorPlates.Where(plate => plate.Covers(touched)).MinBy(plate => plate.DistanceTo(touched));
        return offered.FirstOrDefault(locator => Binding.SelectorPlates[locator.Index] == meant);
    }

    /// <summary>A mark lies over its unit, so a long press on it asks for the details of the unit.</summary>
    void Explain(ICharacterLocator? held)
    {
        if (held is not null)
            Binding.StatusChangeView.Open(held.Character.Status, Context);
    }

    void Choose(ICharacterLocator? target)
    {
        if (target is not null)
            chosen.OnNext(target.Character);
    }

    /// <summary>
    /// Left and right select the next mark, and down the chosen command. Returns false for up, which leads to what stands there.
    /// </summary>
    bool Steer(SelectorPlate plate, Vector2 direction)
    {
        if (direction.Y > 0 || direction.Y < 0 && ToCommands is null)
            return false;
        if (direction.Y < 0)
            ToCommands!();
        else
            SelectNeighbour(plate, Math.Sign(direction.X));
        return true;
    }

    void SelectNeighbour(SelectorPlate plate, int step)
    {
        var row = Binding.SelectorPlates.Where(static mark => mark.Node.ActiveSelf).OrderBy(static mark => mark.Transform.LocalPosition.X)
            .ToList();
        Selection.Select(row[(row.IndexOf(plate) + step + row.Count) % row.Count].Btn);
    }

    void EmphasizeIfDue()
    {
        if (!isCreateTutorialEmphasisPlate || !IsTutorialPlateActive)
            return;
        isCreateTutorialEmphasisPlate = false;
        var emphasized = FirstPlate!.EmphasisClone();
        if (!hitsAll)
            return;
        foreach (var other in offered.Skip(1))
            Binding.SelectorPlates[other.Index].ShineBeside(emphasized);
    }
}
