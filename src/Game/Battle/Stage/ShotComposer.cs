using Nerith.Timeline;

namespace Nerith.Battle;

/// <summary>Places the camera rig so that the HUD covers none of the characters of a shot.</summary>
public sealed class ShotComposer : Component
{
    // The parts of the picture that the HUD leaves free: for the enemies beside a heroine, for both sides, and for the party
    // alone.
    static readonly Rect FoesWindow = new(0.41f, 0.35f, 0.53f, 0.41f);
    static readonly Rect StageWindow = new(0.05f, 0.23f, 0.9f, 0.55f);
    static readonly Rect PartyWindow = new(0.06f, 0.14f, 0.88f, 0.78f);

    const float HeroineHeight = 1.7f, BodyDepth = 0.3f;

    /// <summary>The least distance of whoever chooses from the left edge, as a share of the picture.</summary>
    const float LeastMargin = 0.08f;

    /// <summary>The width of a target's mark, as a share of the picture.</summary>
    const float MarkWidth = 0.085f;

    [Authored] readonly VirtualCamera lens = null!;
    [Authored] readonly Camera camera = null!;
    [Authored] readonly TeamLocator friendTeamLocator = null!, enemyTeamLocator = null!;

    public void OverShoulder(int index)
    {
        var marks = enemyTeamLocator.Standing.Select(static foe => (foe.TCursorLocator ?? foe.TRoot).Position).ToList();
        Place(OverShoulder(friendTeamLocator.GetChild(index).Position, enemyTeamLocator.Outline(), marks, camera.Aspect));
    }

    public void Party() =>
        Fit(friendTeamLocator.Outline(withFallen: true), yaw: -80, pitch: 4, fieldOfView: 30, PartyWindow);

    public void BothSides() =>
        Fit([.. friendTeamLocator.Outline(withFallen: true), .. enemyTeamLocator.Outline()],
            yaw: 38, pitch: 10, fieldOfView: 44, StageWindow);

    /// <summary>
    /// The least and the greatest distance of the visible bodies from the camera, in metres. Null if no body is in the
    /// picture.
    /// </summary>
    public (float Nearest, float Farthest)? Depths()
    {
        var nearest = float.MaxValue;
        var farthest = 0f;
        foreach (var side in (ReadOnlySpan<TeamLocator>)[friendTeamLocator, enemyTeamLocator])
            for (var i = 0; i < side.CharacterCommons.Count; i++)
            {
                if (side.CharacterCommons[i].Character is not BattleCharacter { IsAlive: true, IsVisible: true } body)
                    continue;
                var seen = camera.WorldToViewport(body.Middle);
                if (seen is not { X: > -0.1f and < 1.1f, Z: > BodyDepth * 2 })
                    continue;
                nearest = MathF.Min(nearest, seen.Z - BodyDepth);
                farthest = MathF.Max(farthest, seen.Z + BodyDepth);
            }
        return farthest > 0 ? (nearest, farthest) : null;
    }

    /// <summary>
    /// Tries many shots that hold all enemies, and returns the one in which the heroine comes closest to standing large on
    /// the left.
    /// </summary>
    /// <param name="marks">The points at which the enemies are tapped.</param>
    static Framing OverShoulder(Vector3 feet, IReadOnlyList<Vector3> foes, IReadOnlyList<Vector3> marks, float aspect)
    {
        var shot = OverShoulder(feet, foes, marks, aspect, leastAside: 16);
        // Where she stands far from the last foes, only a camera right behind her sees both.
        return Outside(shot, feet) > 0 ? OverShoulder(feet, foes, marks, aspect, leastAside: 1) : shot;
    }

    /// <param name="leastAside">The least angle between the camera's direction and hers, in degrees.</param>
    static Framing OverShoulder(
        Vector3 feet, IReadOnlyList<Vector3> foes, IReadOnlyList<Vector3> marks, float aspect, int leastAside)
    {
        var direction = foes.Aggregate(Vector3.Add) / foes.Count - feet;
        var axis = float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));
        var trials =
            from aside in Enumerable.Range(0, 16).Select(static step => 1 + 3 * step).Where(angle => angle >= leastAside)
            from fieldOfView in (int[])[26, 34, 42, 50, 58]
            from pitch in (int[])[-8, -6, -4, -2, 0, 4]
            from share in (float[])[1, 0.85f, 0.7f]
            let size = FoesWindow.Size * share
            let window = new Rect(FoesWindow.Center.X - size.X / 2, FoesWindow.Y, size.X, size.Y)
            select (Shot: new Framing(axis - aside, pitch, fieldOfView, aspect).Fit(foes, window), Share: share);
        return trials.MinBy(trial => (
            Lack: MathF.Max(CameraHeight.Waist - trial.Shot.Position.Y, 0) + CameraRoom.Beyond(trial.Shot.Position)
                + Outside(trial.Shot, feet),
            Flaws(trial.Shot, feet) + Crowding(trial.Shot, marks) + Off(trial.Share, 1, tolerance: 1.4f))).Shot;
    }

    /// <summary>How far the heroine stands too near to the edge of the picture or beyond, in widths of the picture.</summary>
    static float Outside(Framing shot, Vector3 feet) => MathF.Max(LeastMargin - Cover(shot, feet).Center.X, 0);

    static Rect Cover(Framing shot, Vector3 feet) => shot.Cover([feet, feet + Vector3.UnitY * HeroineHeight]);

    static float Flaws(Framing shot, Vector3 feet)
    {
        var heroine = Cover(shot, feet);
        return Off(heroine.Center.X, 0.24f, tolerance: 0.16f)
            + Off(heroine.Y, 0.12f, tolerance: 0.2f)
            + Off(heroine.Height, 0.62f, tolerance: 0.5f)
            + Off(shot.Pitch, 0, tolerance: 22)
            + Off(shot.FieldOfView, 26, tolerance: 70);
    }

    static float Crowding(Framing shot, IReadOnlyList<Vector3> marks) => marks.Zip(marks.Skip(1))
        .Sum(pair => Off(MathF.Min(shot.Cover([pair.First, pair.Second]).Width, MarkWidth), MarkWidth, tolerance: MarkWidth / 2));

    static float Off(float value, float ideal, float tolerance) => MathF.Pow((value - ideal) / tolerance, 2);

    void Fit(IReadOnlyList<Vector3> points, float yaw, float pitch, float fieldOfView, Rect window) =>
        Place(new Framing(yaw, pitch, fieldOfView, camera.Aspect).FitInRoom(points, window));

    void Place(Framing shot)
    {
        Transform.Position = shot.Position;
        Transform.Rotation = shot.Rotation;
        lens.FieldOfView = shot.FieldOfView;
    }
}
