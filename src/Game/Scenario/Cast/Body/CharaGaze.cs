namespace Nerith.ADV;

/// <summary>
/// Keeps a character alive between commands. Her eyes go ahead of her head and rest on whom she turns to, another character or
/// else the camera; now and then they wander. Her head moves with her speech.
/// </summary>
public sealed class CharaGaze(CharaModelInfo info)
{
    /// <summary>Degrees from where she faces within which her eyes find a character, and the camera.</summary>
    const float CharacterCone = 50, CameraCone = 34;

    /// <summary>A camera wins over a character only where it is so many degrees nearer to that.</summary>
    const float CameraLead = 24;

    /// <summary>A pose that turns her face further than this by itself means to look away.</summary>
    const float Averted = 24;

    /// <summary>Degrees of a turn that comes with a blink, and of a wandering glance; seconds that such a glance lasts.</summary>
    const float WideTurn = 24, Glance = 13, GlanceSeconds = 0.7f;

    // The game's own random numbers must not depend on who is in the picture.
    readonly Chance chance = new(Random.Shared.Next());
    Transform? point;
    float time = Random.Shared.NextSingle() * 100, untilGlance = 4, side = 1, speech, turn;

    /// <summary>What a script has told her to look at.</summary>
    public Transform? Target { get => field.Alive(); set; }

    public void Update(IReadOnlyDictionary<string, CharaModelInfo> cast)
    {
        if (info is not { Figure: { } figure, Face: { } face, SimpleAnimatorController: { } controller, Model.ActiveSelf: true })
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
        var way = seen - face.Position ?? ahead;
        var follows = isTurning || seen is not null && Degrees(face.Forward, ahead) < Averted;
        if (Wanders(seconds) && !isTurning && !controller.IsAutoMouth)
            way = Vector3.Transform(way, Angles.ToRotation(new(0, side * Glance, 0)));
        point ??= new Scenode("Gaze", info.Position).Transform;
        point.Position = face.Position + way;
        figure.Face.LooksAt = follows && !info.EyeLine.IsAverted ? point : null;
    }

    static float Degrees(Vector3 a, Vector3 b) =>
        float.RadiansToDegrees(MathF.Atan2(Vector3.Cross(a, b).Length(), Vector3.Dot(a, b)));

    Vector3? Find(IReadOnlyDictionary<string, CharaModelInfo> cast, Vector3 from, Vector3 ahead)
    {
        Vector3? nearest = null;
        var least = CharacterCone;
        if (Camera.Main?.Transform.Position is { } lens && Degrees(ahead, lens - from) is < CameraCone and var off)
        {
            nearest = lens;
            least = MathF.Min(least, off + CameraLead);
        }
        foreach (var other in cast.Values)
            if (other != info && other is { Model.ActiveSelf: true, Face.Position: var place }
                && Degrees(ahead, place - from) is var degrees && degrees < least)
            {
                nearest = place;
                least = degrees;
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

    // Waves whose lengths share no measure, so that nothing is seen to repeat: nods in bursts, and a slower roll and turn.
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
