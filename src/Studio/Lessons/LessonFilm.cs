using Nerith.Studio.Pictures;

namespace Nerith.Studio.Lessons;

/// <summary>A film of a heroine at her lessons.</summary>
/// <param name="Name">The file's name in Movie/Training. If it ends in "_", the heroine's number is added.</param>
/// <param name="Turn">Degrees by which heroine and cameras are turned on the stage.</param>
sealed record LessonFilm(string Name, string Heroine, string Stage, string Mood, float Turn)
{
    public List<LessonShot> Shots { get; } = [];

    /// <summary>Lessons.txt explains the columns.</summary>
    public static List<LessonFilm> ReadAll(string table)
    {
        List<LessonFilm> films = [];
        TextLine.ReadEach(table, line =>
        {
            if (line.Indent == 0)
                films.Add(line.Words is [var name, var heroine, var stage, var mood, var turn]
                    ? new(name, heroine, stage, mood, turn.ToNumber())
                    : throw new FormatException($"a film has 5 columns, not {line.Words.Length}"));
            else if (line.Words is [var clip, var hands, .. var numbers]
                     && Array.ConvertAll(numbers, Wording.ToNumber) is
                         [var start, var seconds, var around, var above, var roll, var span, var x, var y, var drift])
                films[^1].Shots.Add(new(clip, hands == "armed", start, seconds, new(around, above, roll), span,
                    new(x, y), drift));
            else
                throw new FormatException($"a shot has 11 columns, not {line.Words.Length}");
        });
        return films;
    }
}

/// <param name="Drift">Degrees by which the camera moves around the heroine during the shot.</param>
sealed record LessonShot(string Clip, bool IsArmed, float Start, float Seconds, Vector3 Camera, float Span,
    Vector2 Position, float Drift)
{
    /// <summary>The camera's view at a point of the shot, from 0 to 1.</summary>
    public Shot At(float share) => new(Clip, Start, "calm", Camera + new Vector3(Drift * share, 0, 0), Span, Position);
}
