using Nerith.Api.Character;
using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>A character's level on one tab and her limit on the other.</summary>
public sealed class StrengthenCharaPresenter : StrengthenPresenter<StrengthenCharaPresenter.Argument, CharacterData>
{
    public sealed record Argument(CharacterData Data, IReadOnlyList<CharacterData> List, bool IsLimitBreak = false,
        Action<int>? Increment = null) : StrengthenArgument<CharacterData>(Data, List, Increment)
    {
        /// <summary>Opens one of all characters that the player owns.</summary>
        public Argument(int characterId, bool isLimitBreak)
            : this(new(User.GetTUserCharacterInventoryByCharaId(characterId)), OwnedUnitLists.Characters(), isLimitBreak) { }
    }

    const string GrownKey = "Tutorial_Flag_4";

    [Authored] readonly StrengthenCharaView view = null!;

    protected override GrowthTarget Target =>
        GrowthTarget.Of(MasterData.Tables, User.GetTUserCharacterInventory(Selected.InventoryID)!);

    static TutorialFlag Flags => TutorialFlag.Instance;

    static bool IsTutorial => Flags.IsNotFlag(eTutorialIds.CHARACTER_GROWTH_4);

    protected override void OnAwake(Argument data)
    {
        base.OnAwake(data);
        view.LimitBreakToggle.Changed.Subscribe(ChangeTab).AddTo(this);
        if (data.IsLimitBreak)
            view.LimitBreakToggle.IsOn = true;
        else if (IsTutorial)
            Run(ShowForcedTutorial());
    }

    protected override CharacterData Reload(int inventoryId) => new(User.GetTUserCharacterInventory(inventoryId));

    protected override void SetCurrentData() => view.Show(Selected);

    protected override void Preview(int exp)
    {
        view.LevelInfo.UpdateGrowExpInfo(exp, view.StatusInfo);
        view.Heroine.Expect(Target.After(exp).Level > Selected.Level);
    }

    void ChangeTab(bool isLimitBreak)
    {
        Reflesh();
        if (isLimitBreak && Flags.IsFlag(CustomFlag.NonForced_LimitBreak))
            TutorialDialogs(TUTORIAL_LIMITBREAK_000, static () => Flags.SaveFlag(Local_Flag.LIMIT_BREAK));
    }

    void ClickGrowButton()
    {
        var before = Selected;
        var exp = Choice.Exp;
        Flow.Start(this, Growing<ResponseGrow>(MainCanvas.AddStrengthenCharaConfirm,
            () => API.CharacterGrow(before.Character_ID, Choice.Money, ChosenRecordIds, ChosenCounts),
            static answer => PyrelleUtilities.CharacterGrow(answer.TUserCharacterInventoryList), IsTutorial) with
        {
            Animation = _ => Selected.Level > before.Level
                ? MainCanvas.AddStrengthenCharaAnim(new(before, before.Level, Selected.Level))
                : null,
            Voice = () => StrengthenUtility.PlayLevelUpVoice(before.Heroine_ID),
            Result = _ => MainCanvas.AddStrengthenCharaResult(new(before, exp)),
            Finished = () => Run(GoToNextTutorial())
        });
    }

    void ClickLimitBreakButton()
    {
        var before = Selected;
        var maxLevelAfter = before.GetMaxLevel(before.Rare + 1);
        var context = new StrengthenConfirmPresenter.Context(before, before.Max_Level, maxLevelAfter, 0, []);
        Flow.Start(this, new StrengthenFlow.Steps<ResponseIncrease>
        {
            Confirm = () => MainCanvas.AddStrengthenLimitBreakConfirm(context),
            IsConfirmed = () => context.IsGrow,
            Request = () => API.CharacterIncrease(before.Character_ID, GameDefine.GetRequireFragment(before.Rare),
                GameDefine.GENERAL_PIECE_ITEM_ID, itemQuantity: 0),
            Apply = answer =>
            {
                PyrelleUtilities.CharacterIncrease(answer.TUserCharacterInventoryList);
                Take(answer);
            },
            Animation = _ => MainCanvas.AddStrengthenLimitBreakAnim(new(Selected, before.Rare, Selected.Rare)),
            Voice = () => StrengthenUtility.PlayLimitBreakVoice(before.Heroine_ID),
            Result = _ => MainCanvas.AddStrengthenLimitBreakResult(Selected)
        });
    }

    void OpenGuide() => TutorialDialogs(TUTORIAL_TIPS_BUILDUP_CHAR_TOP);

    IEnumerator<Wait> ShowForcedTutorial()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_004_2));
        yield return Wait.For(TeachChoosing(CustomFlag.Forced_Strengthen,
            between: General.Dialog.Instance.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_004_4).AsUnitObservable()));
    }

    static IEnumerator<Wait> GoToNextTutorial()
    {
        Preferences.Game.Set(GrownKey, 1);
        Preferences.Game.Save();
        if (!IsTutorial && Flags.IsFlag(eTutorialIds.FORMATION_5))
            yield break;
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_004_5));
        yield return Wait.For(General.Dialog.Instance.AddTutorialDialogs(TUTORIAL_IPU_ORGANIZED_000));
        yield return Wait.For(General.Dialog.Instance.AddTutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_004_6));
        Header.Instance.EmphasisGrandMenu(Section.Formation, null);
    }
}

public sealed class StrengthenCharaView : StrengthenView
{
    [Authored] readonly Scenode levelPage = null!, limitBreakPage = null!;
    [Authored] readonly StrengthenFragmentInfo fragmentInfo = null!;
    [Authored] readonly CharacterPassiveInfo passiveInfo = null!;
    [Authored] readonly Button limitBreakButton = null!;
    [Authored] readonly SkeletalTransition still = null!;

    [Authored] public Toggle LimitBreakToggle { get; } = null!;

    [Authored] public StatusInfo StatusInfo { get; } = null!;

    [Authored] public LivePortrait Heroine { get; } = null!;

    public void Show(CharacterData character)
    {
        var isLimitBreak = LimitBreakToggle.IsOn;
        var showsNextStar = isLimitBreak && character.IsLimieBreak;
        levelPage.ActiveSelf = !isLimitBreak;
        limitBreakPage.ActiveSelf = isLimitBreak;
        LevelInfo.SetMaxLevel(showsNextStar);
        StatusInfo.Set(character);
        passiveInfo.SetInfo(character);
        passiveInfo.SetNextGlowStar(showsNextStar);
        fragmentInfo.SetChara(character);
        limitBreakButton.Interactable = character.IsLimieBreak;
        still.InitStill(character, HeaderMode.UI);
        Heroine.Show(character.Character_ID);
    }
}
