using Nerith.Makers.Shows;

namespace Nerith.Makers.Scenes;

/// <summary>A line at its time. Its words are taken one by one; what nobody has taken is a fault.</summary>
sealed class Call(Cue cue, IEnumerable<string> words, float time)
{
    readonly List<string> left = [.. words];

    public Cue Cue => cue;

    public float Time => time;

    public string? Peek => left.FirstOrDefault();

    public string Next(string what)
    {
        var word = Peek ?? throw new FormatException($"{what} is missing");
        left.RemoveAt(0);
        return word;
    }

    public IEnumerable<string> Rest()
    {
        while (Peek is not null)
            yield return Next("a word");
    }

    /// <summary>Takes a word, wherever it stands.</summary>
    public bool Says(string word) => left.Remove(word);

    public void CheckAllIsTaken()
    {
        if (Peek is { } stray)
            throw new FormatException($"\"{stray}\" means nothing here");
    }
}
