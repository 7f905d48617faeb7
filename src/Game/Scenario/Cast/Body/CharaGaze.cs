namespace Nerith.ADV;

/// <summary>
/// Small movements that make a character look alive between commands. Her eyes lead every turn of her head, rest on the
/// character or the camera in front of her, and sometimes wander. Her head moves while she speaks.
/// </summary>
public sealed class CharaGaze(CharaModelInfo info)
{
    /// <summary>
    /// Degrees around the direction of her face within which her eyes find a character, and the camera.
    /// </summary>
    const float CharacterCone = 50, CameraCone = 34;

    /// <summary>
    /// Degrees by which the camera must be closer to that direction than a character for her to look at the camera.
    /// </summary>
    const float CameraLead = 24;

    /// <summary>Degrees from which a pose's own turn of the face means that she looks away on purpose.</summary>
    const float Averted = 24;

    /// <summary>Degrees of a turn from which she blinks; degrees and seconds of a wandering glance.</summary>
    const float WideTurn = 24, Glance = 13, GlanceSeconds = 0.7f;

    /// <summary>
    /// Degrees beside her face to which people look, whose eyes are smaller than a heroine's: further on, their irises leave the lids.
    /// </summary>
    const float FurthestOfSmallEyes = 7;

    // A generator of its own, so that the game's random numbers do not depend on the visible characters.
    readonly Chance chance = new(Random.Shared.Next());
    Transform? point;
    float time = Random.Shared.NextSingle() * 100, untilGlance = 4, side = 1, speech, turn;

    /// <summary>The target that a script has set; null to look at whoever is in front of her.</summary>
    public Transform? Target { get => field.Alive(); set; }

    public void Update(IReadOnlyDictionary<string, CharaModelInfo> cast)
    {
        if (info is not { Figure: { } figure, Face: { } face, SimpleAnimatorController: { } controller })
            return;
        if (!info.Model.ActiveSelf)
            return;
        var seconds = Time.Delta * info.MotionSpeed.Speed;
        Sway(controller.IsAutoMouth, seconds);

        var goal = info.Head.Goal + info.Neck.Goal + info.Spine.Goal;
        if (MathF.Abs(goal.Y - turn) > WideTurn && controller.IsBlink)
            figure.Face.BlinkNow();
        turn = goal.Y;

        var ahead = Vector3.Transform(Vector3.UnitZ, info.Position.Transform.Rotation * Angles.ToRotation(goal));
        var seen = Target?.Position ?? Find(cast, face.Position, ahead);
        var isTurning = info.Head.IsTurning || info.Neck.IsTurning || info.Spine.IsTurning;
        var direction = seen - face.Position ?? ahead;
        var follows = isTurning || seen is not null && Degrees(face.Forward, ahead) < Averted + MathF.Abs(info.Profile.Turn);
        if (Wanders(seconds) && !isTurning && !controller.IsAutoMouth)
            direction = Vector3.Transform(direction, Angles.ToRotation(new(0, side * Glance, 0)));
        if (info.HeroineId < 0)
            direction = direction.Length()
                * Vector3.Transform(face.Forward, Angles.Between(face.Forward, direction, FurthestOfSmallEyes));
        point ??= new Scenode("Gaze", info.Position).Transform;
        point.Position = face.Position + direction;
        figure.Face.LooksAt = follows && !info.EyeLine.IsAverted ? point : null;
    }

    static float Degrees(Vector3 a, Vector3 b) =>
        float.RadiansToDegrees(MathF.Atan2(Vector3.Cross(a, b).Length(), Vector3.Dot(a, b)));

    Vector3? Find(IReadOnlyDictionary<string, CharaModelInfo> cast, Vector3 from, Vector3 ahead)
    {
        Vector3? nearest = null;
        var least = CharacterCone;
        if (Camera.Main?.Transform.Position is { } lens)
        {
            var degrees = Degrees(ahead, lens - from);
            if (degrees < CameraCone)
            {
                nearest = lens;
                least = MathF.Min(least, degrees + CameraLead);
            }
        }
        foreach (var other in cast.Values)
        {
            if (other == info || other is not { Model.ActiveSelf: true, Face.Position: var position })
                continue;
            var degrees = Degrees(ahead, position - from);
            if (degrees < least)
            {
                nearest = position;
                least = degrees;
            }
        }
        return nearest;
    }

    bool Wanders(float seconds)
    {
        untilGlance -= seconds;
        if (untilGlance < -GlanceSeconds)
        {
            untilGlance = chance.Range(4f, 9f);
            side = chance.Value < 0.5f ? -1 : 1;
        }
        return untilGlance < 0;
    }

    // Adds waves of unrelated lengths, so that no repetition is visible: short nods while she speaks, and a slower roll
    // and turn.
    void Sway(bool speaks, float seconds)
    {
        time += seconds;
        speech = float.Lerp(speech, speaks ? 1 : 0, MathF.Min(1, seconds * 6));
        var talking = new Vector3(3.6f * Wave(7.3f) * Wave(1.7f), 2.6f * Wave(2.3f), 2.8f * Wave(1.45f)) * speech;
        var resting = new Vector3(0.6f * Wave(0.53f), 1.2f * Wave(0.37f), 0.8f * Wave(0.29f));
        info.Head.Sway = talking + resting;
        info.Spine.Sway = new Vector3(1.3f * Wave(1.7f), 1.8f * Wave(1.1f), -0.9f * Wave(1.45f)) * speech
            + new Vector3(0, 1.2f * Wave(0.31f), 0.5f * Wave(0.43f));

        float Wave(float pace) => MathF.Sin(time * pace);
    }
}
