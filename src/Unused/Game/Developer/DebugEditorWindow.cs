namespace Nerith;

/// <summary>The frame of a window of the authoring tool. The game opens none.</summary>
public class DebugEditorWindow
{
    protected DebugEditorWindow() { }

    Rect position { get; set; }

    /// <summary>The window's area in its own coordinates.</summary>
    protected Rect GUIPosition() => position with { X = 0, Y = 0 };

    protected static T? OpenInternal<T>() where T : DebugEditorWindow => null;
}
