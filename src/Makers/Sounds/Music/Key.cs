namespace Nerith.Makers.Sounds;

/// <summary>A key: the pitch of its first degree and the steps of its scale.</summary>
sealed record Key(int Tonic, int[] Steps)
{
    static readonly Dictionary<string, int[]> scales = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11], ["minor"] = [0, 2, 3, 5, 7, 8, 10], ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
        ["lydian"] = [0, 2, 4, 6, 7, 9, 11], ["mixolydian"] = [0, 2, 4, 5, 7, 9, 10]
    };

    /// <summary>Reads "F# minor".</summary>
    public static Key Read(string tonic, string scale) =>
        "C D EF G A B".IndexOf(tonic[0]) is var pitch and >= 0 && tonic[1..] is "" or "#" or "b" && scales.TryGetValue(scale, out var steps)
            ? new Key((pitch + tonic[1..] switch { "#" => 1, "b" => 11, _ => 0 }) % 12, steps)
            : throw new FormatException($"\"{tonic} {scale}\" is not a key; write it like \"F# minor\" ({string.Join(", ", scales.Keys)})");

    public bool Has(int pitch) => Steps.Contains((pitch - Tonic + 12) % 12);

    /// <summary>The pitch of a degree, of which 1 is the tonic in the middle octave and 8 the next above.</summary>
    public int Pitch(int degree)
    {
        var (octave, step) = ((int)Math.Floor((degree - 1) / 7.0), ((degree - 1) % 7 + 7) % 7);
        return 60 + Tonic + octave * 12 + Steps[step];
    }
}
