using Nerith.Api.Card;
using Nerith.Api.DataUserInventory;
using Nerith.Networking;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>A support card's level on one tab and its skill's on the other.</summary>
public sealed class StrengthenCardPresenter : StrengthenPresenter<StrengthenCardPresenter.Argument, CardData>
{
    public sealed record Argument(CardData Data, IReadOnlyList<CardData> List, Action<int>? Increment = null)
        : StrengthenArgument<CardData>(Data, List, Increment);

    [Authored] readonly StrengthenCardView view = null!;

    protected override GrowthTarget Target =>
        IsAbility ? GrowthTarget.OfSkill(MasterData.Tables, Record) : GrowthTarget.Of(MasterData.Tables, Record);

    bool IsAbility => view.AbilityToggle.IsOn;

    TUserCardInventory Record => User.GetTUserCardInventory(Selected.InventoryID)!;

    IEnumerable<(int Id, int Count)> Used => Choice.SelectedItems.Select(static portion => (portion.Item.Id, portion.Count));

    protected override void OnAwake(Argument data)
    {
        base.OnAwake(data);
        view.AbilityToggle.Changed.Subscribe(_ => Reflesh()).AddTo(this);
    }

    protected override CardData Reload(int inventoryId) => new(User.GetTUserCardInventory(inventoryId));

    protected override void SetCurrentData() => view.Show(Selected);

    protected override void Preview(int exp)
    {
        if (IsAbility)
            view.SkillInfo.UpdateGrowSkillInfo(exp);
        else
            view.LevelInfo.UpdateGrowExpInfo(exp, view.StatusInfo);
    }

    void ClickGrowButton()
    {
        if (IsAbility)
            LevelUpAbility(Selected, Choice.Exp);
        else
            LevelUpCard(Selected, Choice.Exp);
    }

    void LevelUpCard(CardData before, int exp) => Flow.Start(this, Growing<ResponseGrow>(MainCanvas.AddStrengthenCardConfirm,
        () => API.CardGrow(before.Card_ID, Choice.Money, ChosenRecordIds, ChosenCounts),
        answer => PyrelleUtilities.CardGrow(answer.TUserCardInventory, answer.UserData.Money, Used)) with
    {
        Animation = _ => Selected.Level > before.Level
            ? MainCanvas.AddStrengthenCardAnim(new(before, before.Level, Selected.Level))
            : null,
        Voice = () => StrengthenUtility.PlayLevelUpVoice(before.Heroine_ID),
        Result = _ => MainCanvas.AddStrengthenCardResult(new(before, exp))
    });

    void LevelUpAbility(CardData before, int exp) => Flow.Start(this, Growing<ResponseUpgradeSkill>(
        MainCanvas.AddStrengthenAbilityConfirm,
        () => API.CardUpgradeSkill(before.Card_ID, Choice.Money, Used.Select(static used => used.Id), ChosenCounts),
        answer => PyrelleUtilities.CardUpgradeSkill(answer.TUserCardInventoryList, answer.UserData.Money, Used)) with
    {
        Animation = _ => MainCanvas.AddStrengthenAbilityAnim(new(before, before.Ability_Lv, Selected.Ability_Lv)),
        Voice = () => StrengthenUtility.PlayLimitBreakVoice(before.Heroine_ID),
        Result = _ => MainCanvas.AddStrengthenAbilityResult(new(before, exp))
    });

    void ClickSupportDetailButton() => MainCanvas.AddSupportEffectDetail(Selected);

    void ClickScenarioButton()
    {
        var stories = MainCanvas.AddHeroineContents(new(HeroineProfileUtility.ContentsType.CardScenario, Selected.Card_ID,
            () => view.Alive()?.ShowScenarioButton(Selected)));
        stories?.BeforeClose += () => view.ShowScenarioButton(Selected);
    }

    void OpenGuide() => TutorialDialogs(TUTORIAL_TIPS_BUILDUP_CARD_TOP);
}

public sealed class StrengthenCardView : StrengthenView
{
    [Authored] readonly Scenode levelPage = null!, scenarioButton = null!, scenarioBadge = null!;
    [Authored] readonly SkeletalTransition still = null!;

    [Authored] public Toggle AbilityToggle { get; } = null!;

    [Authored] public StatusInfo StatusInfo { get; } = null!;

    [Authored] public SkillStrengthenInfo SkillInfo { get; } = null!;

    public void Show(CardData card)
    {
        levelPage.ActiveSelf = !AbilityToggle.IsOn;
        SkillInfo.Node.ActiveSelf = AbilityToggle.IsOn;
        StatusInfo.Set(card);
        SkillInfo.Init(card.Ability, addExp: 0);
        still.InitStill(card, HeaderMode.UI);
        ShowScenarioButton(card);
    }

    public void ShowScenarioButton(CardData card)
    {
        scenarioButton.ActiveSelf = card.MCard is { } row && HeroineProfileUtility.IsHaveCardScenario(row);
        scenarioBadge.ActiveSelf = HeroineUtility.HasNewCardScenario(card.Card_ID);
    }
}
