namespace Nerith.Battle;

/// <summary>Places the camera rig so that those who matter stand whole between the parts of the HUD, however many and large.</summary>
public sealed class ShotComposer : Component
{
    /// <summary>What the HUD leaves free: for the foes beside a heroine, and across the whole picture.</summary>
    public static readonly Rect FoesWindow = new(0.42f, 0.31f, 0.52f, 0.46f), StageWindow = new(0.05f, 0.23f, 0.9f, 0.55f);

    const float HeroineHeight = 1.7f;

    [Authored] readonly VirtualCamera lens = null!;
    [Authored] readonly Camera camera = null!;
    [Authored] readonly TeamLocator friendTeamLocator = null!, enemyTeamLocator = null!;

    /// <summary>She stands large on the left. The more room the foes need, the wider the lens and the smaller she.</summary>
    public static Framing OverShoulder(Vector3 feet, IReadOnlyList<Vector3> foes, float aspect)
    {
        const int Steps = 24, Corrections = 12;
        var shot = new Framing(default, Yaw: 75, Pitch: 3, FieldOfView: 0, aspect);
        for (var step = 0; step <= Steps; step++)
        {
            var width = (float)step / Steps;
            var size = float.Lerp(0.68f, 0.3f, width * width);
            var place = new Vector2(float.Lerp(0.25f, 0.2f, width), float.Lerp(0.1f, 0.25f, width * width));
            shot = shot with { FieldOfView = float.Lerp(26, 54, width) };
            for (var i = 0; i < Corrections; i++)
            {
                var seen = shot.Pin(feet, place, size / HeroineHeight).Cover(foes);
                shot = shot.Turn(new(seen.Center.X, seen.Y), new(FoesWindow.Center.X, FoesWindow.Y));
                // Foes who are as far away as she is hardly move with a turn, which would else go on until it is under the ground.
                shot = shot with { Pitch = Math.Clamp(shot.Pitch, 2, 14) };
            }
            shot = shot.Pin(feet, place, size / HeroineHeight);
            if (shot.Cover(foes) is var cover && cover.Width <= FoesWindow.Width && cover.Height <= FoesWindow.Height)
                break;
        }
        return shot;
    }

    public void OverShoulder(int index) =>
        Place(OverShoulder(friendTeamLocator.GetChild(index).Position, enemyTeamLocator.Outline(), camera.Aspect));

    public void Party() => Fit(friendTeamLocator.Outline(withFallen: true), yaw: -80, pitch: 5, fieldOfView: 26);

    public void BothSides() =>
        Fit([.. friendTeamLocator.Outline(withFallen: true), .. enemyTeamLocator.Outline()], yaw: 38, pitch: 11, fieldOfView: 30);

    void Fit(IReadOnlyList<Vector3> points, float yaw, float pitch, float fieldOfView) =>
        Place(new Framing(default, yaw, pitch, fieldOfView, camera.Aspect).Fit(points, StageWindow));

    void Place(Framing shot)
    {
        Transform.Position = shot.Position;
        Transform.Rotation = shot.Rotation;
        lens.FieldOfView = shot.FieldOfView;
    }
}
