using Nerith.Date;

namespace Nerith.UI.Date;

/// <summary>
/// The result of an outing: its rank, the experience of the place and of the heroine, and the rewards. Each new level is
/// celebrated as the gauges pass it. A tap skips the running gauge to its end.
/// </summary>
public sealed class DateResult : Component
{
    [Authored] readonly UISwitch rank = null!;
    [Authored] readonly Text spotName = null!, spotExp = null!, requireSpotExp = null!, spotLevel = null!;
    [Authored] readonly Text heroineName = null!, heroineLevel = null!, heroineExp = null!, getHeroineExp = null!;
    [Authored] readonly ItemIcon spotThumbnail = null!, charm = null!, rewardIcon = null!;
    [Authored] readonly HeroineIcon heroineIcon = null!;
    [Authored] readonly AnimationSliderEx spotGauge = null!, heroineGauge = null!;
    [Authored] readonly Scenode charmVeil = null!, tapToNext = null!;

    DateShare share = null!;
    Action? onClick, onClickCharm;
    LevelGauge spot = null!, heroine = null!;

    /// <summary>Whether gauges or celebrations are still running.</summary>
    public bool IsAnimating { get; private set; } = true;

    public bool CanExit => tapToNext.ActiveSelf;

    static int TopHeroineLevel => HeroineLevelUtility.GetMaxHeroineLevel();

    public void SetUp(DateShare outing, Action next, Action charmTapped)
    {
        share = outing;
        onClick = next;
        onClickCharm = charmTapped;
        var before = outing.DateRewardDataBefore ?? new();
        var after = outing.DateRewardDataAfter ?? new();
        var forced = DateDevopt.Instance;
        spot = new(spotGauge, eExpType.Dating, DateDataUtility.MAX_SPOT_LEVEL,
            Gain(eExpType.Dating, forced.IsForceSpotRankUp, before.SpotExp, after.SpotExp));
        heroine = new(heroineGauge, eExpType.Heroine, TopHeroineLevel,
            Gain(eExpType.Heroine, forced.IsForceHeroineLevelUp, before.HeroineExp, after.HeroineExp));

        rank.SetMode(outing.Rank switch
        {
            DateResultRank.A => SwitchMode.PatternA,
            DateResultRank.B => SwitchMode.PatternB,
            DateResultRank.C => SwitchMode.PatternC,
            DateResultRank.S => SwitchMode.PatternE,
            _ => SwitchMode.PatternD
        });
        spotName.Value = outing.DatingSpotData?.Name ?? "";
        spotThumbnail.ShowBare(ItemIconType.DatingThumbnail, outing.DatingSpotData?.Id ?? 0);
        heroineName.Value = HeroineUtility.GetPersonalName(outing.HeroineId);
        heroineIcon.SetHeroine(outing.HeroineId);
        getHeroineExp.Value = $"+ {after.HeroineExp - before.HeroineExp:N0}";
        charm.ShowBare(ItemIconType.Charm, outing.DatingData?.CharmId ?? 0);
        charmVeil.ActiveSelf = !LocalUser.Instance.IsGetCharm(spot.Level);
        foreach (var reward in outing.RewardList)
        {
            var icon = rewardIcon.Another();
            icon.SetItem(reward);
            icon.LongClick = null;
        }
        ShowSpot();
        ShowHeroine();
        Run(Play());
    }

    /// <summary>Shows or hides the sign that a tap leads on.</summary>
    public void SetButton(bool isShown) => tapToNext.ActiveSelf = isShown;

    void Click()
    {
        if (CanExit)
            onClick?.Invoke();
    }

    void ClickCharm() => onClickCharm?.Invoke();

    void ShowSpot()
    {
        spotLevel.Value = $"{spot.Level}";
        spotExp.Value = $"{spot.Exp:N0}";
        requireSpotExp.Value = spot.Level < DateDataUtility.MAX_SPOT_LEVEL
            ? $"{DateDataUtility.GetExp(spot.Level + 1):N0}"
            : " - ";
    }

    void ShowHeroine()
    {
        heroineLevel.Value = $"{heroine.Level}";
        heroineExp.Value = heroine.Level < TopHeroineLevel
            ? $"{MasterData.GetExp(heroine.Level + 1, eExpType.Heroine) - heroine.Exp:N0}" : "0";
    }

