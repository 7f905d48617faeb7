using Nerith.Battle;
using Nerith.Timeline;

namespace Nerith.SkillSystem;

/// <summary>
/// A shot for which only the subject and the view are given; it finds the camera's position itself. The camera moves from one
/// view to another. Characters in its way are not drawn, and in a shot of the user alone nobody else is.
/// </summary>
public sealed class ShotClip : CameraClip
{
    /// <summary>The yaw from which the user is visible in front of the broadest enemy.</summary>
    const float ClearYaw = -38;

    /// <summary>The height of the lower edge of a boss's plate, as a share of the picture.</summary>
    const float BelowBossPlate = 0.78f;

    readonly List<Vector3> points = [];

    [Authored] public ShotSubject Subject { get; set; }
    [Authored] public ShotView From { get; set; } = new();
    [Authored] public ShotView To { get; set; } = new();

    /// <summary>The course of the movement from the first view to the second.</summary>
    [Authored] public Curve Pace { get; set; } = Curve.Straight;

    /// <summary>The second of the timeline from which on the camera no longer follows the subject.</summary>
    [Authored] public double? HoldsFrom { get; set; }

    Staging? Staging => Director?.Node.Get<Staging>();

    protected override void Exit()
    {
        points.Clear();
        Staging?.Unveil();
    }

    protected override void Process(TrackFrame frame)
    {
        if (Camera.In(Director) is not { } camera || Staging is not { Cast: { } cast } staging)
            return;
        var view = ShotView.Mix(From, To, Pace.At(Progress));
        if (Subject == ShotSubject.Both && cast.Targets is [var only] && only != cast.User && view.Yaw > ClearYaw)
            view.Yaw = float.Lerp(view.Yaw, ClearYaw, only.Breadth * 0.7f);
        if (points.Count == 0 || !(Director!.Time >= HoldsFrom))
            Gather(cast, points.Count == 0 ? float.PositiveInfinity : (float)frame.Delta);

        var side = cast.FacesRight ? 1 : -1;
        var showsFoes = cast.Everybody.Any(one => Shows(cast, one) && cast.Party.Contains(one) != cast.FacesRight);
        var yaw = Angles.From(staging.Line).Y - side * (90 + view.Yaw);
        var window = view.Window(side, ceiling: showsFoes && staging.HasBossPlate ? BelowBossPlate : float.MaxValue);
        var shot = new Framing(yaw, view.Pitch, view.Lens, Target<Camera>()?.Aspect ?? 16 / 9f).FitInRoom(points, window);
        var depth = points.Average(shot.DepthOf);

        var isAlone = Subject <= ShotSubject.User;
        camera.Transform.WorldPose = new Pose(shot.Position, shot.Rotation, Vector3.One);
        camera.RaiseTo(isAlone ? cast.User.LowestEye : cast.Everybody.Max(static one => one.LowestEye),
            seen: shot.Position + camera.Transform.Forward * depth);
        camera.FieldOfView = shot.FieldOfView;
        camera.Roll = view.Roll * side;

        foreach (var performer in cast.Everybody)
            performer.IsVeiled |= !Shows(cast, performer)
                && (isAlone || Obstructs(performer, camera.Transform, shot.Span.X / 2, depth));
        staging.ShowInterface(
            plates: showsFoes,
            popUps: !isAlone || Subject == ShotSubject.User && cast.Targets.Contains(cast.User));
    }

    bool Shows(Cast cast, Performer performer) => performer == cast.User
        || Subject == ShotSubject.Party && cast.Party.Contains(performer)
        || Subject is ShotSubject.Target or ShotSubject.Both && cast.Targets.Contains(performer);

    void Gather(Cast cast, float seconds)
    {
        points.Clear();
        var user = cast.User;
        // Only the user's head is followed: with the targets, the camera would shake at every flinch.
        user.CatchUp(seconds);
        if (Subject is ShotSubject.Face or ShotSubject.Bust)
        {
            points.Add(user.SeenHead + Vector3.UnitY * user.Height * 0.18f);
            points.Add(user.SeenHead - Vector3.UnitY * user.Height * (Subject == ShotSubject.Face ? 0.08f : 0.3f));
        }
        if (Subject is ShotSubject.User or ShotSubject.Both)
            user.Outline(points);
        if (Subject is ShotSubject.Party or ShotSubject.Target or ShotSubject.Both)
            foreach (var performer in Subject == ShotSubject.Party ? cast.Party : cast.Targets)
                performer.Outline(points);
    }

    /// <param name="opening">Half the width that the picture has at a distance of one metre.</param>
    static bool Obstructs(Performer performer, Transform eye, float opening, float depth)
    {
        var seen = eye.ToLocal(performer.Feet + Vector3.UnitY * performer.Height / 2);
        var girth = MathF.Max(performer.Front, performer.Radius) + 0.5f;
        return seen.Z < depth - 0.2f && seen.Z > -girth && MathF.Abs(seen.X) < seen.Z * opening + girth;
    }
}

/// <summary>
/// The subject of a shot. The first three show more and more of the user; "Both" shows the user with the targets.
/// </summary>
public enum ShotSubject { Face, Bust, User, Party, Target, Both }
