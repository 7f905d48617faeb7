using System.Numerics;
using Nerith.Makers.Shows;
using static Nerith.Makers.Shows.TimelineXml;

namespace Nerith.Makers.Scenes;

// Shots that the script asks for, and automatic ones for lines of talk.
public sealed partial class SceneBuilder
{
    const int MostLinesInAShot = 4;

    /// <summary>Metres from a figure's middle to its elbow.</summary>
    const float Clearance = 0.34f;

    /// <summary>
    /// How far a picture reaches to the side of its subject, who stands off its middle, in halves of its height.
    /// </summary>
    const float HalfWidths = 2.2f;

    /// <summary>Angles by which a shot may turn to avoid other figures, best first.</summary>
    static readonly float[] detours = [0, 8, -8, 16, -16, 24];

    /// <summary>Eyes lie on the upper third, and no face is behind the window.</summary>
    static readonly Dictionary<string, Size> sizes = new()
    {
        ["wide"] = new(Reach: 9, Fill: 0.46f, Y: -0.06f, Lens: 38, Pitch: 4, Metres: 6),
        ["full"] = new(Reach: 9, Fill: 0.8f, Y: 0.02f, Lens: 30, Pitch: 3, Metres: 4),
        ["medium"] = new(Reach: 0.52f, Fill: 0.72f, Y: 0.06f, Lens: 24, Pitch: 2, Metres: 2.5f, Aperture: 2.8f),
        ["close"] = new(Reach: 0.2f, Fill: 0.68f, Y: 0.24f, Lens: 20, Pitch: 0, Metres: 1.7f, Aperture: 2.2f),
        ["over"] = new(Reach: 0.36f, Fill: 0.76f, Y: 0.18f, Lens: 15, Pitch: 1, Metres: 4, Aperture: 2.8f),
    };

    /// <summary>
    /// Camera movements by their words: the value that changes, and what is added to it at the start and at the end.
    /// </summary>
    static readonly Dictionary<string, (string Value, float From, float To)> moves = new()
    {
        ["in"] = ("fill", -0.14f, 0.04f),
        ["out"] = ("fill", 0.12f, -0.06f),
        ["left"] = ("yaw", -10, 10),
        ["right"] = ("yaw", 10, -10),
        ["up"] = ("y", 0.6f, 0),
        ["down"] = ("y", -0.7f, 0),
        ["low"] = ("pitch", -14, -14),
        ["high"] = ("pitch", 20, 20),
    };

    Coverage coverage = new();

    TrackWriter Shots => template.Track("CameraTrack", "Camera Track", SceneTemplate.Camera);

    /// <summary>Begins with a wide shot, which lasts until the first line of talk or named shot.</summary>
    void Establish(float time)
    {
        CutTo(null, "wide", time);
        coverage = new();
    }

    /// <summary>
    /// Cuts to the speaker of a line, unless the shot shows that figure already or the script has named one.
    /// </summary>
    void Cover(Mark? speaker, float time, bool stays)
    {
        var isTired = coverage.Lines >= MostLinesInAShot;
        var isKept = stays || coverage.Holds
            || coverage.Start == time && coverage.Lines == 0 || coverage.Speaker == speaker && !isTired;
        if (!isKept && speaker is Actor { State.IsOnStage: true } actor)
            CutTo(actor, isTired && coverage.Speaker == speaker ? "full" : "medium", time);
        coverage = coverage with { Speaker = speaker is Actor ? speaker : coverage.Speaker, Lines = coverage.Lines + 1 };
    }

    /// <summary>A shot that a line of talk names by its size alone.</summary>
    void CutTo(Mark? subject, string size, float time)
    {
        List<Mark> subjects = (size, subject) switch
        {
            ("wide", _) => Everybody(),
            (_, null or Actor { State.IsOnStage: false }) =>
                throw new FormatException("whom does this shot show? Say \"on\" somebody"),
            ("over", Actor { State.Sight: Actor listener }) => [listener, subject],
            ("over", _) => throw new FormatException("\"over\" needs somebody on the stage whom she looks at"),
            _ => [subject]
        };
        Frame(time, size, subjects, Drift(sizes[size]), follows: subject is Actor actor && actor.State.Arrives > time);
    }

    void Shot(SceneCall call)
    {
        var name = call.Next("the size of the shot");
        var follows = call.Says("follows");
        var holds = call.Says("holds");
        var named = moves.Keys.Where(call.Says).Select(word => moves[word]).ToList();
        var isMoving = named.Exists(move => move.From != move.To);
        var size = sizes.Named(name, "size of shot");
        var move = isMoving ? Fixed(size) : Drift(size);
        var subjects = call.Rest().Select(MarkOf).ToList();
        if (name == "over" && subjects.Count != 2)
            throw new FormatException("\"over\" needs two: over whose shoulder it looks, and at whom");
        if (subjects.OfType<Actor>().FirstOrDefault(actor => !actor.State.IsOnStage) is { } absent)
            throw new FormatException($"{absent.Node} is not on the stage");
        Frame(call.Time, name, subjects.Count > 0 ? subjects : Everybody(), move, follows, call.Line, isMoving ? 4 : null, named);
        coverage = coverage with { Holds = holds };
    }

    List<Mark> Everybody() => Actors.Where(actor => actor.State.IsOnStage).ToList<Mark>() is [_, ..] seen ? seen : [marks[You]];

