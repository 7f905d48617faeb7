namespace Nerith.Engine;

/// <summary>Components with a step in every frame. One that is removed during a pass is not called any more.</summary>
sealed class StepList<T> where T : class
{
    readonly List<T?> steps = [];
    readonly Dictionary<T, int> indices = new(ReferenceEqualityComparer.Instance);
    int holes;

    public void Add(T step)
    {
        indices[step] = steps.Count;
        steps.Add(step);
    }

    public void Remove(T step)
    {
        if (!indices.Remove(step, out var index))
            return;
        steps[index] = null;
        holes++;
    }

    public void Run(Action<T> call)
    {
        if (holes > 16 && holes > steps.Count / 2)
            Compact();
        // What is added during the pass takes part from the next frame on.
        for (int i = 0, count = steps.Count; i < count; i++)
            if (steps[i] is { } step)
                Guard.Run(call, step);
    }

    void Compact()
    {
        steps.RemoveAll(step => step is null);
        for (var i = 0; i < steps.Count; i++)
            indices[steps[i]!] = i;
        holes = 0;
    }
}
