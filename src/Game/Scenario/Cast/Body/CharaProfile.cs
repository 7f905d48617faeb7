namespace Nerith.ADV;

/// <summary>
/// Has a speaker whom the camera sees in profile turn her face a little to it, as actors do: there is an eye to be seen then. She goes on
/// looking at whom she looks at. Whoever listens or shows her back keeps her face where it is.
/// </summary>
public sealed class CharaProfile(CharaModelInfo info)
{
    /// <summary>Degrees off the camera up to which both eyes begin to show: she turns as far as that takes, and at most so far.</summary>
    const float Profile = 66, Furthest = 50;

    /// <summary>Degrees off the camera between which her back counts as shown, and she turns less and less.</summary>
    const float TurningAway = 125, Away = 155;

    /// <summary>
    /// Metres that the camera moves in one frame, and the cosine of the angle by which it turns, from which it has cut:
    /// that hides her turn.
    /// </summary>
    const float Leap = 0.2f, Swing = 0.994f;

    /// <summary>How fast she turns before the player's eyes, as a share of the way in a second. She begins and ends slowly.</summary>
    const float Pace = 6;

    /// <summary>Where the camera was in the last frame, and where it looked.</summary>
    Vector3 lens, view;

    /// <summary>Where the camera was at the last cut or at the beginning of her words. She doesn't follow it from there.</summary>
    Vector3 seenFrom;

    /// <summary>Degrees to her right that the bones had been turned by in the last frame.</summary>
    float bonesTurn;

    /// <summary>What <see cref="Turn"/> follows.</summary>
    float lead;

    bool spoke;

    /// <summary>Degrees to her right by which she turns her face for the camera.</summary>
    public float Turn { get; private set; }

    /// <summary>Call it when the frame's rows have run, so that a cut already shows her turned.</summary>
    public void Update(Transform camera)
    {
        if (info is not { Model.ActiveSelf: true, Face: { } face, SimpleAnimatorController: { } controller })
            return;
        var speaks = controller.TextEscapementer is not null;
        var hasCut = Vector3.Distance(camera.Position, lens) > Leap || Vector3.Dot(camera.Forward, view) < Swing;
        lens = camera.Position;
        view = camera.Forward;
        if (hasCut || speaks && !spoke)
            seenFrom = lens;
        spoke = speaks;

        var body = info.Position.Transform;
        var ahead = Vector3.Transform(face.Forward, Quaternion.Inverse(body.Rotation));
        var bones = info.Head.Turn.Y + info.Neck.Turn.Y + info.Spine.Turn.Y;
        // The face still is where the last frame has left it.
        var direction = Yaw(ahead) - bonesTurn + bones;
        var off = MathF.IEEERemainder(Yaw(body.ToLocal(seenFrom) - body.ToLocal(face.Position)) - direction, 360);
        var wanted = speaks ? MathF.CopySign(TurnFor(MathF.Abs(off)), off) : 0;
        var share = hasCut ? 1 : MathF.Min(1, Time.Delta * Pace);
        lead = float.Lerp(lead, wanted, share);
        Turn = float.Lerp(Turn, lead, share);
        bonesTurn = bones + Turn;
        info.Neck.ForCamera = Turn / 2;
        info.Head.ForCamera = Turn / 2;
    }

    static float TurnFor(float off) =>
        Math.Clamp(off - Profile, 0, Furthest) * Math.Clamp((Away - off) / (Away - TurningAway), 0, 1);

    static float Yaw(Vector3 direction) => float.RadiansToDegrees(MathF.Atan2(direction.X, direction.Z));
}
