namespace Nerith.Battle;

/// <summary>
/// The root of a weapon's model. Its node is a sibling of the bearer's, and a constraint attaches it to the bearer.
/// </summary>
public sealed class Weapon : Component, IPrefabInstance
{
    [Authored] public WeaponConstraintType ConstraintType { get; set; }

    [Authored] public eWeaponType Type { get; set; }

    public ParentConstraint? Constraint => Node.Get<ParentConstraint>();

    /// <summary>The animator of a weapon that has its own motions, or null.</summary>
    public Animator? Animator => Node.Below<Animator>(inactive: true);

    public IEnumerable<MeshRenderer> Renderers => Node.AllBelow<MeshRenderer>(inactive: true);

    public void SetRendererEnabled(bool isEnabled)
    {
        foreach (var renderer in Renderers)
            renderer.Enabled = isEnabled;
    }

    public void SetTargetEnabled(bool isEnabled)
    {
        foreach (var renderer in Renderers)
            renderer.Values.Set(CharacterAnimator.Grayscale, isEnabled ? 0 : 1);
    }
}

/// <summary>The part of the bearer to which a weapon is attached.</summary>
public enum WeaponConstraintType { None, RightHand, LeftHand, All }

/// <summary>Finds the point of a body to which a weapon belongs.</summary>
public static class WeaponConstraintExtensions
{
    public static Transform? GetParent(this ICharacterLocator locator, WeaponConstraintType type) => type switch
    {
        WeaponConstraintType.RightHand => locator.TRightHand,
        WeaponConstraintType.LeftHand => locator.TLeftHand,
        WeaponConstraintType.All => locator.TALL,
        _ => null
    };
}