    static CameraMove Fixed(Size size) => new()
    {
        ["pitch"] = (size.Pitch, size.Pitch),
        ["lens"] = (size.Lens, size.Lens),
        ["fill"] = (size.Fill, size.Fill),
        ["y"] = (size.Y, size.Y),
        Pace = "smooth",
    };

    static CameraMove Drift(Size size)
    {
        var move = Fixed(size);
        move.Shift("fill", -0.02f, 0.02f);
        move.Shift("yaw", -1.5f, 1.5f);
        move.Pace = "even";
        return move;
    }

    /// <param name="line">The line that names the shot; its yaw counts from the front of those who are shown.</param>
    void Frame(
        float time, string name, List<Mark> subjects, CameraMove move, bool follows,
        ScriptLine? line = null, float? seconds = null, List<(string Value, float From, float To)>? shifts = null)
    {
        var size = sizes[name];
        var front = Front(name, subjects);
        var aside = line?["yaw"] is null ? Aside(name, subjects, front) : 0;
        // A figure that looks to one side gets room there.
        if (subjects is [Actor { State.Sight: not null } one] && name is "medium" or "close" && one.State.Sight != marks[You])
            move.Shift("x", MathF.Sign(aside) * -0.24f, MathF.Sign(aside) * -0.24f);
        if (line is not null)
            move.Read(line);
        shifts?.ForEach(shift => move.Shift(shift.Value, shift.From, shift.To));
        move.Shift("yaw", front + aside, front + aside);

        var clip = Element("StoryShotClip", ("camera", SceneTemplate.Shot), ("seconds", line?.Number("for") ?? seconds),
            ("aperture", size.Aperture == 0 ? null : size.Aperture * (subjects.Count > 1 && name != "over" ? 1.6f : 1)));
        move.WriteTo(clip);
        clip.Add(Element("subjects").With(subjects.Select(subject => Element("Subject",
            ("who", subject.Node), ("size", (subject as Actor)?.Size), ("reach", size.Reach * MathF.Sqrt((subject as Actor)?.Size ?? 1)),
            ("feet", follows ? null : SceneTemplate.Text(subject.Position))))));
        Shots.Set(time, clip);
        coverage = new Coverage { Start = time, CloseOn = name == "close" && subjects is [Actor only] ? only : null };
    }

    /// <summary>The direction in which a camera looks straight at the subjects.</summary>
    float Front(string size, List<Mark> subjects)
    {
        if (size == "over")
            return subjects[0].Position.YawTo(subjects[1].Position);
        if (subjects is not [Actor actor] || size == "wide")
        {
            var middle = Middle(subjects);
            return middle == marks[You].Position ? 0 : marks[You].Position.YawTo(middle);
        }
        // A head turns only part of the way to what the figure looks at.
        var turn = actor.State.Sight is { } sight ? Compass.Turn(actor.State.Yaw, actor.Position.YawTo(sight.Position)) : 0;
        return actor.State.Yaw + (MathF.Abs(turn) > 95 ? 0 : Math.Clamp(turn, -35, 35)) + 180;
    }

    /// <summary>
    /// How many degrees beside the figures' front the camera must stand so that nobody is in its way. It stays on the
    /// player's side, so that two who talk keep their sides of the picture.
    /// </summary>
    float Aside(string size, List<Mark> subjects, float front)
    {
        var middle = size == "over" ? subjects[1].Position : Middle(subjects);
        var side = Compass.Turn(front, marks[You].Position.YawTo(middle)) < 0 ? -1 : 1;
        if (size == "over")
            return side * float.RadiansToDegrees(MathF.Atan2(0.56f, Vector3.Distance(subjects[0].Position, middle)));
        if (subjects is not [Actor actor] || size == "wide")
            return 0;
        var best = actor.State.Sight == marks[You] ? 4 : 24;
        var others = Actors.Where(other => other != actor && other.State.IsOnStage).ToList();
        return detours.Select(detour => (best + detour) * side)
            .MinBy(degrees => others.Sum(other => Intrusion(other, front + degrees)));

        // Metres by which a figure between subject and camera reaches into the picture.
        float Intrusion(Actor other, float yaw)
        {
            var back = -Compass.Ahead(yaw);
            var offset = other.Position - middle;
            var along = Vector3.Dot(offset, back);
            var depth = sizes[size].Metres - along;
            var edge = depth * MathF.Tan(float.DegreesToRadians(sizes[size].Lens) / 2) * HalfWidths + Clearance * other.Size;
            return along < 0.3f || depth < -0.2f ? 0 : MathF.Max(0, edge - (offset - back * along).Length());
        }
    }

    static Vector3 Middle(List<Mark> subjects) =>
        subjects.Aggregate(Vector3.Zero, (sum, subject) => sum + subject.Position) / subjects.Count;

    /// <param name="Reach">Metres below a face that are shown.</param>
    /// <param name="Metres">How far the camera is from one heroine, about.</param>
    /// <param name="Aperture">The f-number by which the background softens; 0 keeps it sharp.</param>
    sealed record Size(float Reach, float Fill, float Y, float Lens, float Pitch, float Metres, float Aperture = 0);

    /// <summary>The present shot and the lines of talk spoken in it.</summary>
    sealed record Coverage(float Start = -1, bool Holds = false, Mark? Speaker = null, int Lines = 0, Actor? CloseOn = null);
}
