namespace Nerith.Battle;

/// <summary>No camera looks at a heroine from below her waist, also not while she leaps.</summary>
static class CameraHeight
{
    /// <summary>Metres above the ground of the waist of one who stands.</summary>
    public const float Waist = 1.05f;

    const float HeadAboveWaist = 0.44f, AboveGrass = 0.25f;

    /// <summary>Metres from the middle of a field to its edges, from where on things as high as a knee may stand.</summary>
    const float FieldWidth = 7, FieldDepth = 4;

    /// <summary>The lowest place from which a body may be seen now.</summary>
    public static float LowestEye(this BattleCharacter body) =>
        body is { IsHeroine: true, Locator.THead: { } head } ? head.Position.Y - HeadAboveWaist : AboveGrass;

    /// <summary>
    /// Lifts a camera that stands lower than a height, or in the grass around the field, and keeps a point in the middle of
    /// its picture.
    /// </summary>
    public static void RaiseTo(this VirtualCamera camera, float height, Vector3 seen)
    {
        height = MathF.Max(height, AboveGround(camera.Transform.Position));
        if (camera.Transform.Position.Y >= height)
            return;
        camera.Transform.Position = camera.Transform.Position with { Y = height };
        camera.Transform.LookAt(seen);
    }

    /// <summary>It rises by and by, so that a shot which drifts over the field's edge doesn't jump.</summary>
    static float AboveGround(Vector3 place)
    {
        const float aboveKnee = CameraRoom.KneeHeight + 0.15f;
        var outside = MathF.Max(MathF.Abs(place.X) - FieldWidth, MathF.Abs(place.Z) - FieldDepth);
        return Math.Clamp(AboveGrass + outside / 2, AboveGrass, aboveKnee);
    }
}
