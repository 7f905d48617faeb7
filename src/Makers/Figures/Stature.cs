using System.Numerics;
using Nerith.Makers.Models;

namespace Nerith.Makers.Figures;

/// <summary>
/// Whose body it is. All are modelled and dressed as young women, in fractions of the body height, and take their own form at the end.
/// </summary>
abstract record Stature
{
    static readonly Vector3 neck = new(0, Body.Chin + 0.009f, -0.004f);

    public static Stature Of(Heroine heroine) => heroine switch
    {
        { Age: < 12 } => new Child(),
        { IsMan: true } => new Man(),
        _ => new Woman(),
    };

    /// <summary>How high a body stands that was modelled 1 high.</summary>
    public abstract float Height { get; }

    /// <summary>By how much the head is larger than a woman's.</summary>
    public virtual float Head => 1;

    protected abstract Vector3 Trunk(Vector3 position);

    /// <summary>How much longer everything below the hips is.</summary>
    protected abstract float LongerLegs { get; }

    /// <param name="hang">How far below the chin hair begins to keep away from the head: 0 for what is no hair.</param>
    public Vector3 Form(Vector3 position, float hang = 0)
    {
        var larger = 1 + (Head - 1) * Easing.Step(neck.Y - 0.012f - hang, neck.Y + 0.006f, position.Y);
        return Raise(Grow(Trunk(position), new(larger, position.Y > neck.Y ? larger : 1, larger)), position.Y);
    }

    /// <summary>A face grows as a whole, also where its chin hangs below the neck's end.</summary>
    public Vector3 FormFace(Vector3 position) => Raise(Grow(position, new(Head)), position.Y);

    static Vector3 Grow(Vector3 position, Vector3 larger) => larger == Vector3.One ? position : neck + (position - neck) * larger;

    Vector3 Raise(Vector3 position, float height) =>
        position with { Y = position.Y + LongerLegs * Math.Clamp((height - 0.05f) / 0.45f, 0, 1) };

    /// <summary>1 in the trunk, 0 in the arms, which are held away from it.</summary>
    static float InTrunk(Vector3 position) =>
        Easing.Step(0.012f, -0.004f, MathF.Abs(position.X) - 0.062f - MathF.Max(0, 0.754f - position.Y) * 0.55f);

    /// <summary>Leaves less of the bust: the share of what stands out in front.</summary>
    static float Flatter(Vector3 position, float left) =>
        position.Z - MathF.Max(0, position.Z - 0.041f) * (1 - left) * Easing.Step(0.64f, 0.69f, position.Y) * Easing.Step(0.79f, 0.75f, position.Y);

    sealed record Woman : Stature
    {
        public override float Height => 1 + LongerLegs;
        protected override float LongerLegs => Body.LongerLegs;
        protected override Vector3 Trunk(Vector3 position) => position;
    }

    /// <summary>A straight waist, a flat chest and narrow hips.</summary>
    sealed record Man : Stature
    {
        public override float Height => 1 + LongerLegs;
        public override float Head => 1.03f;
        protected override float LongerLegs => 0.02f;

        protected override Vector3 Trunk(Vector3 position)
        {
            var waist = Easing.Step(0.53f, 0.63f, position.Y) * Easing.Step(0.745f, 0.66f, position.Y);
            var hips = Easing.Step(0.60f, 0.52f, position.Y);
            var inside = InTrunk(position);
            return new(position.X * (1 + inside * (0.36f * waist - 0.08f * hips)), position.Y,
                float.Lerp(position.Z, Flatter(position, left: 0.2f) * (1 + 0.2f * waist), inside));
        }
    }

    /// <summary>A big head on a short, straight body.</summary>
    sealed record Child : Stature
    {
        public override float Height => 0.955f;
        public override float Head => 1.42f;
        protected override float LongerLegs => -0.1f;

        protected override Vector3 Trunk(Vector3 position)
        {
            var waist = Easing.Step(0.53f, 0.63f, position.Y) * Easing.Step(0.745f, 0.66f, position.Y);
            var inside = InTrunk(position);
            return new(position.X * (1 + 0.34f * inside * waist), position.Y,
                float.Lerp(position.Z, Flatter(position, left: 0.1f) * (1 + 0.25f * waist), inside));
        }
    }
}
