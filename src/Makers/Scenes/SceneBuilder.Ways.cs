using System.Numerics;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Scenes;

// Places and ways of figures.
public sealed partial class SceneBuilder
{
    /// <summary>Seconds that a turn on the spot takes, and one into a way.</summary>
    const float TurnSeconds = 0.5f, SwerveSeconds = 0.3f;

    /// <summary>Metres at which a figure stops before another.</summary>
    const float Distance = 1.1f;

    static void Show(Actor actor, bool isOnStage, float time)
    {
        actor.State = actor.State with { IsOnStage = isOnStage };
        actor.Presence.Set(time, isOnStage ? Element("ScenodeActivationClip") : null);
    }

    void Put(Actor actor, Vector3 position, SceneCall call)
    {
        var facing = call.Line["facing"] ?? You;
        Carry(actor, position, YawOf(position, facing), call.Time, seconds: 0);
        if (!actor.State.IsOnStage)
            Show(actor, true, call.Time);
    }

    /// <summary>
    /// The direction that a word gives, in degrees: a number as it stands, or the direction to a named place.
    /// </summary>
    float YawOf(Vector3 from, string word) =>
        word.Contains(',') || char.IsLetter(word[0]) ? from.YawTo(Where(word)) : word.ToNumber();

    float Go(Actor actor, SceneCall call, Gait gait)
    {
        if (call.Line["from"] is { } start)
            Carry(actor, Where(start), Where(start).YawTo(Where(call.Peek ?? You)), call.Time, seconds: 0);
        else if (!actor.State.IsOnStage)
            throw new FormatException($"{actor.Node} is not on the stage; say from=x,z");
        if (!actor.State.IsOnStage)
            Show(actor, true, call.Time);
        var pace = call.Line.Number("speed") ?? 1;
        var time = call.Time;
        Look(actor, null, time);
        Move(actor, actor.IsPerson ? gait.Clip : "idle", time, gait.ClipSpeed * pace);
        do
        {
            var goal = Before(actor, call.Next("the place"));
            var from = actor.Position;
            var yaw = actor.Position.YawTo(goal);
            var seconds = Vector3.Distance(from, goal) / (gait.Metres * pace);
            var swerve = MathF.Min(SwerveSeconds, seconds);
            time = Carry(actor, Vector3.Lerp(from, goal, seconds > 0 ? swerve / seconds : 1), yaw, time, swerve);
            time = Carry(actor, goal, yaw, time, seconds - swerve);
        }
        while (call.Peek is not null);
        actor.State = actor.State with { Rest = actor.State.Rest == "battle" ? "battle" : "idle" };
        Move(actor, actor.State.Rest, time);
        if (call.Line["facing"] is { } facing)
            time = Carry(actor, actor.Position, YawOf(actor.Position, facing), time, TurnSeconds);
        return time - call.Time;
    }

    /// <summary>Moves a figure without changing its clip: for a leap, a lunge or a blow that throws it back.</summary>
    float Slide(Actor actor, SceneCall call)
    {
        var goal = Before(actor, call.Next("the place"));
        var yaw = call.Line["facing"] is { } facing ? YawOf(goal, facing) : actor.State.Yaw;
        return Carry(actor, goal, yaw, call.Time, call.Line.Number("for") ?? 0.4f, "CubicOut") - call.Time;
    }

    float Turn(Actor actor, SceneCall call)
    {
        var word = call.Next("where she turns to");
        var yaw = YawOf(actor.Position, word);
        if (actor.IsPerson && actor.State is { Rest: "idle", Pose: null })
            Move(actor, Compass.Turn(actor.State.Yaw, yaw) > 0
                ? "turnRight" : "turnLeft", call.Time, blend: QuickBlend, then: "idle");
        Look(actor, marks.GetValueOrDefault(word), call.Time);
        return Carry(actor, actor.Position, yaw, call.Time, call.Line.Number("for") ?? TurnSeconds) - call.Time;
    }

    /// <summary>A position; if another figure is there, a point some way before it.</summary>
    Vector3 Before(Actor actor, string word)
    {
        var goal = Where(word);
        var other = marks.GetValueOrDefault(word) as Actor;
        if (word != You && other is null)
            return goal;
        return goal - Compass.Ahead(actor.Position.YawTo(goal)) * (Distance + (other?.Size - 1 ?? 0) * 0.3f);
    }

    /// <summary>Moves and turns a figure, and returns the time at which it arrives.</summary>
    float Carry(Actor actor, Vector3 position, float yaw, float time, float seconds, string easing = "Linear")
    {
        var before = actor.State;
        actor.State = before with { Position = position, Yaw = before.Yaw + Compass.Turn(before.Yaw, yaw), Arrives = time + seconds };
        if (seconds > 0)
            Write(time, before);
        Write(time + seconds, actor.State);
        Occupy(time + seconds);
        return time + seconds;

        void Write(float start, ActorState from) => actor.Movement.Set(start, Element("Transform2Clip").With(
            Ends("position", from.Position, position, easing),
            Ends("angle", Vector3.UnitY * from.Yaw, Vector3.UnitY * actor.State.Yaw, "SineInOut"),
            Ends("scale", new(actor.Scale), new(actor.Scale), null)));

        static object Ends(string value, Vector3 start, Vector3 end, string? easing) =>
            Element(value, ("start", SceneTemplate.Text(start)), ("end", SceneTemplate.Text(end)), ("easingPattern", easing));
    }

    /// <param name="Metres">Metres a second at which the feet do not slide while the clip plays at its speed.</param>
    sealed record Gait(string Clip, float ClipSpeed, float Metres)
    {
        public static readonly Gait Walk = new("walk", ClipSpeed: 1, Metres: 1), Run = new("run", ClipSpeed: 1.1f, Metres: 2.5f);
    }
}
