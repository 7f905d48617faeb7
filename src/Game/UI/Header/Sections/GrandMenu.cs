namespace Nerith.UI;

/// <summary>
/// The header's row of sections, which lead to all features. It decides whether the player can go to a section, and
/// marks the section in which the player is, or to which the game is changing.
/// </summary>
public sealed class GrandMenu : Component
{
    [Authored] readonly List<SectionButton> sections = [];

    /// <summary>The scene arguments for the next change of section.</summary>
    Arguments? changeToFunctionArgumentData;

    /// <summary>The section that the player is leaving.</summary>
    Section former;

    public Section NowSection { get; private set; }

    public bool IsChangingSection { get; private set; }

    public Interception? CallBackFuncBeforeButtonAction { get; set; }

    public void OnAwake()
    {
        foreach (var button in sections)
            button.Toggle.Changed.Subscribe(_ =>
            {
                button.Entrance.Chosen();
                Request(button.Entrance);
            }).AddTo(this);
        RestoreToggles();
        WatchNews();
    }

    public T Entrance<T>() where T : SectionEntrance =>
        sections.Select(static button => button.Entrance).OfType<T>().First();

    public SectionButton? ButtonOf(Section section) => sections.Find(button => button.Entrance.Section == section);

    public void SetSection(Section newSection, bool isCallOnValueChanged, Arguments? data)
    {
        if (isCallOnValueChanged && IsChangingSection)
            return;
        changeToFunctionArgumentData = data;
        if (!isCallOnValueChanged)
            Mark(newSection);
        else if (ButtonOf(newSection) is { } button)
            Request(button.Entrance);
    }

    public void RestoreToggles()
    {
        foreach (var button in sections)
            button.Toggle.SetQuietly(button.Entrance.Section == NowSection);
    }

    /// <summary>Enables or disables a section. The action runs when the player taps the disabled section.</summary>
    public void SetLockGrandMenu(Section section, bool isUsable, Action? action = null) =>
        ButtonOf(section)?.SetUsable(isUsable, action);

    /// <param name="mayLeave">Whether the player may go elsewhere instead.</param>
    public void EmphasisGrandMenu(Section section, Action? action, bool mayLeave = false)
    {
        if (ButtonOf(section)?.Node.Get<TutorialEmphasisToggle>()?.CreateTutorialClone() is not { } copy)
            return;
        var emphasis = copy.Get<TutorialEmphasisToggle>()!;
        Header.Instance.EmphasisToggle(copy);
        emphasis.SetHighLight(true);
        if (mayLeave)
            Header.Instance.GetPresenter.AllowLeaving(emphasis);
        emphasis.AddTutorialEmphasisToggleEvent().Take(1).Subscribe(_ =>
        {
            SetSection(section, isCallOnValueChanged: true, null);
            // First, so that the action can point at the next thing.
            Header.Instance.EmphasisToggle(null);
            action?.Invoke();
        });
    }

    /// <summary>Called when the change of section has ended.</summary>
    public void ClearChangeToFunctionArgumentData()
    {
        changeToFunctionArgumentData = null;
        IsChangingSection = false;
    }

    /// <summary>Cancels the change. The player stays in the former section.</summary>
    public void Abandon()
    {
        ClearChangeToFunctionArgumentData();
        Mark(former);
        Header.ChangeHeaderModeStatic(MainCanvas.Instance.GetTopContentView()?.HeaderMode
            ?? WindowManager.Instance.CurrentBaseHeaderMode);
        Loading.Instance.Hide(LoadingType.Tips);
    }

    void Mark(Section section)
    {
        NowSection = section;
        RestoreToggles();
    }

    void Request(SectionEntrance entrance)
    {
        RestoreToggles();
        if (IsChangingSection)
            return;
        var isThere = entrance.Section == NowSection && entrance.IsAtTop;
        if (entrance.IsRefused() || isThere && !entrance.LeadsFurther(changeToFunctionArgumentData))
            FailedToggleAction();
        else if (entrance.Section == Section.Shop)
            Header.Instance.HideCharacterRingEvent(() => ToggleSelectAction(entrance));
        else
            ToggleSelectAction(entrance);
    }

    void ToggleSelectAction(SectionEntrance entrance)
    {
        Header.Instance.IsHeaderModeFix(false);
        if (CallBackFuncBeforeButtonAction is { } intercept)
            intercept(() => Change(entrance), FailedToggleAction);
        else
            Change(entrance);
    }

    void FailedToggleAction() => SetSection(NowSection, isCallOnValueChanged: false, null);

    void Change(SectionEntrance entrance)
    {
        if (IsChangingSection)
            return;
        former = NowSection;
        IsChangingSection = true;
        Loading.Instance.Show(LoadingType.Tips);
        Header.Instance.CloseMenu();
        Mark(entrance.Section);
        if (!entrance.Enter(changeToFunctionArgumentData))
            Abandon();
    }

    /// <summary>Updates the marks on the sections every second and when the player's record changes.</summary>
    void WatchNews()
    {
        var user = LocalUser.Instance;
        var seconds = Observable.Interval(TimeSpan.FromSeconds(1), GameClock.Unscaled);
        Observable.Merge(seconds, user.TutorialFlags.AsUnitObservable(), user.Training.AsUnitObservable(),
            user.CloseAtLimitedShop.AsUnitObservable(), user.HardQuestChallengeRights.AsUnitObservable())
            .Subscribe(_ => sections.ForEach(static button => button.Entrance.ShowNews(button))).AddTo(this);
    }
}
