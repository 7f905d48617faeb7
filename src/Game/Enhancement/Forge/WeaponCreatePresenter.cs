using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>The forge: the player picks a recipe and the weapon that goes into it, confirms, and sees it made.</summary>
public sealed class WeaponCreatePresenter : UIPresenter
{
    [Authored] readonly WeaponCreateViewNew view = null!;

    /// <summary>The running request for the exchanges. Opening another tab cancels it.</summary>
    readonly SerialDisposable fetching = new();

    WeaponCreateModel model = null!;
    Routine? creation;

    public bool IsCreating => creation is { IsDone: false };

    static General.Dialog Dialogs => General.Dialog.Instance;

    protected override void OnAwake()
    {
        model = new();
        fetching.AddTo(this);
        view.OnClickRecipeIconAction = model.ChangeTarget;
        model.CategoryIndex.Subscribe(type => view.SetRecipeList(model.Recipes, type)).AddTo(this);
        model.TargetWeaponRecipe.Subscribe(view.SetRecipeData).AddTo(this);
        view.TabChosen.Subscribe(ToggleAction).AddTo(this);
        view.AfterOpen += static () => Loading.Instance.Hide();
        SetTutorial();
    }

    protected override void Dispose() => model?.Dispose();

    void ToggleAction(eWeaponType type)
    {
        if (type == WeaponCreateViewNew.MaterialTradeType)
        {
            ChangeExchange();
            return;
        }
        fetching.Disposable = null;
        model.CategoryChange(type);
        // The exchange may have changed what the player has.
        view.SetRecipeData(model.TargetWeaponRecipe.CurrentValue);
        view.SetRightUI(isExchange: false);
    }

    void ChangeExchange() => fetching.Disposable = API.ExchangeGet().Subscribe(call =>
    {
        view.SetRightUI(isExchange: true);
        view.ExchangeListView.UpdateElements(call.Response.ExchangeList);
    });

    void ClickCreate()
    {
        if (LocalUser.Instance.GetTUserWeaponInventoryAll().Count >= GameDefine.MAX_WEAPON_POSSESSION_NUM)
            UIManager.CreateToast(Word.WEAPON_POSSESSION_MAX);
        else if (!IsCreating && model.TargetWeaponRecipe.CurrentValue is { IsEnableCreate: true } recipe)
            creation = Run(Create(recipe));
    }

    void ClickGrow()
    {
        Loading.Instance.Show(LoadingType.Tips);
        view.BeforeDestroy += static () => MainCanvas.AddStrengthenUnitListView(
            new StrengthenListPresenter.Context(StrengthenListPresenter.ListMode.Grow, ListManager.DisplayType.Weapon));
        view.Close();
    }

    void ShowGuide() => TutorialDialogs(TUTORIAL_TIPS_WEAPON_TOP);

    IEnumerator<Wait> Create(WeaponCreateRecipe recipe)
    {
        var choice = new WeaponCreateMaterialSelectPresenter.Context(recipe.ConsumeWeaponID);
        if (recipe.ConsumeWeaponID != 0)
        {
            yield return MainCanvas.AddWeaponMaterialSelectView(choice).ToYieldInstruction();
            if (choice.ChosenId == 0)
                yield break;
        }
        var isMade = false;
        yield return Wait.For(Dialogs.AddWeaponCreateYesNoDialog(recipe.Preview).Where(static isYes => isYes)
            .SelectMany(static _ => TutorialFlag.Instance.IsFlag(CustomFlag.NonForced_WeaponCreate)
                ? LocalUser.Instance.SetTutorialFlag((int)eTutorialIds.WEAPON_GROW_PREPARATION_25)
                : Observable.ReturnUnit())
            .SelectMany(_ => model.CallAPICreateWeapon(choice.ChosenId)).Do(_ => isMade = true));
        if (!isMade || model.CreatedWeapon is not { } weapon)
            yield break;
        yield return MainCanvas.AddWeaponCreateCompleteView(weapon).ToYieldInstruction();
        yield return Wait.For(Dialogs.AddWeaponCreateConfirmDialog(weapon));
        SetTutorial();
    }

    void SetTutorial()
    {
        // The tutorial waits until the first recipe can be made.
        if (ButtonTutorial.IsDue(CustomFlag.NonForced_WeaponCreate) && model.Recipes.FirstOrDefault() is { IsEnableCreate: true })
            Run(TeachCreation());
        else if (ButtonTutorial.IsDue(CustomFlag.NonForced_WeaponStrengthen))
            TutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_015_2, static () => Header.Instance.EmphasisBackButton());
    }

    IEnumerator<Wait> TeachCreation()
    {
        yield return Wait.For(Pointing.GuardOpening(view));
        yield return Wait.For(Dialogs.AddTutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_015_1));
        yield return Wait.For(ButtonTutorial.PointAt(view.RecipeNodes[0].Button, CustomFlag.NonForced_WeaponCreate));
        yield return Wait.For(ButtonTutorial.PointAt(view.CreateButton, CustomFlag.NonForced_WeaponCreate));
    }
}
