using Nerith.Figures;
using Nerith.Motion;
using Nerith.Scenario;
using static Nerith.General.FacialDefine;

namespace Nerith.ADV;

/// <summary>
/// The state of one character on the stage. Properties that only human figures have are null for others, such as
/// monsters.
/// </summary>
public sealed class CharaModelInfo : ModelInfoBase
{
    public CharaModelInfo()
    {
        Gaze = new(this);
        Profile = new(this);
    }

    public CharaMove Move { get; } = new();
    public CharaWalkMove WalkMove { get; } = new();
    public CharaNeck Neck { get; } = new();
    public CharaHead Head { get; } = new();
    public CharaSpine Spine { get; } = new();
    public CharaEyeLine EyeLine { get; } = new();
    public CharaMotionSpeed MotionSpeed { get; } = new();
    public CharaGaze Gaze { get; }
    public CharaProfile Profile { get; }

    /// <summary>How often she has been sent somewhere. A walk whose motions are still loading does not begin after a later order.</summary>
    public int Orders { get; set; }

    /// <summary>Her last turn on the spot: the order that it was, and the direction in degrees to which it leads.</summary>
    public (int Order, float Direction)? Turn { get; set; }

    /// <summary>Id of the heroine; -1 for other characters.</summary>
    public int HeroineId { get; init; } = -1;

    public LiveFigure? Figure { get; set; }
    public ScenarioPcProperties? Rig => Figure?.Properties;
    public CharaFeet? Feet { get; set; }

    /// <summary>The middle of the face, at which other characters look.</summary>
    public Transform? Face { get; set; }

    public Animator? Animator { get; set; }
    public Animator? PartsAnimator => Rig?.AttachedAnimator;

    /// <summary>The controller of her motions; null until it is initialized.</summary>
    public SimpleAnimatorController? SimpleAnimatorController { get; set; }

    public SpringBones? SpringBoneManager { get; set; }
    public Scenode? CircleShadow { get; set; }

    /// <summary>The clips of her expressions. The <see cref="FacialManager"/> owns and releases them.</summary>
    public Dictionary<eFacialTags, AnimationClip> Faces { get; } = [];

    /// <summary>Whether blinking was switched off by an expression with closed eyes, and not by the script.</summary>
    public bool IsBlinkAutoStop { get; set; }

    /// <summary>Name of the idle motion.</summary>
    public string BaseMotion { get; set; } = "";

    /// <summary>Name of the idle motion from the next motion on; empty if it stays the same.</summary>
    public string NextBaseMotion { get; set; } = "";

    /// <summary>Cancels a delayed motion.</summary>
    public IDisposable? ReservedMotion { get; set; }

    /// <summary>
    /// The frame in which she became visible. In that frame a new pose is applied without a cross-fade.
    /// </summary>
    public int ShownInFrame { get; set; } = -1;

    /// <summary>The pieces of her weapon, by the keys of their templates.</summary>
    public Dictionary<string, Scenode> Weapons { get; } = [];

    /// <summary>Ends every movement that something may wait for, where it is.</summary>
    public void Interrupt()
    {
        Move.Interrupt();
        WalkMove.Halt();
        Neck.Interrupt();
        Head.Interrupt();
        Spine.Interrupt();
    }

    /// <summary>Resets hair and feet after a jump to another place, so that they do not lag behind.</summary>
    public void Settle()
    {
        SpringBoneManager?.Reset();
        Feet?.Reset();
    }
}
