namespace Nerith.UI;

/// <summary>The recipes of one kind of weapon beside what the chosen one makes and takes; or the exchange of materials.</summary>
public sealed class WeaponCreateViewNew : UIView
{
    /// <summary>The tab that stands for no kind of weapon.</summary>
    public const eWeaponType MaterialTradeType = eWeaponType.None;

    [AuthoredRecord]
    public sealed class WeaponTab
    {
        [Authored] public eWeaponType WeaponType { get; set; }
        [Authored] public Toggle Toggle { get; set; } = null!;
    }

    [Authored] readonly List<WeaponTab> toggleList = [];
    [Authored] readonly WeaponRecipeNode recipePrefab = null!;
    [Authored] readonly ScrollView recipeScrollRect = null!;
    [Authored] readonly Scenode weaponCreate = null!, materialTrade = null!, recipeData = null!;
    [Authored] readonly ItemIcon weaponIcon = null!;
    [Authored] readonly Text weaponName = null!, weaponDescription = null!;
    [Authored] readonly WeaponStatusInfo statusInfo = null!;
    [Authored] readonly List<MaterialCell> materialIcons = [];
    [Authored] readonly WearerList wearers = null!;
    [Authored] readonly Button growButton = null!;

    readonly List<WeaponRecipeNode> listWeaponRecipeNode = [];

    [Authored] public Button CreateButton { get; } = null!;
    [Authored] public ExchangeListView ExchangeListView { get; } = null!;

    public IReadOnlyList<WeaponRecipeNode> RecipeNodes => listWeaponRecipeNode;

    /// <summary>Called with the weapon id of a tapped recipe.</summary>
    public Action<int>? OnClickRecipeIconAction { get; set; }

    public Observable<eWeaponType> TabChosen =>
        toggleList.Select(static tab => tab.Toggle.Changed.Where(static isOn => isOn).Select(_ => tab.WeaponType)).Merge();

    public void SetRightUI(bool isExchange)
    {
        materialTrade.ActiveSelf = isExchange;
        weaponCreate.ActiveSelf = !isExchange;
    }

    public void SetRecipeList(IEnumerable<WeaponCreateRecipe> recipes, eWeaponType type)
    {
        listWeaponRecipeNode.ForEach(static node => node.Node.DestroyNow());
        listWeaponRecipeNode.Clear();
        foreach (var recipe in recipes)
        {
            var node = recipePrefab.Another();
            node.Set(recipe, id => OnClickRecipeIconAction?.Invoke(id));
            listWeaponRecipeNode.Add(node);
        }
        recipeScrollRect.VerticalPosition = 1;
        wearers.Show(type);
    }

    public void SetRecipeData(WeaponCreateRecipe? recipe)
    {
        listWeaponRecipeNode.ForEach(node => node.Refresh(isSelected: node.ID == recipe?.WeaponID));
        growButton.Interactable = LocalUser.Instance.GetTUserWeaponInventoryAll().Count > 0;
        CreateButton.Interactable = recipe is { IsEnableCreate: true };
        recipeData.ActiveSelf = recipe is not null;
        if (recipe is not { Preview: var weapon })
            return;
        weaponIcon.ShowBare(ItemIconType.Weapon, recipe.WeaponID);
        weaponName.Value = recipe.WeaponName;
        weaponDescription.Value = weapon.Description;
        statusInfo.Set(weapon);
        statusInfo.SetPreviewMode();
        foreach (var (index, row) in statusInfo.MainEffects.Index())
            row.Node.ActiveSelf = WeaponStatusInfo.IsMainStatusExist(weapon, index);
        ShowNeeds([.. recipe.Needs]);
    }

    void ShowNeeds(List<WeaponCreateRecipe.Need> needs)
    {
        foreach (var (index, cell) in materialIcons.Index())
        {
            cell.Node.ActiveSelf = index < needs.Count;
            if (index >= needs.Count)
                continue;
            cell.Set(needs[index]);
            cell.ItemIcon.LongClick = needs[index].Type == eRewardTypes.Weeapon
                ? ItemIcon.SimpleLongClick
                : icon => ItemNavigation.OpenNavigate(this, icon.Type, icon.ItemID);
        }
    }
}

/// <summary>A recipe in the list.</summary>
public sealed class WeaponRecipeNode : Component
{
    [Authored] readonly ItemIcon weaponIcon = null!;
    [Authored] readonly Text recipeName = null!;
    [Authored] readonly Scenode notMakableObject = null!, makableObject = null!, chosenObject = null!;

    WeaponCreateRecipe recipe = null!;

    [Authored] public Button Button { get; } = null!;

    public int ID => recipe.WeaponID;

    public void Set(WeaponCreateRecipe shown, Action<int> clicked)
    {
        recipe = shown;
        Node.Name = $"recipe{ID}";
        weaponIcon.ShowAlone(ItemIconType.Weapon, ID);
        recipeName.Value = shown.WeaponName;
        Button.Clicked.Subscribe(_ => clicked(ID)).AddTo(this);
    }

    public void Refresh(bool isSelected)
    {
        chosenObject.ActiveSelf = isSelected;
        makableObject.ActiveSelf = recipe.IsEnableCreate;
        notMakableObject.ActiveSelf = !recipe.IsEnableCreate;
    }
}
