namespace Nerith.Engine;

public abstract partial class Emitter
{
    [Authored] public Vector3 At { get; set; }

    /// <summary>
    /// A factor of all sizes and distances, so that one set of layers serves for a small and a large burst.
    /// </summary>
    [Authored] public float Scale { get; set; } = 1;

    /// <summary>A rotation of the directions of scatter, push and swirl, and of what lies flat.</summary>
    [Authored] public Quaternion Turn { get; set; } = Quaternion.Identity;

    [Authored] public Scatter Scatter { get; set; }

    /// <summary>Whether particles are spread evenly over the ring or circle instead of by chance.</summary>
    [Authored] public bool Even { get; set; }

    /// <summary>The part of the ring or circle that is used, in degrees from the right.</summary>
    [Authored] public Spread Arc { get; set; } = new(0, 360);

    /// <summary>The distance from the emitter at which particles are born.</summary>
    [Authored] public Spread Radius { get; set; }

    /// <summary>A factor of the radius over a particle's life: "1 0" draws particles in.</summary>
    [Authored] public LifeRamp Reach { get; set; } = 1;

    /// <summary>The size of a box in which births are scattered.</summary>
    [Authored] public Vector3 Box { get; set; }

    /// <summary>The speed away from the emitter in units a second.</summary>
    [Authored] public Spread Speed { get; set; }

    /// <summary>A further speed that all particles have, reduced by their <see cref="Vary"/>.</summary>
    [Authored] public Vector3 Push { get; set; }

    /// <summary>How quickly speed is lost. A particle travels as far as its speed divided by this.</summary>
    [Authored] public float Drag { get; set; }

    /// <summary>The acceleration downwards; negative for particles that rise.</summary>
    [Authored] public float Gravity { get; set; }

    /// <summary>The rotation around the emitter's axis in degrees a second.</summary>
    [Authored] public float Swirl { get; set; }

    /// <summary>How far particles stray from their path.</summary>
    [Authored] public float Sway { get; set; }

    [Authored] public Facing Facing { get; set; }

    /// <summary>The angle in degrees, counter-clockwise.</summary>
    [Authored] public Spread Angle { get; set; }

    /// <summary>The rotation in degrees a second.</summary>
    [Authored] public Spread Spin { get; set; }

    /// <summary>The angle in degrees by which the top leans out of the face.</summary>
    [Authored] public Spread Tilt { get; set; }

    private protected Vector3 PositionOf(in Particle particle)
    {
        var age = particle.Age;
        var flown = Drag > 0 ? (1 - MathF.Exp(-Drag * age)) / Drag : age;
        var fallen = Drag > 0 ? (age - flown) / Drag : age * age / 2;
        var distance = particle.Pick(Radius, Trait.Radius) * Reach.At(particle.Share)
            + particle.Pick(Speed, Trait.Speed) * flown;
        var position = Outwards(particle) * distance + Push * (flown * Varied(particle, Trait.Push));
        if (Box != default)
        {
            var luck = new Vector3(particle.Luck(Trait.BoxX), particle.Luck(Trait.BoxY), particle.Luck(Trait.BoxZ));
            position += Box * (luck - new Vector3(0.5f));
        }
        if (Sway != 0)
        {
            // Three waves whose frequencies share no period.
            var phase = particle.Luck(Trait.Sway) * 100;
            position += Sway * Vector3.Sin(new Vector3(1.9f, 1.3f, 1.6f) * (age + phase)) * new Vector3(1, 0.5f, 1);
        }
        return At + (Vector3.Transform(position, Turn) - Vector3.UnitY * (Gravity * fallen)) * Scale;
    }

    private protected Basis BasisOf(in Particle particle, Vector3 position, in Basis eye)
    {
        var roll = particle.Pick(Angle, Trait.Angle) + particle.Pick(Spin, Trait.Spin) * particle.Age;
        var basis = Facing switch
        {
            Facing.Camera => eye,
            Facing.Motion => Pointing(Heading(particle, position), eye),
            Facing.Flat => new Basis(Vector3.UnitX, Vector3.UnitZ, Vector3.UnitY).Turned(Turn),
            Facing.Upright => Pointing(Vector3.Transform(Vector3.UnitY, Turn), eye),
            Facing.Outward => Standing(Outwards(particle)).Turned(Turn),
            _ => eye.Rolled(particle.Luck(Trait.Angle) * 360).Tilted(particle.Luck(Trait.Tilt) * 360 + roll * 1.7f)
        };
        return basis.Rolled(roll).Tilted(particle.Pick(Tilt, Trait.Tilt));
    }

    Vector3 Outwards(in Particle particle)
    {
        var bearing = Arc.At(Even ? (float)particle.Number / Count : particle.Luck(Trait.Bearing)) + Swirl * particle.Age;
        var (sin, cos) = float.SinCosPi(bearing / 180);
        if (Scatter == Scatter.Circle)
            return new(cos, sin, 0);
        var height = Scatter switch
        {
            Scatter.Ring => 0,
            Scatter.Dome => particle.Luck(Trait.Elevation),
            _ => particle.Luck(Trait.Elevation) * 2 - 1
        };
        var flat = MathF.Sqrt(1 - height * height);
        return new(cos * flat, height, sin * flat);
    }

    Vector3 Heading(in Particle particle, Vector3 position)
    {
        var moved = position - PositionOf(particle.Earlier(0.02f));
        return moved.LengthSquared() > 1e-10f ? moved : Vector3.Transform(Outwards(particle), Turn);
    }

    static Basis Pointing(Vector3 direction, in Basis eye)
    {
        var right = Vector3.Cross(eye.Out, direction);
        return right.LengthSquared() < 1e-14f ? eye : new(Vector3.Normalize(right), Vector3.Normalize(direction), eye.Out);
    }

    static Basis Standing(Vector3 outwards) => new(new(-outwards.Z, 0, outwards.X), Vector3.UnitY, outwards);
}

/// <summary>The directions from the emitter in which particles are born and fly.</summary>
public enum Scatter
{
    Sphere,
    /// <summary>The upper half of the sphere.</summary>
    Dome,
    /// <summary>Along the ground.</summary>
    Ring,
    /// <summary>In the plane that faces forwards, which is that of the interface.</summary>
    Circle
}

/// <summary>How a particle is turned.</summary>
public enum Facing
{
    Camera,
    /// <summary>Facing the camera, with the top in the direction of flight, or else away from the emitter.</summary>
    Motion,
    /// <summary>Lying on the ground.</summary>
    Flat,
    /// <summary>Upright, and turned to the camera as far as that allows.</summary>
    Upright,
    /// <summary>Upright with the back to the emitter; the tilt leans it outwards.</summary>
    Outward,
    /// <summary>Turning over and over, like a leaf.</summary>
    Tumble
}
