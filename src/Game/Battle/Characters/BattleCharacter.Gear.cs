/*
 * Equips a body in two independent ways. LoadWeapon is a routine that the caller runs after
 * Initialize has set the status, and it loads the left weapon, if any, before the right one.
 * LoadWings is called by Initialize and finishes whenever its template arrives.
 */
namespace Nerith.Battle;

// The weapons and wings of a body. Their templates are released when the battle ends.
public sealed partial class BattleCharacter
{
    internal const string WingedCostume = "PC_15_C_Alt";
    internal const string WingEffect = "PC_WEPSC_Wing";
    const string Wings = "PC/PC_WEPSC/" + WingEffect;

    /// <summary>
    /// Selects the unit's first skill and loads its weapons. The callback is always called, also if a weapon has no model.
    /// </summary>
    public IEnumerator<Wait> LoadWeapon(BattleContext context, Action? callback = null)
    {
        // The finally block also covers a unit without a weapon, whose inner routine ends at once.
        try
        {
            SelectedSkill = Status?.Skills.FirstOrDefault();
            yield return Wait.For(LoadWeaponFromAssetBundle(context, Status?.Data.Weapon));
        }
        finally
        {
            callback?.Invoke();
        }
    }

    IEnumerator<Wait> LoadWeaponFromAssetBundle(BattleContext context, IWeaponData? weapon)
    {
        if (weapon is null)
            yield break;
        // Only these two types have a model for the left hand too.
        if ((eWeaponType)weapon.WeaponType is eWeaponType.Knuckle or eWeaponType.Bit)
            yield return Load(context.Path.ToWeaponLPrefab(weapon.PrefabName), Common.SetWeaponL);
        yield return Load(context.Path.ToWeaponRPrefab(weapon.PrefabName), Common.SetWeaponR);

        Wait Load(AssetPath path, Action<Weapon?> install) => context.Load<Scenode>(path, template =>
        {
            // The body may have been destroyed during the load. The weapon is placed beside the
            // body, under the same parent.
            if (IsAlive)
                install(template.Instantiate(Node.Parent).Get<Weapon>());
        });
    }

    void LoadWings(BattleContext context)
    {
        // In PvP the opposing side wears wings as well.
        var belongsToPlayer = Status.Team == Team.Friend || context.BattleType is BattleType.PvP or BattleType.PvPMock;
        if (!belongsToPlayer || !Status.Data.PrefabName.Contains(WingedCostume)
            || Node.FindBelow("F_Attach_Effect_WING") is not { } back)
            return;
        context.Loading<Scenode>(context.Path.ToInstancePrefab(Wings)).Subscribe(template =>
        {
            var wings = template.Instantiate(back);
            wings.Get<ParticleEffect>()?.Play();
            // Joining this list lets SetVisibility and SetRendererEnabled hide the wings with the
            // body.
            specialEffects.Add(wings);
        }).AddTo(this);
    }
}
