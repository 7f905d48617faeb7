namespace Nerith.Scenario;

/// <summary>
/// The points of a heroine's model that scenes hang things on, turn and aim at. It finds them when she is created.
/// </summary>
public sealed class ScenarioPcProperties : Component, ILateUpdate
{
    /// <summary>The most degrees that neck and head turn.</summary>
    const float NeckLimit = 12, HeadLimit = 28;

    static readonly ShaderName snmX = "Snm_X", snmY = "Snm_Y", snmZ = "Snm_Z";

    [Authored] public Gender Gender { get; private set; }
    [Authored] public string InitMotion { get; private set; } = "普通";

    public Transform LeftHand { get; private set; } = null!;
    public Transform RightHand { get; private set; } = null!;
    public Transform LeftBit { get; private set; } = null!;
    public Transform RightBit { get; private set; } = null!;
    public Transform LookAtTarget { get; private set; } = null!;

    /// <summary>Turn neck and head to <see cref="LookAtTarget"/>; they begin without weight.</summary>
    public AimConstraint SK_Neck { get; private set; } = null!;
    public AimConstraint SK_Head { get; private set; } = null!;

    public Animator PrincipalAnimator { get; private set; } = null!;
    public Animator? AttachedAnimator { get; private set; }
    public Animator? WeaponAnimatorL { get; set; }
    public Animator? WeaponAnimatorR { get; set; }

    /// <summary>The parents of the figure's eyes, which rest at zero.</summary>
    public Transform Offset_F_L_EYE { get; private set; } = null!;
    public Transform Offset_F_R_EYE { get; private set; } = null!;

    /// <summary>The material of the figure's face, which no other copy of the model shares.</summary>
    public Material FaceMaterial { get; private set; } = null!;

    public Transform SnmTarget { get; private set; } = null!;

    /// <summary>The same points in the same order for every model, to find on one what belongs to a point of another.</summary>
    public IReadOnlyList<Transform?> TransformList =>
    [
        LeftHand, RightHand, LeftBit, RightBit, LookAtTarget, SK_Neck.Transform, SK_Head.Transform, PrincipalAnimator.Transform,
        AttachedAnimator?.Transform, WeaponAnimatorL?.Transform, WeaponAnimatorR?.Transform, Offset_F_L_EYE, Offset_F_R_EYE
    ];

    /// <summary>Shows or hides the weapons that hang in the figure's hands and at the anchors of bits.</summary>
    public void ShowWeapon(bool isShown)
    {
        foreach (var hand in (Transform[])[LeftHand, RightHand])
            foreach (var held in hand.Node.Children.Where(child => child.Below<MeshRenderer>(inactive: true) is not null))
                held.ActiveSelf = isShown;
        LeftBit.Node.ActiveSelf = isShown;
        RightBit.Node.ActiveSelf = isShown;
    }

    public void SetLookAtWeight(float weight) => SK_Neck.Weight = SK_Head.Weight = weight;

    public void LateUpdate()
    {
        var centre = SnmTarget.Position;
        FaceMaterial.Set(snmX, centre.X);
        FaceMaterial.Set(snmY, centre.Y);
        FaceMaterial.Set(snmZ, centre.Z);
    }

    protected override void OnCreate()
    {
        LeftHand = Point("SK_L_Weapon");
        RightHand = Point("SK_R_Weapon");
        LeftBit = Point("GO_L_Weapon");
        RightBit = Point("GO_R_Weapon");
        LookAtTarget = Point("LookAtTarget");
        SK_Neck = Aim("SK_Neck", NeckLimit);
        SK_Head = Aim("SK_Head", HeadLimit);
        PrincipalAnimator = AnimatorOf("PC") ?? AnimatorOf("NPC") ?? throw Lacks("Animator");
        AttachedAnimator = AnimatorOf("WEP");
        Offset_F_L_EYE = Point("Offset_F_L_EYE");
        Offset_F_R_EYE = Point("Offset_F_R_EYE");
        FaceMaterial = Point("M_Face").Node.Get<MeshRenderer>()!.OwnMaterials()[0];
        SnmTarget = Point("F_Snm_Target");
        Point("Face").Node.GetOrAdd<ClearView>();
    }

    Transform Point(string name) => Node.FindBelow(name)?.Transform ?? throw Lacks(name);

    Animator? AnimatorOf(string prefix) =>
        Node.Children.FirstOrDefault(child => child.Name.StartsWith(prefix, StringComparison.Ordinal))?.Get<Animator>();

    AimConstraint Aim(string bone, float limit)
    {
        var aim = Point(bone).Node.GetOrAdd<AimConstraint>();
        aim.Sources = [new ConstraintSource(Point($"Offset_{bone}"))];
        aim.Limit = limit;
        aim.Weight = 0;
        return aim;
    }

    InvalidDataException Lacks(string name) => new($"{Node.Name}に{name}がありません。");
}

public enum Gender { Female, Male }
