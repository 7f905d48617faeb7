namespace Nerith.Battle;

/// <summary>The root of a weapon's model. It hangs beside its bearer and follows her through its constraint.</summary>
public sealed class Weapon : Component, IPrefabInstance
{
    [Authored] public WeaponConstraintType ConstraintType { get; set; }

    [Authored] public eWeaponType Type { get; set; }

    public ParentConstraint? Constraint => Node.Get<ParentConstraint>();

    /// <summary>Of a weapon that has motions of its own.</summary>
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

/// <summary>Which place of its bearer a weapon follows.</summary>
public enum WeaponConstraintType { None, RightHand, LeftHand, All }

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
