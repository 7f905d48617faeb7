using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// What a figure's face shows: an expression, or one each for eyes, brows and mouth; blinking; a glance; speech. It comes
/// after clips and goes softly from one thing to the next.
/// </summary>
public sealed class FigureFace : Component, ILateUpdate
{
    /// <summary>Seconds that a feature takes to change, and that the lids stay down; degrees that eyes turn at most.</summary>
    const float ChangeSeconds = 0.12f, BlinkSeconds = 0.13f, EyeLimit = 8;

    /// <summary>Drawn eyes are flat: they seem to follow when they turn only a part of the way, and hardly up or down.</summary>
    static readonly Vector3 Glancing = new(0.58f, 0.18f, 1);

    // The game's own random numbers must not depend on who is in the picture.
    readonly Chance chance = new(Environment.TickCount);
    FaceShapes? shapes;
    (Transform Bone, Quaternion Ahead)[] eyes = [];
    float untilBlink = 2, shutFor;

    /// <summary>Expressions by the names that the model gives them, such as "smile"; none is a calm face.</summary>
    [Authored] public string? Eyes { get; set; }

    [Authored] public string? Brows { get; set; }

    [Authored] public string? Mouth { get; set; }

    /// <summary>Red cheeks, whatever else the face shows.</summary>
    [Authored, DefaultValue(false)] public bool Blushes { get; set; }

    [Authored, DefaultValue(true)] public bool Blinks { get; set; } = true;

    /// <summary>Seconds from one blink to the next, more or less.</summary>
    [Authored, DefaultValue(4f)] public float BlinkSpan { get; set; } = 4;

    /// <summary>What the eyes look at; without it they look ahead.</summary>
    [Authored] public Transform? LooksAt { get; set; }

    /// <summary>What the mouth says, instead of its expression.</summary>
    public Vowel Says { get; set; }

    /// <summary>How far the mouth opens for it, from 0 to 1.</summary>
    public float Loudness { get; set; } = 1;

    /// <summary>The expressions that the face knows.</summary>
    public IEnumerable<string> Expressions => shapes?.Expressions ?? [];

    /// <summary>Shows an expression; or a vowel, which only the mouth can.</summary>
    public void Express(string? expression, FacePart part = FacePart.Whole)
    {
        var isVowel = Enum.TryParse<Vowel>(expression, out var vowel);
        if (part != FacePart.Mouth && !isVowel)
            Eyes = Brows = expression;
        if (part == FacePart.Eyes)
            return;
        Says = vowel;
        if (!isVowel)
            Mouth = expression;
    }

    /// <summary>Blinks once, whether or not she does so by herself.</summary>
    public void BlinkNow()
    {
        shutFor = BlinkSeconds;
        untilBlink = BlinkSpan * chance.Range(0.6f, 1.4f);
    }

    public void LateUpdate()
    {
        if (Blinks && (untilBlink -= Time.Delta) < 0)
            BlinkNow();
        shapes?.Show(this, shutFor > 0, Time.Delta / ChangeSeconds);
        shutFor -= Time.Delta;
        foreach (var (bone, ahead) in eyes)
            bone.LocalRotation = Quaternion.Slerp(bone.LocalRotation, Glance(bone) * ahead, MathF.Min(Time.Delta / ChangeSeconds, 1));
    }

    protected override void OnEnable()
    {
        var skin = Node.AllBelow<MeshRenderer>(inactive: true).FirstOrDefault(FaceShapes.Suits);
        shapes = skin is null ? null : new FaceShapes(skin);
        eyes = [.. new[] { "F_L_EYE", "F_R_EYE" }.Select(Node.FindBelow).OfType<Scenode>()
            .Select(eye => (eye.Transform, eye.Transform.LocalRotation))];
    }

    Quaternion Glance(Transform eye)
    {
        if (LooksAt.Alive() is not { } target)
            return Quaternion.Identity;
        var way = eye.Parent!.ToLocal(target.Position) - eye.LocalPosition;
        // Nobody turns their eyes after what is behind them.
        return way.Z < 0 ? Quaternion.Identity : Angles.Between(Vector3.UnitZ, way * Glancing, EyeLimit);
    }
}

/// <summary>Brows go with the eyes.</summary>
public enum FacePart { Whole, Eyes, Mouth }

/// <summary>The shape of a speaking mouth.</summary>
public enum Vowel { Closed, A, I, U, E, O, N }
