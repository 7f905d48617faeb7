using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>
/// Controls a figure's face: an expression, or one each for eyes, brows and mouth; blinking; the direction of the eyes;
/// speech. It is applied after clips, and changes smoothly.
/// </summary>
public sealed class FigureFace : Component, ILateUpdate
{
    /// <summary>
    /// Seconds in which a feature changes, seconds for which the lids stay down, and the largest turn of the eyes in
    /// degrees.
    /// </summary>
    const float ChangeSeconds = 0.12f, BlinkSeconds = 0.13f, EyeLimit = 8;

    /// <summary>
    /// The share of a turn that flat, drawn eyes make. They seem to follow when they turn only a part of the way, and
    /// hardly up or down.
    /// </summary>
    static readonly Vector3 Glancing = new(0.58f, 0.18f, 1);

    // The game's random numbers must not depend on who is in the picture.
    readonly Chance chance = new(Environment.TickCount);
    FaceShapes? shapes;
    (Transform Bone, Quaternion Ahead)[] eyes = [];
    float untilBlink = 2, shutFor;

    /// <summary>
    /// The expression of the eyes, by the name that the model gives it, such as "smile"; null is a calm face. Brows and
    /// mouth have their own.
    /// </summary>
    [Authored] public string? Eyes { get; set; }

    [Authored] public string? Brows { get; set; }

    [Authored] public string? Mouth { get; set; }

    /// <summary>Whether the cheeks are red, whatever the expression.</summary>
    [Authored, DefaultValue(false)] public bool Blushes { get; set; }

    [Authored, DefaultValue(true)] public bool Blinks { get; set; } = true;

    /// <summary>The average seconds between two blinks.</summary>
    [Authored, DefaultValue(4f)] public float BlinkSpan { get; set; } = 4;

    /// <summary>The target of the eyes; null looks ahead.</summary>
    [Authored] public Transform? LooksAt { get; set; }

    /// <summary>How far the lids are down between blinks, from 0 to 1, as those of somebody who reads.</summary>
    public float Lowered { get; set; }

    /// <summary>
    /// Whether the face shows what it is told even while a clip brings an expression of its own. Such a clip can then only
    /// close the lids.
    /// </summary>
    public bool OutranksClips { get; set; }

    /// <summary>The vowel that the mouth shows instead of its expression.</summary>
    public Vowel Says { get; set; }

    /// <summary>
    /// Whether somebody else speaks. The mouth is then closed in every expression but gasps, laughter and cries: it would seem to
    /// say the other one's words.
    /// </summary>
    public bool Listens { get; set; }

    /// <summary>How far the mouth opens for the vowel, from 0 to 1.</summary>
    public float Loudness { get; set; } = 1;

    /// <summary>Seconds since the face appeared.</summary>
    internal float Age { get; private set; }

    /// <summary>The expressions that the face knows.</summary>
    public IEnumerable<string> Expressions => shapes?.Expressions ?? [];

    /// <summary>Shows an expression, or a vowel, which only the mouth can.</summary>
    public void Express(string? expression, FacePart part = FacePart.Whole)
    {
        var isVowel = Enum.TryParse<Vowel>(expression, out var vowel);
        if (part != FacePart.Mouth && !isVowel)
        {
            Eyes = expression;
            Brows = expression;
        }
        if (part == FacePart.Eyes)
            return;
        Says = vowel;
        if (!isVowel)
            Mouth = expression;
    }

    /// <summary>Blinks once, also if <see cref="Blinks"/> is off.</summary>
    public void BlinkNow()
    {
        shutFor = BlinkSeconds;
        untilBlink = BlinkSpan * chance.Range(0.6f, 1.4f);
    }

    public void LateUpdate()
    {
        if (Blinks)
            untilBlink -= Time.Delta;
        if (Blinks && untilBlink < 0)
            BlinkNow();
        Age += Time.Delta;
        shapes?.Show(this, shutFor > 0, Time.Delta / ChangeSeconds);
        shutFor -= Time.Delta;
        foreach (var (bone, ahead) in eyes)
            bone.LocalRotation = Quaternion.Slerp(bone.LocalRotation, Glance(bone) * ahead,
                MathF.Min(Time.Delta / ChangeSeconds, 1));
    }

    protected override void OnEnable()
    {
        var skin = Node.AllBelow<MeshRenderer>(inactive: true).FirstOrDefault(FaceShapes.IsFace);
        shapes = skin is null ? null : new FaceShapes(skin);
        eyes = [.. new[] { "F_L_EYE", "F_R_EYE" }.Select(Node.FindBelow).OfType<Scenode>()
            .Select(eye => (eye.Transform, eye.Transform.LocalRotation))];
    }

    /// <summary>The eyes look ahead again: when the face comes back, it takes how they stand for that.</summary>
    protected override void OnDisable()
    {
        foreach (var (bone, ahead) in eyes)
            bone.LocalRotation = ahead;
    }

    Quaternion Glance(Transform eye)
    {
        if (LooksAt.Alive() is not { } target)
            return Quaternion.Identity;
        var direction = eye.Parent!.ToLocal(target.Position) - eye.LocalPosition;
        // Eyes do not follow what is behind the figure.
        return direction.Z < 0 ? Quaternion.Identity : Angles.Between(Vector3.UnitZ, direction * Glancing, EyeLimit);
    }
}

/// <summary>The parts of a face that can show different expressions. The brows belong to the eyes.</summary>
public enum FacePart { Whole, Eyes, Mouth }

/// <summary>The shape of a speaking mouth.</summary>
public enum Vowel { Closed, A, I, U, E, O, N }
