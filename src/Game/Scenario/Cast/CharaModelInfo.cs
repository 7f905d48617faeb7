using Nerith.Figures;
using Nerith.Motion;
using Nerith.Scenario;
using static Nerith.General.FacialDefine;

namespace Nerith.ADV;

/// <summary>A character on the stage. What only figures have is none for other models, such as monsters.</summary>
public sealed class CharaModelInfo : ModelInfoBase
{
    public CharaModelInfo() => Gaze = new(this);

    public CharaMove Move { get; } = new();
    public CharaWalkMove WalkMove { get; } = new();
    public CharaNeck Neck { get; } = new();
    public CharaHead Head { get; } = new();
    public CharaSpine Spine { get; } = new();
    public CharaEyeLine EyeLine { get; } = new();
    public CharaMotionSpeed MotionSpeed { get; } = new();
    public CharaGaze Gaze { get; }

    /// <summary>−1 for everybody else.</summary>
    public int HeroineId { get; init; } = -1;

    public LiveFigure? Figure { get; set; }
    public ScenarioPcProperties? Rig => Figure?.Properties;
    public CharaFeet? Feet { get; set; }

    /// <summary>The middle of her face, at which others look.</summary>
    public Transform? Face { get; set; }

    public Animator? Animator { get; set; }
    public Animator? PartsAnimator => Rig?.AttachedAnimator;

    /// <summary>None until she is set up.</summary>
    public SimpleAnimatorController? SimpleAnimatorController { get; set; }

    public SpringBones? SpringBoneManager { get; set; }
    public Scenode? CircleShadow { get; set; }

    /// <summary>They belong to the <see cref="FacialManager"/>.</summary>
    public Dictionary<eFacialTags, AnimationClip> Faces { get; } = [];

    /// <summary>She does not blink only because her eyes are closed.</summary>
    public bool IsBlinkAutoStop { get; set; }

    /// <summary>The motion in which she rests, and one that takes its place after the next that she plays.</summary>
    public string BaseMotion { get; set; } = "";
    public string NextBaseMotion { get; set; } = "";

    /// <summary>Cancels a motion that waits for its time.</summary>
    public IDisposable? ReservedMotion { get; set; }

    /// <summary>The frame in which she came into sight; a pose that she is given then is there at once.</summary>
    public int ShownInFrame { get; set; } = -1;

    /// <summary>What she holds, by the names of its templates.</summary>
    public Dictionary<string, Scenode> Weapons { get; } = [];

    /// <summary>After a jump, so that neither hair nor feet lag behind.</summary>
    public void Settle()
    {
        SpringBoneManager?.Reset();
        Feet?.Reset();
    }
}
