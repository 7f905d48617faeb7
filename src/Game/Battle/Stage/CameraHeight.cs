namespace Nerith.Battle;

/// <summary>No camera looks at a heroine from below her waist, also not while she leaps.</summary>
static class CameraHeight
{
    /// <summary>Metres above the ground of the waist of one who stands.</summary>
    public const float Waist = 1.05f;

    const float HeadAboveWaist = 0.44f, AboveGrass = 0.25f;

    /// <summary>The lowest place from which a body may be seen now.</summary>
    public static float LowestEye(this BattleCharacter body) =>
        body is { IsHeroine: true, Locator.THead: { } head } ? head.Position.Y - HeadAboveWaist : AboveGrass;

    /// <summary>Lifts a camera that stands lower than a height, and keeps a point in the middle of its picture.</summary>
    public static void RaiseTo(this VirtualCamera camera, float height, Vector3 seen)
    {
        if (camera.Transform.Position.Y >= height)
            return;
        camera.Transform.Position = camera.Transform.Position with { Y = height };
        camera.Transform.LookAt(seen);
    }
}
