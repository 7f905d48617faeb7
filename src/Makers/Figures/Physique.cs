using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// Whose body it is. All are modelled and dressed as young women, in fractions of the body height, and take their own form at the end.
/// </summary>
abstract record Physique
{
    static readonly Vector3 neck = new(0, Body.Chin + 0.009f, -0.004f);

    /// <summary>Between these heights lie the eyes, which keep their form when a face grows longer.</summary>
    static readonly float belowEyes = FigureRig.HeadPosition(new(0, 0.30f, 0)).Y;
    static readonly float aboveEyes = FigureRig.HeadPosition(new(0, 0.44f, 0)).Y;

    public static Physique Of(Heroine heroine) => heroine switch
    {
        { Age: < 12 } => new Child(),
        { IsMan: true } => new Man(heroine.Grown, heroine.Old),
        _ => new Woman(heroine.Grown, heroine.Old),
    };

    /// <summary>How high a body stands that was modelled 1 high.</summary>
    public abstract float Height { get; }

    /// <summary>By how much the head is larger than a young woman's.</summary>
    protected virtual float Head => 1;

    /// <summary>How much narrower than that it is.</summary>
    protected virtual float Slim => 1;

    /// <summary>By what share the face is longer below the eyes, and the skull lower above them.</summary>
    protected virtual float LongerJaw => 0;
    protected virtual float LowerSkull => 0;

    /// <summary>How much longer the neck is, which a long jaw would hide.</summary>
    protected float LongerNeck => 0.85f * Head * LongerJaw * (belowEyes - Body.Chin);

    protected abstract Vector3 Trunk(Vector3 position);

    /// <summary>Fills out what lies around the joints. They stay where they are, since hands reach from there.</summary>
    public virtual Vector3 Fill(Vector3 position) => position;

    /// <summary>How much longer everything below the hips is.</summary>
    protected abstract float LongerLegs { get; }

    /// <param name="hang">How far below the chin hair begins to keep away from the head: 0 for what is no hair.</param>
    public Vector3 Form(Vector3 position, float hang = 0)
    {
        var y = position.Y;
        // Around a smaller head, hair still lies on the shoulders.
        var reach = Head < 1 ? 0.1f * hang : hang;
        var share = Easing.Step(neck.Y - 0.012f - reach, neck.Y + 0.006f, y);
        var size = new Vector3(1 + (Head * Slim - 1) * share, y > neck.Y ? Head : 1, 1 + (Head - 1) * share);
        // Hair and beards hang down with the jaw as far as the shoulders, the neck does not.
        var withJaw = hang > 0 ? Easing.Step(neck.Y - 0.08f, neck.Y - 0.02f, y) : Easing.Step(neck.Y, belowEyes, y);
        return Raise(Grow(Lengthen(Trunk(position), withJaw), size), y);
    }

    /// <summary>A face grows as a whole, also where its chin hangs below the neck's end.</summary>
    public Vector3 FormFace(Vector3 position) => Raise(Grow(Lengthen(position, withJaw: 1), new(Head * Slim, Head, Head)), neck.Y);

    /// <summary>Moves a place of a young head to where it lies in a grown-up's, whose eyes are higher.</summary>
    /// <param name="withJaw">How much of the jaw's way it goes.</param>
    Vector3 Lengthen(Vector3 position, float withJaw) => position with
    {
        Y = position.Y - LowerSkull * MathF.Max(0, position.Y - aboveEyes)
            - LongerJaw * withJaw * Math.Clamp(belowEyes - position.Y, 0, belowEyes - Body.Chin)
    };

    static Vector3 Grow(Vector3 position, Vector3 larger) => larger == Vector3.One ? position : neck + (position - neck) * larger;

    Vector3 Raise(Vector3 position, float height) => position with
    {
        Y = position.Y + LongerLegs * Math.Clamp((height - 0.05f) / 0.45f, 0, 1) + LongerNeck * Easing.Step(0.79f, 0.835f, height)
    };

