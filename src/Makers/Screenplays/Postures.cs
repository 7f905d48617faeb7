using Nerith.Makers.Figures;

namespace Nerith.Makers.Screenplays;

/// <summary>How figures of stories stand by themselves, from Scenario/Postures.txt.</summary>
sealed class Postures
{
    const string Calm = "calm", Joy = "joy", Listening = "listen", Holding = "holding", Others = "others";

    readonly Dictionary<string, string> moods = [];
    readonly HashSet<string> alike = [];
    readonly Dictionary<(string Who, string Mood), string[]> postures = [];
    readonly Dictionary<(string Who, string Face), string[]> acts = [];
    readonly Dictionary<string, string> answers = [];
    readonly Dictionary<(string Who, string Face), string> bearings = [];

    public Postures(string content, IReadOnlyDictionary<string, string> faces, IReadOnlyDictionary<string, Gesture> motions) =>
        TextLine.ReadEach(TableIn(content), line =>
        {
            switch (line.Words)
            {
                case ["mood", var mood, .. var shown]:
                    foreach (var face in shown)
                        moods.Add(faces.Named(face, "face"), mood);
                    break;
                case ["alike", .. var stances]:
                    alike.UnionWith(stances);
                    break;
                case ["stand", var who, var mood, .. { Length: > 0 } stances]:
                    if (Array.Find(stances, stance => !motions.Named(stance, "motion").Loops) is { } brief)
                        throw new FormatException($"\"{brief}\" doesn't last");
                    postures.Add((who, mood), stances);
                    break;
                case ["act", var who, var face, .. { Length: > 0 } gestures]:
                    foreach (var gesture in gestures)
                        motions.Named(gesture, "motion");
                    acts.Add((who, faces.Named(face, "face")), gestures);
                    break;
                case ["answer", var face, .. { Length: > 0 } felt]:
                    foreach (var feeling in felt)
                        answers.Add(faces.Named(feeling, "face"), faces.Named(face, "face"));
                    break;
                case ["bear", var who, var motion, .. { Length: > 0 } felt]:
                    motions.Named(motion, "motion");
                    foreach (var feeling in felt)
                        bearings.Add((who, faces.Named(feeling, "face")), motion);
                    break;
                default:
                    throw new FormatException("a line reads \"mood NAME FACE …\", \"alike MOTION …\", \"stand WHO MOOD MOTION …\", "
                        + "\"act WHO FACE MOTION …\", \"answer FACE FACE …\" or \"bear WHO MOTION FACE …\"");
            }
        });

    public static string TableIn(string content) => Path.Combine(content, "Scenario", "Postures.txt");

    /// <summary>Whether two who stand so side by side look like twins. Everybody has an idle bearing of her own.</summary>
    public bool AreAlike(string? one, string? other) =>
        one == other
            ? one != CastMember.Idle
            : one is not null && other is not null && alike.Contains(one) && alike.Contains(other);

    /// <summary>What the body does as a feeling comes over somebody; nothing for those that only the face shows.</summary>
    public string[] ActsOf(CastMember actor) =>
        acts.GetValueOrDefault((actor.Key, actor.Face ?? "")) ?? acts.GetValueOrDefault((Others, actor.Face ?? "")) ?? [];

    /// <summary>The face with which a calm listener takes in what a speaker feels; null if she keeps her own.</summary>
    public string? AnswerOf(CastMember listener, string? felt) =>
        moods.GetValueOrDefault(listener.Face ?? "", Calm) is Calm or Joy && answers.GetValueOrDefault(felt ?? "") is { } answer && answer != listener.Face
            ? answer : null;

    /// <summary>What somebody's bearing becomes as she feels so; her arms and shoulders tell it.</summary>
    public string BearingOf(string who, string? face) =>
        bearings.GetValueOrDefault((who, face ?? "")) ?? bearings.GetValueOrDefault((Others, face ?? "")) ?? CastMember.Idle;

    /// <summary>The postures that suit a figure's face and what she holds, in the order in which she takes them.</summary>
    /// <param name="hold">The pose in which she holds something.</param>
    public string[] For(CastMember actor, string? hold, bool listens)
    {
        var mood = moods.GetValueOrDefault(actor.Face ?? "", Calm);
        return Find(hold) ?? Find(hold is null ? null : Holding)
            ?? (listens && mood is Calm or Joy ? [.. Find(Listening)!.Union(Find(mood)!)] : Find(mood)!);

        string[]? Find(string? condition) =>
            condition is null ? null : postures.GetValueOrDefault((actor.Key, condition)) ?? postures.GetValueOrDefault((Others, condition));
    }
}
