/*
 * Serves as queue and stack over one list: Enqueue and Push both add at the end, Dequeue takes
 * from the front and Pop from the end. After Sort, Dequeue therefore yields the slowest command
 * and Pop the fastest.
 */
using System.Diagnostics.CodeAnalysis;

namespace Nerith.Battle;

/// <summary>The commands of one action.</summary>
public sealed class InputList
{
    readonly List<IInput> inputs = [];

    /// <summary>The slowest first.</summary>
    public static IComparer<IInput> Comparer { get; } = Comparer<IInput>.Create(static (x, y) => x.SPD - y.SPD);

    public int Count => inputs.Count;

    public IInput this[int index] => inputs[index];

    public void Enqueue(IInput command) => inputs.Add(command);

    public void Push(IInput input) => inputs.Add(input);

    public bool Dequeue([NotNullWhen(true)] out IInput? input) => Take(0, out input);

    public bool Dequeue() => Dequeue(out _);

    public bool Pop([NotNullWhen(true)] out IInput? input) => Take(Count - 1, out input);

    public bool Pop() => Pop(out _);

    /// <summary>
    /// List.Sort is not stable, so commands of equal SPD may change places.
    /// </summary>
    public void Sort() => inputs.Sort(Comparer);

    public void Reset() => inputs.Clear();

    bool Take(int index, [NotNullWhen(true)] out IInput? input)
    {
        // An index outside the list gives null, which covers Pop on an empty list, where the index
        // is -1.
        input = inputs.ElementAtOrDefault(index);
        if (input is not null)
            inputs.RemoveAt(index);
        return input is not null;
    }
}
