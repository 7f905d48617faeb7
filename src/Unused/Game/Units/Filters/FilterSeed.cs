namespace Nerith.UI;

/// <summary>One criterion of a filter, with what the player has chosen for it.</summary>
/// <param name="uniq">The prefix of its key in the preferences, so that all seeds of a filter can share one
/// key.</param>
public abstract class FilterSeed(string uniq)
{
    /// <summary>Runs when the player has changed the choice, not after loading or resetting it.</summary>
    public Action? OnValueChange { get; set; }

    /// <summary>Whether anything is chosen. An inactive seed excludes nothing.</summary>
    public abstract bool IsActive { get; }

    public abstract void ResetFilter();

    public void Save(string key) => Write(uniq + key);

    /// <summary>Reads the stored choice. If nothing is stored, the choice stays.</summary>
    public void Load(string key)
    {
        if (Preferences.Game.Has(uniq + key))
            Read(uniq + key);
    }

    protected abstract void Write(string name);

    protected abstract void Read(string name);
}

/// <summary>A seed that can judge records of type <typeparamref name="T"/>.</summary>
public interface FilterMatch<in T>
{
    bool IsMatch(T data);
}

/// <summary>A seed that the player sets with a row of toggles.</summary>
public abstract class ChoiceFilterSeedBase(string uniq) : FilterSeed(uniq)
{
    public abstract Choices Choices { get; }

    public abstract bool IsChosen(int value);

    public void Click(int value)
    {
        Choose(value);
        OnValueChange?.Invoke();
    }

    protected abstract void Choose(int value);
}

/// <summary>A seed of which the player can choose any number of values.</summary>
public abstract class ListFilterSeedBase(string uniq) : ChoiceFilterSeedBase(uniq)
{
    readonly List<int> selectList = [];

    public override bool IsActive => selectList.Count > 0;

    public override bool IsChosen(int value) => selectList.Contains(value);

    public override void ResetFilter() => selectList.Clear();

    protected override void Choose(int value)
    {
        if (!selectList.Remove(value))
            selectList.Add(value);
    }

    protected override void Write(string name) => Preferences.Game.Set(name, NumberList.Write(selectList));

    protected override void Read(string name)
    {
        selectList.Clear();
        selectList.AddRange(NumberList.Read(Preferences.Game.GetString(name)));
    }
}
