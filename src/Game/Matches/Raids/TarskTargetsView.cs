/*
 * Shows the raid's bosses as a list, with the chosen one in detail. Show stores the targets and
 * the chosen index, fills the rows and passes the chosen target to the detail panel. A tap on an
 * open row ends in Choose, which moves the index and updates both. Each row counts down its time
 * left once a second, while the detail panel follows the player's stamina.
 */
namespace Nerith.UI;

public sealed class TarskTargetsView : UIView
{
    [Authored] readonly CellList list = null!;
    [Authored] readonly Scenode noneText = null!;

    IReadOnlyList<TarskTarget> targets = [];
    /// <summary>
    /// An index into targets, not an id, so it has to be set together with the list.
    /// </summary>
    int chosen;

    [Authored] public TarskTargetDetailObject Detail { get; } = null!;

    /// <summary>
    /// Null if the list is empty, since chosen is then 0 and no element is there; callers have to
    /// check for it.
    /// </summary>
    public TarskTarget? Chosen => targets.ElementAtOrDefault(chosen);

    /// <param name="maxDifficulty">Bosses of a higher difficulty are shown, but cannot be chosen.</param>
    public void Show(IReadOnlyList<TarskTarget> targets, int maxDifficulty, int chosen)
    {
        this.targets = targets;
        this.chosen = chosen;
        noneText.ActiveSelf = targets.Count == 0;
        Detail.Node.ActiveSelf = targets.Count > 0;
        // The callback compares with the field and not with the parameter, which would still hold
        // the first choice when Choose refreshes the rows. A target without a master row counts as
        // locked, because comparing a null difficulty gives false. With a maxDifficulty of
        // int.MaxValue, each target that has a master row is open.
        list.Show<TarskTargetObject>(targets.Count, (row, index) => row.Set(targets[index],
            isChosen: index == this.chosen, isOpen: targets[index].Battle?.Difficulty <= maxDifficulty,
                () => Choose(index)));
        ShowChosen();
    }

    void Choose(int index)
    {
        // The index changes first, because both the refreshed rows and ShowChosen read it.
        chosen = index;
        list.Refresh();
        ShowChosen();
    }

    void ShowChosen()
    {
        // With an empty list nothing is set; Show has hidden the panel by then.
        if (Chosen is { } target)
            Detail.Set(target);
    }
}

/// <summary>
/// A boss in the list. If it has been found, the row shows how long it can be fought and how much HP it has left.
/// </summary>
public sealed class TarskTargetObject : Component
{
    [Authored] readonly Button button = null!;
    [Authored] readonly ItemIcon bossIcon = null!;
    [Authored] readonly Text bossName = null!, difficulty = null!, stamina = null!, leftTime = null!;
    [Authored] readonly SliderEx leftHp = null!;
    [Authored] readonly Scenode foundObject = null!, leftTimePanel = null!, selectedObject = null!, lockedObject = null!;
    [Authored] readonly Scenode participatedObject = null!, finishedObject = null!;

    /// <summary>
    /// Null until the first Set, while the timer may already be running.
    /// </summary>
    TarskTarget? target;
    Action? clicked;

    public void Set(TarskTarget target, bool isChosen, bool isOpen, Action chosen)
    {
        this.target = target;
        // A locked row still answers a tap, but with a short message instead of the choice.
        clicked = isOpen ? chosen : static () => UIManager.CreateToast(Word.TARSK_LOCKED);
        bossName.Value = target.Battle?.Name ?? "";
        difficulty.Value = target.Difficulty;
        stamina.Value = $"{target.Stamina}";
        if (target.Boss is { } boss)
            IconRow.ShowEnemy(bossIcon, boss.BattleEnemyId);
        selectedObject.ActiveSelf = isChosen;
        lockedObject.ActiveSelf = !isOpen;
        button.LooksDisabled = !isOpen;
        foundObject.ActiveSelf = target.Raid is not null;
        leftHp.Value = target.LeftHp;
        // A raid whose reward can be received shows the finished mark instead, so the two marks
        // are never on together.
        participatedObject.ActiveSelf = target is { Raid.IsParticipated: true, HasReward: false };
        finishedObject.ActiveSelf = target.HasReward;
        // Shows the time at once; otherwise the row would keep its old text until the next tick,
        // up to a second later.
        UpdateLeftTime();
    }

    /// <summary>
    /// Starts once for each row object and not in Set, so that filling a row again does not add
    /// another timer.
    /// </summary>
    protected override void OnCreate() =>
        Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled).Subscribe(_ => UpdateLeftTime()).AddTo(this);

    void UpdateLeftTime()
    {
        // The pattern also fails for null, so the panel stays hidden until a target is set.
        leftTimePanel.ActiveSelf = target is { IsOver: false };
        if (target is not null)
            leftTime.Value = TimeUtility.GetStringRemainingDaysOnColon(target.SecondsLeft);
    }

    void Click() => clicked?.Invoke();
}

/// <summary>The chosen boss in detail: stamina, recommended power, possible rewards, finder and participants.</summary>
public sealed class TarskTargetDetailObject : Component
{
    [Authored] readonly ItemIcon questImage = null!;
    [Authored] readonly DownloadedArt boss = null!;
    [Authored] readonly Text bossName = null!, difficulty = null!, recommendParam = null!, partyPower = null!;
    [Authored] readonly QuestCost stamina = null!;
    [Authored] readonly IconRow rewards = null!;
    [Authored] readonly Scenode foundObject = null!, helpButton = null!;
    [Authored] readonly TextEx discovererName = null!;
    [Authored] readonly Text participantsNum = null!, questEnemyButtonText = null!;

    TarskTarget? target;

    public void Set(TarskTarget target)
    {
        // Stored before the check, so that a later Refresh does not go on with the previous boss.
        this.target = target;
        if (target.Battle is not { } battle)
            return;
        questImage.SetItem(ItemIconType.QuestImage, battle.PlaceImageId);
        target.ShowBoss(boss);
        bossName.Value = battle.Name;
        difficulty.Value = target.Difficulty;
        recommendParam.Value = $"{battle.RecommendParam}";
        rewards.Show(target.Rewards, static (icon, reward) => icon.ShowBare(reward.Type, reward.Id));
        helpButton.ActiveSelf = target.CanCallForHelp;
        // Follows the same HasReward test by which the presenter's ClickBattle receives the reward
        // instead of opening the battle.
        questEnemyButtonText.Value = target.HasReward ? "確認" : "参戦";
        foundObject.ActiveSelf = target.Raid is not null;
        if (target.Raid is { } raid)
        {
            discovererName.SetLiteral(raid.DiscovererName);
            participantsNum.Value = $"{raid.ParticipantsNum}/{battle.MaxParticipantsNum}";
        }
        Refresh();
    }

    /// <summary>Updates the player's stamina and power.</summary>
    public void Refresh()
    {
        if (target?.Battle is not { } battle)
            return;
        // A defeated boss can no longer be fought, so its cost is hidden.
        stamina.Node.ActiveSelf = !target.IsOver;
        stamina.Show(LocalUser.Instance.Stamina.CurrentValue, target.Stamina);
        partyPower.ShowPower(ChosenParty.Power, battle.RecommendParam);
    }

    /// <summary>
    /// A stamina value may arrive before the first Set; Refresh then returns, as target is still
    /// null.
    /// </summary>
    protected override void OnCreate() => LocalUser.Instance.Stamina.Subscribe(_ => Refresh()).AddTo(this);
}
