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
    public static Key Read(string tonic, string scale)
    {
        var pitch = "C D EF G A B".IndexOf(tonic[0]);
        var accidental = tonic[1..];
        if (pitch < 0 || accidental is not ("" or "#" or "b") || !scales.TryGetValue(scale, out var steps))
            throw new FormatException(
                $"\"{tonic} {scale}\" is not a key; write it like \"F# minor\" ({string.Join(", ", scales.Keys)})");
        var shift = accidental switch { "#" => 1, "b" => 11, _ => 0 };
        return new Key((pitch + shift) % 12, steps);
    }

    public bool Has(int pitch) => Steps.Contains((pitch - Tonic + 12) % 12);

    /// <summary>The pitch of a degree, of which 1 is the tonic in the middle octave and 8 the next above.</summary>
    public int Pitch(int degree)
    {
        var octave = (int)Math.Floor((degree - 1) / 7.0);
        var step = ((degree - 1) % 7 + 7) % 7;
        return 60 + Tonic + octave * 12 + Steps[step];
    }
}
