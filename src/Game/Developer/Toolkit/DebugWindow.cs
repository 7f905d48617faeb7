namespace Nerith;

/// <summary>
/// A developer window over the running game. <see cref="OnGUI"/> draws it anew in every frame with the calls of a
/// <see cref="DebugRuntimeWindow"/>; it outlives scene changes and costs nothing once it is closed.
/// </summary>
public abstract class DebugWindow : Component, ILateUpdate
{
    // Over everything of the game, also the sparks where the player taps.
    const int Order = 700;

    DebugCells cells = null!;

    /// <summary>The cells of the window that is drawing itself.</summary>
    internal static DebugCells? Drawing { get; private set; }

    /// <summary>Opens a window, or gives the one that is open.</summary>
    public static T Open<T>() where T : DebugWindow, new()
    {
        if (Scenes.FindFirst<T>() is { } open)
            return open;
        var canvas = Canvas.Create(typeof(T).Name);
        canvas.Order = Order;
        Scenes.Keep(canvas.Node);
        return canvas.Node.Add<T>();
    }

    /// <summary>Closes the window, as its "x" does.</summary>
    public void Close() => Node.DestroyNow();

    protected abstract void OnGUI();

    protected override void OnCreate() => cells = new DebugCells(Node);

    public virtual void LateUpdate()
    {
        // Widths follow from the pass before, and the frame's height from the one before that: what is new is laid out
        // before it shows.
        if (DrawPass())
            for (var settling = 0; settling < 2 && IsAlive; settling++)
                DrawPass();
    }

    /// <summary>Draws the window's cells. Returns true when they are not the same cells as before.</summary>
    bool DrawPass()
    {
        Drawing = cells;
        cells.Begin();
        try
        {
            OnGUI();
        }
        finally
        {
            Drawing = null;
        }
        return IsAlive && cells.End();
    }
}
