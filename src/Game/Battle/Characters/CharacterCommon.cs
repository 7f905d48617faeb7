namespace Nerith.Battle;

/// <summary>The named points of a fighter's body, with its animator and weapons.</summary>
public sealed class CharacterCommon : Component, ICharacterLocator
{
    static readonly string[] bitNames =
        ["WEP_BIT_L1", "WEP_BIT_L2", "WEP_BIT_L3", "WEP_BIT_L4", "WEP_BIT_R1", "WEP_BIT_R2", "WEP_BIT_R3", "WEP_BIT_R4"];

    readonly Subject<IBattleCharacter> touched = new();
    readonly Subject<int> recoveredSP = new();

    public Transform TRoot => Transform;
    public Transform? THead { get; private set; }
    public Transform? TLeftHand { get; private set; }
    public Transform? TRightHand { get; private set; }
    public Transform? TParts { get; private set; }
    public Transform? TALL { get; private set; }
    public Transform? TSkeleton { get; private set; }
    public Transform? TGaugePlate { get; set; }
    public Transform? TGaugeLocator { get; private set; }
    public Transform? TCursorLocator { get; private set; }
    public IReadOnlyList<Transform> Bits { get; private set; } = [];
    public ICharacterAnimator CharacterAnimator { get; private set; } = null!;
    public Weapon? WeaponL { get; private set; }
    public Weapon? WeaponR { get; private set; }
    public int Index { get; set; }
    public IBattleCharacter Character { get; set; } = null!;

    public Observable<IBattleCharacter> OnObservable => touched;

    /// <summary>Emits the SP that the unit gains. The unit's card shows them.</summary>
    public Observable<int> RecoverSPObservable => recoveredSP;

    IEnumerable<Weapon> Weapons => new[] { WeaponR.Alive(), WeaponL.Alive() }.OfType<Weapon>();

    /// <summary>Looks up the named points of the model.</summary>
    public void Reset()
    {
        THead = Find("SK_Head");
        TLeftHand = Find("SK_L_Weapon");
        TRightHand = Find("SK_R_Weapon");
        TALL = Find("SK_ALL");
        TSkeleton = Find("SK_Skeleton");
        TGaugeLocator = Find("GaugeLocator");
        TCursorLocator = Find("CursorLocator");
        TParts = Node.Tree().FirstOrDefault(static node => node.Name.Contains("WEP"))?.Transform;
        Bits = [.. bitNames.Select(Find).OfType<Transform>()];
        CharacterAnimator = Node.Below<CharacterAnimator>(inactive: true)!;

        Transform? Find(string name) => Node.FindBelow(name)?.Transform;
    }

    public void On() => touched.OnNext(Character);

    public void RecoverSP(int amount) => recoveredSP.OnNext(amount);

    public void SetRendererEnabled(bool isEnabled)
    {
        CharacterAnimator.SetRendererEnabled(isEnabled);
        foreach (var weapon in Weapons)
            weapon.SetRendererEnabled(isEnabled);
    }

    public void SetTargetEnabled(bool isEnabled)
    {
        CharacterAnimator.SetTargetEnabled(isEnabled);
        foreach (var weapon in Weapons)
            weapon.SetTargetEnabled(isEnabled);
    }

    public void SetWeaponL(Weapon? weapon) => WeaponL = Install(WeaponL, weapon, CharacterAnimator.SetWeaponLAnimator);

    public void SetWeaponR(Weapon? weapon) => WeaponR = Install(WeaponR, weapon, CharacterAnimator.SetWeaponRAnimator);

    /// <summary>Detaches the weapons from the body, so that a skill can move them.</summary>
    public void ReleaseWeaponSource()
    {
        foreach (var weapon in Weapons)
            if (weapon.Constraint is { Sources.Count: > 0 } constraint)
                constraint.Sources.RemoveAt(0);
    }

    /// <summary>Attaches the weapons to the body again.</summary>
    public void ResetWeaponSource()
    {
        foreach (var weapon in Weapons)
            Hold(weapon);
    }

    Weapon? Install(Weapon? old, Weapon? weapon, Action<Animator> animate)
    {
        old?.Node.Destroy();
        if (weapon is null)
            return null;
        weapon.Node.SetParent(Node.Parent);
        Hold(weapon);
        if (weapon.Animator is { Controller: not null } animator)
            animate(animator);
        return weapon;
    }

    void Hold(Weapon weapon)
    {
        weapon.Transform.LocalPose = Pose.Identity;
        weapon.Constraint.SetSource(this.GetParent(weapon.ConstraintType));
    }

    protected override void OnDestroy()
    {
        foreach (var weapon in Weapons)
            weapon.Node.Destroy();
        touched.Dispose();
        recoveredSP.Dispose();
    }
}

/// <summary>The named points of a body. A point that its model does not have is null.</summary>
public interface ICharacterLocator
{
    Transform TRoot { get; }
    Transform? THead { get; }
    Transform? TLeftHand { get; }
    Transform? TRightHand { get; }

    /// <summary>The first node of the model that has "WEP" in its name.</summary>
    Transform? TParts { get; }

    Transform? TALL { get; }
    Transform? TSkeleton { get; }

    /// <summary>The plate of the interface that follows the body.</summary>
    Transform? TGaugePlate { get; set; }

    Transform? TGaugeLocator { get; }
    Transform? TCursorLocator { get; }
    ICharacterAnimator CharacterAnimator { get; }
    Weapon? WeaponL { get; }
    Weapon? WeaponR { get; }

    /// <summary>The index of the unit's slot within its side.</summary>
    int Index { get; }

    /// <summary>Emits the character when its body is touched.</summary>
    Observable<IBattleCharacter> OnObservable { get; }

    IBattleCharacter Character { get; }
}
