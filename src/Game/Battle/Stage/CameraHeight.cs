namespace Nerith.Battle;

/// <summary>Keeps cameras above a heroine's waist, also while she leaps.</summary>
static class CameraHeight
{
    /// <summary>Height in metres of the waist of a heroine who stands.</summary>
    public const float Waist = 1.05f;

    const float HeadAboveWaist = 0.44f, AboveGrass = 0.25f;

    /// <summary>Metres from the middle of a field to its edges. Beyond them there may be things as high as a knee.</summary>
    const float FieldWidth = 7, FieldDepth = 4;

    /// <summary>The least height from which a body may be filmed now.</summary>
    public static float LowestEye(this BattleCharacter body) =>
        body is { IsHeroine: true, Locator.THead: { } head } ? head.Position.Y - HeadAboveWaist : AboveGrass;

    /// <summary>
    /// Lifts a camera to a height, and above the grass around the field, if it stands lower. The point that is passed stays
    /// in the middle of its picture.
    /// </summary>
    public static void RaiseTo(this VirtualCamera camera, float height, Vector3 seen)
    {
        height = MathF.Max(height, AboveGround(camera.Transform.Position));
        if (camera.Transform.Position.Y >= height)
            return;
        camera.Transform.Position = camera.Transform.Position with { Y = height };
        camera.Transform.LookAt(seen);
    }

    /// <summary>
    /// The least height at a position. It rises slowly outside the field, so that a drifting camera doesn't jump at the edge.
    /// </summary>
    static float AboveGround(Vector3 position)
    {
        const float aboveKnee = CameraRoom.KneeHeight + 0.15f;
        var outside = MathF.Max(MathF.Abs(position.X) - FieldWidth, MathF.Abs(position.Z) - FieldDepth);
        return Math.Clamp(AboveGrass + outside / 2, AboveGrass, aboveKnee);
    }
}
