using Nerith.UI;

namespace Nerith.Home;

/// <summary>
/// What stands over the 3D home: the player's plate, tiles with badges, two strips of banners, and a heroine's words.
/// </summary>
public sealed partial class HomeTopView : UIView
{
    /// <summary>The most banners in the upper right strip.</summary>
    public const int BUNNER_DISPLAY_NUM = 10;

    /// <summary>Seconds for which a heroine's line stays after its voice has ended.</summary>
    const float LingerSeconds = 1;

    /// <summary>Seconds in which the message window fades in.</summary>
    const float MessageFadeSeconds = 0.15f;

    /// <summary>The characters that fit on a line of the message window.</summary>
    const int LineLength = 26;

    [Authored] readonly Scenode limitedMissionButton = null!, rankingButton = null!, pnlRankAndRanking = null!;
    [Authored] readonly TextEx rankingOrderText = null!, messageName = null!, messageText = null!;
    [Authored] readonly CanvasGroup messageObject = null!;
    [Authored] readonly HomeBannerController rightUpBanner = null!, leftUnderBanner = null!;
    [Authored] readonly EffectPrefabPlayer transitionNoise = null!;

    [Authored] readonly HideableInterface hideable = null!;

    Routine? message;

    [Authored] public ButtonEx BeginnerMissionButton { get; } = null!;

    /// <summary>Most players go on from here with the story.</summary>
    public override Control? FirstControl => Header.Instance.ButtonOf(Section.Quest);

    public bool IsUIHidden => hideable.IsUIHidden;

    public static bool IsHoldEvent(MEvent? mEvent) =>
        mEvent is not null && !MasterData.IsSeasonEvent(mEvent) && LocalUser.Instance.EventList.Contains(mEvent.Id);

    /// <summary>The number of the running season; 0 between two.</summary>
    public static int GetHoldTierSeason() => SeasonUtility.Season?.Value ?? 0;

    public override void OnAwake()
    {
        ReturnUpdate();
        Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled).Subscribe(_ => SetNurtureInfo()).AddTo(this);
        Create();
    }

    public void SetVisibleEventIcon(bool isVisible) => limitedMissionButton.ActiveSelf = isVisible;

    public void SetActiveRankingButton(bool active) => rankingButton.ActiveSelf = active;

    /// <summary>Shows the player's place in the ranking; 0 hides it.</summary>
    public void SetRankingOrder(int order)
    {
        pnlRankAndRanking.ActiveSelf = order > 0;
        rankingOrderText.Value = string.Format(Word.HOME_PVP_RANKING, order);
    }

    /// <summary>Shows a line in place of the one before, until a while after the routine has ended.</summary>
    public void ShowMessageWindow(int heroineId, string text, IEnumerator<Wait> voiceWait)
    {
        message?.Stop();
        if (IsActive)
            message = Run(ShowMessage(heroineId, text, voiceWait));
    }

    public void HideMessageWindow()
    {
        message?.Stop();
        messageObject.Node.ActiveSelf = false;
    }

    public void ShowTransitionEffect() => transitionNoise.Show();

    public void HideTransitionEffect() => transitionNoise.Hide();

    protected override void OnEnable()
    {
        if (HomeManager.IsInstance && HomeManager.Instance is { CharacterData: not null } home)
            home.HomeCharacterCamera(isInit: true);
    }

    protected override void OnDisable() => HideMessageWindow();

    /// <summary>A line too long for the window is broken after the sentence or clause that ends nearest its middle.</summary>
    static string WithLineBreak(string text)
    {
        var ends = Enumerable.Range(1, Math.Max(text.Length - 1, 0)).Where(i => text[i - 1] is '。' or '、' or '　').ToList();
        return text.Length <= LineLength || ends.Count == 0
            ? text
            : text.Insert(ends.MinBy(i => Math.Abs(2 * i - text.Length)), "\n");
    }

    /// <summary>Deals the events to the two strips, the newest first.</summary>
    void Create()
    {
        // A tap is remembered only where the list has a place for its type.
        var prefs = GamePlayerPrefs.Instance;
        prefs.SetString(GamePlayerPrefs.ePlayerPrefsType.FirstEventBadge, string.Join(',', prefs.FirstEventBadges));
        var events = QuestUtility.OpenEvents.Where(static row => IsHoldEvent(row) && row.Type != (int)eEventTypes.None)
            .OrderByDescending(static row => row.Id).ToLookup(static row => GamePlayerPrefs.IsLeftDownBunner(row.Type));
        leftUnderBanner.CreateBunner([.. events[true]]);
        rightUpBanner.CreateBunner([.. events[false].Take(BUNNER_DISPLAY_NUM)]);
    }

    IEnumerator<Wait> ShowMessage(int heroineId, string text, IEnumerator<Wait> voiceWait)
    {
        var read = Time.Now + SoundUtility.ReadingSeconds(text);
        messageName.Value = HeroineUtility.GetPersonalName(heroineId) is { Length: > 0 } name ? name : "NO_NAME";
        messageText.Value = WithLineBreak(text);
        if (!messageObject.Node.ActiveSelf)
            messageObject.Alpha = 0;
        messageObject.Node.ActiveSelf = true;
        messageObject.FadeTo(1, MessageFadeSeconds);
        yield return Wait.For(voiceWait);
        yield return Wait.Seconds(Math.Max(read - Time.Now, 0) + LingerSeconds);
        messageObject.Node.ActiveSelf = false;
    }
}
