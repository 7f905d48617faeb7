namespace Nerith.Engine;

/// <summary>The view that a camera has past the yielding particles of an effect.</summary>
/// <param name="World">Takes a place of the effect into the world.</param>
readonly record struct EffectSight(Matrix4x4 World, Vector3 Eye, Vector3 Forward)
{
    /// <summary>
    /// The distances from the camera, in metres, between which particles fade in. Closer ones would be large discs.
    /// </summary>
    const float Near = 0.8f, Clear = 1.6f;

    /// <summary>Metres beside a <see cref="ClearView"/> within which particles fade.</summary>
    const float Margin = 0.08f;

    /// <summary>The share from 0 to 1 of a particle that may be seen.</summary>
    /// <param name="radius">The particle's radius, in the effect's units.</param>
    public float ShareOf(Vector3 position, float radius)
    {
        var toParticle = Vector3.Transform(position, World) - Eye;
        radius *= new Vector3(World.M21, World.M22, World.M23).Length();
        var share = Step(Near, Clear, Vector3.Dot(toParticle, Forward));
        for (var i = 0; share > 0 && i < ClearView.Active.Count; i++)
        {
            var view = ClearView.Active[i];
            var toView = view.Transform.Position - Eye;
            // How far the particle is on the way to what must stay visible.
            var along = Vector3.Dot(toParticle, toView) / toView.LengthSquared();
            if (along is <= 0 or >= 1)
                continue;
            var gap = (toParticle / along - toView).Length() - radius / along - view.Radius;
            share = MathF.Min(share, Step(0, Margin, gap));
        }
        return share;
    }

    static float Step(float from, float to, float value) => Math.Clamp((value - from) / (to - from), 0, 1);
}
