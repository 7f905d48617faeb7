namespace Nerith.Engine;

/// <summary>Runs the layouts whose rule, content or size has changed.</summary>
static class LayoutPass
{
    // A layout that changes something above it needs another round. Two that contradict each other would never end.
    const int MostRounds = 10;

    static readonly List<Layout> marked = [];
    static readonly List<Layout> round = [];
    static readonly PriorityQueue<Layout, int> due = new();
    static int axis;
    static Layout? running;

    public static bool IsRunning { get; private set; }

    /// <summary>The number of the running pass; 0 outside of passes. Desired sizes hold for one pass.</summary>
    public static int Number { get; private set; }

    static int passes;

    /// <summary>Marks a layout whose content or rule has changed.</summary>
    public static void MarkChanged(Layout layout)
    {
        layout.HasChanged = true;
        Mark(layout);
    }

    /// <summary>Marks a layout whose element may have got another size.</summary>
    public static void MarkSize(Layout layout)
    {
        if (!IsRunning)
            Mark(layout);
        else if (layout == running)
            return;
        else if (HasHadItsTurn(layout) || HasWidthChangedTooLate(layout))
            MarkChanged(layout);
        else
            Enqueue(layout);
    }

    static bool HasHadItsTurn(Layout layout) => running is not null && TurnOf(layout) <= running.Turn;

    /// <summary>
    /// Whether the pass over heights has changed the layout's width. Only the next round can use that width.
    /// </summary>
    static bool HasWidthChangedTooLate(Layout layout) => axis == 1 && layout.Quad.Rect.Width != layout.LaidSize.X;

    public static void Run()
    {
        if (IsRunning)
            return;
        IsRunning = true;
        for (var i = 0; marked.Count > 0; i++)
        {
            if (i == MostRounds)
            {
                Log.Warn($"The layout {marked[0]} does not come to rest: something in it contradicts it.");
                Forget();
                break;
            }
            RunRound();
        }
        IsRunning = false;
        Number = 0;
    }

    static void RunRound()
    {
        foreach (var layout in marked)
        {
            layout.IsMarked = false;
            if (layout.IsActive && (layout.HasChanged || layout.Quad.Rect.Size != layout.LaidSize))
                Enqueue(layout);
            layout.HasChanged = false;
        }
        marked.Clear();
        RunPass(0);
        foreach (var layout in round)
            Enqueue(layout);
        RunPass(1);
        foreach (var layout in round)
        {
            layout.IsLaid = false;
            layout.LaidSize = layout.Quad.Rect.Size;
        }
        round.Clear();
    }

    static void RunPass(int along)
    {
        axis = along;
        Number = ++passes;
        while (due.TryDequeue(out var layout, out var turn))
        {
            layout.IsDue = false;
            if (!layout.IsActive)
                continue;
            if (!layout.IsLaid)
            {
                layout.IsLaid = true;
                round.Add(layout);
            }
            layout.Turn = turn;
            running = layout;
            Guard.Run(static layout => layout.Set(axis), layout);
            running = null;
            layout.LaidSize = layout.Quad.Rect.Size;
        }
    }

    static void Mark(Layout layout)
    {
        if (layout.IsMarked)
            return;
        layout.IsMarked = true;
        marked.Add(layout);
    }

    static void Enqueue(Layout layout)
    {
        if (layout.IsDue)
            return;
        layout.IsDue = true;
        due.Enqueue(layout, TurnOf(layout));
    }

    /// <summary>The order in a pass: layouts higher up come first, and on one element those that size it.</summary>
    static int TurnOf(Layout layout)
    {
        var depth = 0;
        for (var node = layout.Node.Parent; node is not null; node = node.Parent)
            depth++;
        return depth * 2 + layout.Rank;
    }

    static void Forget()
    {
        foreach (var layout in marked)
        {
            layout.IsMarked = false;
            layout.HasChanged = false;
        }
        marked.Clear();
    }
}