    /// <summary>The height of the top of the head.</summary>
    float Top => neck.Y + (1 - neck.Y - LowerSkull * (1 - aboveEyes)) * Head + LongerNeck + LongerLegs;

    /// <summary>1 in the trunk, 0 in the arms, which are held away from it.</summary>
    static float InTrunk(Vector3 position) =>
        Easing.Step(0.012f, -0.004f, MathF.Abs(position.X) - 0.062f - MathF.Max(0, 0.754f - position.Y) * 0.55f);

    /// <summary>1 at the waist, 0 at hips and chest.</summary>
    static float Waist(float height) => Easing.Step(0.53f, 0.63f, height) * Easing.Step(0.745f, 0.66f, height);

    /// <summary>Leaves less of the bust: the share of what stands out in front.</summary>
    static float Flatter(Vector3 position, float left) =>
        position.Z - MathF.Max(0, position.Z - 0.041f) * (1 - left) * Easing.Step(0.64f, 0.69f, position.Y) * Easing.Step(0.79f, 0.75f, position.Y);

    /// <param name="Grown">From 0 for a young one to 1, whose head is smaller, her face longer and her waist broader.</param>
    /// <param name="Old">From 0 in the middle of life to 1 for an old one, whose face is lean and long.</param>
    sealed record Woman(float Grown, float Old) : Physique
    {
        public override float Height => Top;
        protected override float Head => 1 - 0.09f * Grown;
        protected override float Slim => 1 - 0.03f * Grown - 0.02f * Old;
        protected override float LongerJaw => 0.26f * Grown + 0.08f * Old;
        protected override float LowerSkull => 0.16f * Grown;
        protected override float LongerLegs => Body.LongerLegs - 0.012f * Grown - 0.016f * Old;

        protected override Vector3 Trunk(Vector3 position) =>
            position with { X = position.X * (1 + (0.14f * Grown + 0.12f * Old) * InTrunk(position) * Waist(position.Y)) };
    }

    /// <summary>A straight waist, a flat chest and narrow hips.</summary>
    sealed record Man(float Grown, float Old) : Physique
    {
        public override float Height => Top;
        protected override float Head => 0.95f - 0.06f * Grown;
        protected override float Slim => 1 - 0.03f * Grown - 0.03f * Old;
        protected override float LongerJaw => 0.18f + 0.20f * Grown + 0.10f * Old;
        protected override float LowerSkull => 0.10f + 0.09f * Grown;
        protected override float LongerLegs => 0.012f;

        /// <summary>Broad shoulders.</summary>
        public override Vector3 Fill(Vector3 position)
        {
            const float Reach = 0.045f;
            var aside = MathF.Abs(position.X);
            var distance = Vector3.DistanceSquared(position with { X = aside }, Body.Shoulder) / (Reach * Reach);
            var share = MathF.Exp(-distance / 2) * Easing.Step(0.01f, 0.05f, aside);
            return position + new Vector3(MathF.CopySign(0.012f, position.X), 0.003f, 0) * share;
        }

        protected override Vector3 Trunk(Vector3 position)
        {
            var waist = Waist(position.Y);
            var hips = Easing.Step(0.60f, 0.52f, position.Y);
            var inside = InTrunk(position);
            return new(position.X * (1 + inside * (0.24f * waist - 0.08f * hips)), position.Y,
                float.Lerp(position.Z, Flatter(position, left: 0.2f) * (1 + 0.2f * waist), inside));
        }
    }

    /// <summary>A big head on a short, straight body.</summary>
    sealed record Child : Physique
    {
        public override float Height => 0.955f;
        protected override float Head => 1.42f;
        protected override float LongerLegs => -0.1f;

        protected override Vector3 Trunk(Vector3 position)
        {
            var waist = Waist(position.Y);
            var inside = InTrunk(position);
            return new(position.X * (1 + 0.34f * inside * waist), position.Y,
                float.Lerp(position.Z, Flatter(position, left: 0.1f) * (1 + 0.25f * waist), inside));
        }
    }
}
