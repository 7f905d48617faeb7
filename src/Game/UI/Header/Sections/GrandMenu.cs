using Nerith.Home;
using Nerith.Tutorial;
using Nerith.UI.SHOP;
using static Nerith.General.LevelManager;
using static Nerith.General.TutorialDefine;

namespace Nerith.UI;

/// <summary>
/// The row of sections in the bar: the road to every feature. It decides whether a wish for a section is followed;
/// the marked button is always the section that the player is in or on the way to.
/// </summary>
public sealed partial class GrandMenu : Component
{
    /// <summary>The first screen of each section.</summary>
    static readonly string[] tops =
    [
        AssetPath.VIEW_HOME_TOP,
        AssetPath.VIEW_STRENGTHEN_PORTAL,
        AssetPath.VIEW_FORMATION_TOP,
        AssetPath.VIEW_QUEST_PORTAL,
        AssetPath.VIEW_HEROINE_TOP,
        AssetPath.VIEW_SHOP,
        AssetPath.VIEW_GACHA_TOP
    ];

    /// <summary>In the order of the sections.</summary>
    [Authored] readonly List<SectionButton> sections = [];

    /// <summary>The scene arguments for the next change.</summary>
    Dictionary<string, object?>? changeToFunctionArgumentData;

    public Section NowSection { get; private set; }

    public bool IsChangingSection { get; private set; }

    /// <summary>The gacha's scene says when its first screen is up.</summary>
    public bool IsGachaTop { get; set; }

    public ShopOpenCondition? ShopOpenCondition { get; set; }

    public HomeTopPresenter.AwakeData? AwakeData { get; set; }

    public Interception? CallBackFuncBeforeButtonAction { get; set; }

    static bool SealedHeroineToggle => TutorialFlag.Instance.IsNotFlag(eTutorialIds.COMMUNICATION_13);

    public void OnAwake()
    {
        foreach (var (index, button) in sections.Index())
            button.Toggle.Changed.Subscribe(_ =>
            {
                ShopListView.IsToggleTransition |= (Section)index == Section.Shop;
                Request((Section)index);
            }).AddTo(this);
        RestoreToggles();
        WatchBadges();
    }

    public void SetSection(Section newSection, bool isCallOnValueChanged, Dictionary<string, object?>? data)
    {
        if (isCallOnValueChanged && IsChangingSection)
            return;
        changeToFunctionArgumentData = data;
        if (!isCallOnValueChanged)
            Mark(newSection);
        else if (ButtonOf(newSection) is not null)
            Request(newSection);
    }

    public void RestoreToggles()
    {
        for (var i = 0; i < sections.Count; i++)
            sections[i].Toggle.SetQuietly((Section)i == NowSection);
    }

    /// <summary>Lets a section be used, or greys it out; the action then answers a tap on it.</summary>
    public void SetLockGrandMenu(Section section, bool isUsable, Action? action = null) => ButtonOf(section)?.SetUsable(isUsable, action);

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

    SectionButton? ButtonOf(Section section) => sections.ElementAtOrDefault((int)section);

    void Mark(Section section)
    {
        NowSection = section;
        RestoreToggles();
    }

    void Request(Section section)
    {
        RestoreToggles();
        if (IsChangingSection)
            return;
        var isSentByCampaign = section != Section.Home && changeToFunctionArgumentData.GetIsExistFromCampaignTransit(false);
        var leadsFurther = isSentByCampaign || section == Section.Quest && changeToFunctionArgumentData is not null;
        if (IsRefused(section) || IsAtTop(section) && !leadsFurther)
            FailedToggleAction();
        else if (section == Section.Shop)
            Header.Instance.HideCharacterRingEvent(() => ToggleSelectAction(section));
        else
            ToggleSelectAction(section);
    }

    /// <summary>Tells the player why, if the section cannot be had.</summary>
    static bool IsRefused(Section section)
    {
        if (section != Section.Heroine || !SealedHeroineToggle)
            return false;
        UIManager.CreateToast(MessageUtility.GetMessage(eTutorialIds.COMMUNICATION_13));
        return true;
    }

    bool IsAtTop(Section section)
    {
        var (count, front) = (MainCanvas.Instance.ContentViewCount, MainCanvas.Instance.GetTopContentView());
        var isFirst = front?.TemplateName == tops[(int)section];
        return section == NowSection && section switch
        {
            Section.Home => isFirst || count == 0 && IsIn(SceneType.Main),
            Section.Gacha => IsGachaTop,
            _ => isFirst && count == 1
        };
    }

    void ToggleSelectAction(Section section)
    {
        Header.Instance.IsHeaderModeFix(false);
        if (CallBackFuncBeforeButtonAction is { } intercept)
            intercept(() => Change(section), FailedToggleAction);
        else
            Change(section);
    }

    void FailedToggleAction() => SetSection(NowSection, isCallOnValueChanged: false, null);
}
