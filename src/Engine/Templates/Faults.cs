namespace Nerith.Engine;

/// <summary>Collects what is wrong in an authored file, so that its author sees all of it at once.</summary>
sealed class Faults
{
    readonly List<string> list = [];

    public int Count => list.Count;

    /// <summary>Adds a fault, unless it is known: a part that is used many times has the same one each time.</summary>
    public void Add(string fault)
    {
        if (!list.Contains(fault))
            list.Add(fault);
    }

    public void Add(SourceLocation location, string text) => Add($"{location}: {text}");

    public void Add(TemplateException other)
    {
        foreach (var fault in other.Faults)
            Add(fault);
    }

    /// <summary>Runs a function. If it fails, adds the fault with its place and returns the default value.</summary>
    public T? Try<T>(SourceLocation location, Func<T> read)
    {
        try
        {
            return read();
        }
        catch (Exception error) when (error is FormatException or KeyNotFoundException)
        {
            Add(location, error.Message);
        }
        catch (TemplateException error)
        {
            Add(error);
        }
        return default;
    }

    public void Try(SourceLocation location, Action read) => Try(location, () =>
    {
        read();
        return true;
    });

    public void ThrowIfAny()
    {
        if (list.Count > 0)
            throw new TemplateException(list);
    }

    /// <summary>" (did you mean count?)" when one of the names looks like the wrong one, else nothing.</summary>
    public static string DidYouMean(string wrong, IEnumerable<string> names)
    {
        var near = names.Select(name => (Name: name, Distance: Distance(wrong.ToLowerInvariant(), name.ToLowerInvariant())))
            .Where(entry => entry.Distance <= Math.Max(1, Math.Min(wrong.Length, entry.Name.Length) / 3))
            .OrderBy(entry => entry.Distance)
            .FirstOrDefault().Name;
        return near is null ? "" : $" (did you mean {near}?)";
    }

    /// <summary>
    /// The number of letters that must be inserted, removed, changed or swapped with the next to turn one word into the
    /// other.
    /// </summary>
    static int Distance(string a, string b)
    {
        var table = new int[a.Length + 1, b.Length + 1];
        for (var i = 0; i <= a.Length; i++)
            for (var j = 0; j <= b.Length; j++)
            {
                if (i == 0 || j == 0)
                {
                    table[i, j] = i + j;
                    continue;
                }
                var change = table[i - 1, j - 1] + (a[i - 1] == b[j - 1] ? 0 : 1);
                table[i, j] = Math.Min(change, 1 + Math.Min(table[i - 1, j], table[i, j - 1]));
                if (i > 1 && j > 1 && a[i - 1] == b[j - 2] && a[i - 2] == b[j - 1])
                    table[i, j] = Math.Min(table[i, j], 1 + table[i - 2, j - 2]);
            }
        return table[a.Length, b.Length];
    }
}
