using Nerith.Api.Weapon;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>The recipes, the kind and the recipe on show, and the call that makes a weapon.</summary>
public sealed class WeaponCreateModel : UIModel
{
    readonly ReactiveProperty<eWeaponType> categoryIndex = new();
    readonly ReactiveProperty<WeaponCreateRecipe?> targetWeaponRecipe = new();

    public WeaponCreateModel() => CategoryChange(eWeaponType.Sword);

    /// <summary>The recipes of all kinds of weapons, the commonest first.</summary>
    public IReadOnlyList<WeaponCreateRecipe> ListRecipe { get; } =
    [
        .. from row in MasterData.GetMWeaponAll() where row.HasRecipe() orderby row.Rare select new WeaponCreateRecipe(row)
    ];

    public ReadOnlyReactiveProperty<eWeaponType> CategoryIndex => categoryIndex;

    /// <summary>The shown recipe. It is emitted again after a creation, which changes what the player has.</summary>
    public ReadOnlyReactiveProperty<WeaponCreateRecipe?> TargetWeaponRecipe => targetWeaponRecipe;

    /// <summary>The weapon that was made last; null if the answer did not contain it.</summary>
    public WeaponData? CreatedWeapon { get; private set; }

    public IEnumerable<WeaponCreateRecipe> Recipes => ListRecipe.Where(recipe => recipe.WeaponCategory == categoryIndex.Value);

    public void CategoryChange(eWeaponType type)
    {
        categoryIndex.Value = type;
        targetWeaponRecipe.Value = Recipes.FirstOrDefault();
    }

    public void ChangeTarget(int weaponId) =>
        targetWeaponRecipe.Value = Recipes.LastOrDefault(recipe => recipe.WeaponID == weaponId) ?? targetWeaponRecipe.Value;

    /// <summary>Makes the weapon of the shown recipe, and emits once the player has it.</summary>
    /// <param name="consumedId">The owned weapon that goes into it; 0 for none.</param>
    public Observable<Unit> CallAPICreateWeapon(int consumedId)
    {
        var recipe = targetWeaponRecipe.Value!;
        var materials = recipe.ConsumeItemInfoList;
        return API.WeaponCreate(recipe.WeaponID, consumedId, materials.Select(static material => material.consumeItemID),
            materials.Select(static material => material.consumeItemQuantity))
            .Answered(answer => Apply(answer, recipe, consumedId));
    }

    public override void Dispose() => Disposable.Dispose(categoryIndex, targetWeaponRecipe);

    void Apply(ResponseCreate answer, WeaponCreateRecipe recipe, int consumedId)
    {
        PyrelleUtilities.WeaponCreate(consumedId, answer);
        LocalUser.Instance.Merge(answer);
        if (consumedId > 0)
            LocalUser.Instance.DeleteTUserWeapon(consumedId);
        CreatedWeapon = answer.TUserWeaponInventoryList.Where(record => record.WeaponId == recipe.WeaponID)
            .Select(static record => new WeaponData(record)).MaxBy(static weapon => weapon.GetTime);
        Achievement.Instance.AddMission(answer.MissionList);
        targetWeaponRecipe.ForceNotify();
    }
}
