using Nerith.Makers.Shows;

namespace Nerith.Makers.Scenes;

/// <summary>
/// A verb of a scene's script with its time. Handlers take its words one by one; a word that is left over is a fault.
/// </summary>
sealed class SceneCall(ScriptLine line, IEnumerable<string> words, float time)
{
    readonly List<string> left = [.. words];

    public ScriptLine Line => line;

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

    /// <summary>Takes a word if it is there, and returns whether it was.</summary>
    public bool Says(string word) => left.Remove(word);

    /// <summary>Takes a word and the one after it, and returns the second; null if the word is not there.</summary>
    public string? After(string word)
    {
        var index = left.IndexOf(word);
        if (index < 0)
            return null;
        var next = left.ElementAtOrDefault(index + 1) ?? throw new FormatException($"a word is missing after \"{word}\"");
        left.RemoveRange(index, 2);
        return next;
    }

    public void CheckAllIsTaken()
    {
        if (Peek is { } stray)
            throw new FormatException($"\"{stray}\" means nothing here");
    }
}
