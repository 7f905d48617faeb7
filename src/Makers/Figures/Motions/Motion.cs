namespace Nerith.Makers.Figures.Motions;

/// <summary>A movement as a few poses in time; <see cref="MotionReader"/> says how it is written.</summary>
sealed class Motion(string name, float length, bool isLoop)
{
    public const string CalmFace = "calm";

    /// <summary>Seconds that a face takes to change.</summary>
    const float FaceSeconds = 0.12f;

    public string Name => name;
    public float Length => length;
    public bool IsLoop => isLoop;

    /// <summary>
    /// Whether the figure walks on the spot: its feet then move evenly between keys instead of stepping.
    /// </summary>
    public bool Travels { get; init; }

    public Dictionary<Channel, Track> Tracks { get; } = [];
    public List<float> Impacts { get; } = [];
    public List<(float From, float To)> Trails { get; } = [];

    /// <summary>The expressions of the face, by the time at which each is complete.</summary>
    public SortedList<float, string> Faces { get; } = [];

    public float[] At(Channel channel, float time) => Tracks.GetValueOrDefault(channel)?.At(time) ?? [];

    public Footing FootAt(Channel foot, float time) => Travels || !Tracks.TryGetValue(foot, out var track)
        ? Footing.Of(new(time, At(foot, time)))
        : track.StepAt(time);

    /// <summary>The weight of an expression at a time, from 0 to 1.</summary>
    public float FaceAt(string expression, float time) => Faces.Aggregate(0f, (shown, face) =>
        float.Lerp(shown, face.Value == expression ? 1 : 0, Easing.Step(face.Key - FaceSeconds, face.Key, time)));

    public void Set(Channel channel, Key key)
    {
        if (!Tracks.TryGetValue(channel, out var track))
        {
            track = new() { Period = IsLoop ? Length : null };
            Tracks.Add(channel, track);
        }
        track.Set(key);
    }
}
