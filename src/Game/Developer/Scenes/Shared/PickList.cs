using Nerith.UI;

namespace Nerith.Developer;

/// <summary>A list of anything: what is typed above it narrows it down, and a tap chooses.</summary>
public sealed class PickList : Component
{
    [Authored] readonly TextField search = null!;
    [Authored] readonly CellList list = null!;

    List<Entry> entries = [], found = [];
    Entry? chosen;

    /// <param name="choose">Called at every tap, also at one on the entry that is chosen already.</param>
    public void Show<T>(IEnumerable<T> things, Func<T, string> name, Action<T> choose)
    {
        entries = [.. things.Select(thing => new Entry(name(thing), () => choose(thing)))];
        chosen = null;
        search.Value = "";
        Find("");
    }

    /// <summary>Chooses the entry so many places further on, and begins anew after the last.</summary>
    public void Step(int by)
    {
        if (found.Count == 0)
            return;
        var index = chosen is null ? -1 : found.IndexOf(chosen);
        Choose(found[index < 0 ? 0 : (index + by + found.Count) % found.Count]);
    }

    void Find(string words)
    {
        found = [.. entries.Where(entry => entry.Name.Contains(words, StringComparison.OrdinalIgnoreCase))];
        list.Show<PickRow>(found.Count, (row, index) =>
        {
            var entry = found[index];
            row.Show(entry.Name, entry == chosen, () => Choose(entry));
        });
    }

    void Choose(Entry entry)
    {
        chosen = entry;
        list.Refresh();
        entry.Choose();
    }

    sealed record Entry(string Name, Action Choose);
}

public sealed class PickRow : Component
{
    [Authored] readonly Text label = null!;

    Action? pressed;

    public void Show(string name, bool isChosen, Action press)
    {
        label.Value = name;
        Node.Get<Button>()!.LooksSelected = isChosen;
        pressed = press;
    }

    void Press() => pressed?.Invoke();
}