    /// <summary>
    /// Fills the gauge of the place, then that of the heroine, during which the new levels of the place are celebrated.
    /// The heroine's new levels are celebrated together at the end.
    /// </summary>
    IEnumerator<Wait> Play()
    {
        spot.Start();
        while (spot.IsRunning)
        {
            yield return Wait.Frame;
            if (Input.Primary.WentDown)
                spot.Skip();
            ShowSpot();
        }
        heroine.Start();
        while (heroine.IsRunning || spot.Reached.Count > 0)
        {
            if (spot.Reached.TryDequeue(out var level))
            {
                heroineGauge.Pause(true);
                yield return Wait.For(CelebrateSpot(level));
                heroineGauge.Pause(false);
            }
            yield return Wait.Frame;
            if (Input.Primary.WentDown)
                heroine.Skip();
            ShowHeroine();
        }
        if (heroine.Reached.Count > 0)
            yield return Closed(MainCanvas.AddHeroineLvUp(LevelUp()));
        IsAnimating = false;
    }

    IEnumerator<Wait> CelebrateSpot(int level)
    {
        DateDataUtility.Say(share.HeroineId, SoundDefine.eSoundTags.DATE_RANK_UP);
        if (LocalUser.Instance.IsGetCharm(level))
        {
            charmVeil.ActiveSelf = false;
            yield return Closed(MainCanvas.AddDateSpotComplete(new DateSpotCompleteArgument(share)));
            yield break;
        }
        yield return Closed(MainCanvas.AddDateSpotRankUp(new DateSpotRankUpArgument(share, level)));
        if (level == DateDataUtility.NEXT_OPEN_SPOT_LEVEL && DateDataUtility.NextDating(share.DatingData!) is not null)
            yield return Closed(MainCanvas.AddDateSpotOpen(new DateSpotOpenArgument(share)));
    }

    HeroineLvUpArgument LevelUp() => new()
    {
        HeroineData = [(share.MHeroine!, heroine.Level, heroine.Reached.Count)],
        RewardTypes = [.. share.HeroineLevelUpReward.Select(static reward => (eRewardTypes)reward.RewardType)],
        IDs = [.. share.HeroineLevelUpReward.Select(static reward => reward.RewardId)],
        Quantities = [.. share.HeroineLevelUpReward.Select(static reward => reward.Quantity)]
    };

    static (int From, int To) Gain(eExpType curve, bool isForced, int from, int to) =>
        isForced ? (MasterData.GetExp(1, curve), MasterData.GetExp(5, curve)) : (from, to);

    static Wait Closed(UIView? screen) => screen is null ? Wait.Frame : screen.ToYieldInstruction();

    /// <summary>Moves a gauge from the old experience to the new one, and collects the levels that it reaches.</summary>
    sealed class LevelGauge
    {
        readonly AnimationSliderEx gauge;
        readonly int from, to, last;
        bool hasStarted;

        public LevelGauge(AnimationSliderEx gauge, eExpType curve, int topLevel, (int From, int To) gain)
        {
            this.gauge = gauge;
            (from, to) = gain;
            Level = MasterData.GetLevel(from, curve);
            last = MasterData.GetLevel(to, curve);
            gauge.SetSE();
            gauge.SetUpdateValue(from, to, curve, rare: 0, DateDataUtility.RESULT_ANIMATION_SECOND, isMax: last >= topLevel)
                .Subscribe(_ => Reach(Level + 1), _ => IsRunning = false);
        }

        public Queue<int> Reached { get; } = [];

        public bool IsRunning { get; private set; }

        public int Level { get; private set; }

        /// <summary>The experience at which the gauge stands now.</summary>
        public int Exp => hasStarted ? (int)float.Lerp(from, to, IsRunning ? gauge.Progress : 1) : from;

        public void Start()
        {
            hasStarted = true;
            gauge.StartAnimation();
            // A gauge that starts full never reports its end.
            IsRunning = gauge.Progress < 1;
        }

        public void Skip()
        {
            if (!IsRunning)
                return;
            while (Level < last)
                Reach(Level + 1);
            gauge.Skip();
            IsRunning = false;
        }

        void Reach(int level)
        {
            Level = level;
            Reached.Enqueue(level);
        }
    }
}
