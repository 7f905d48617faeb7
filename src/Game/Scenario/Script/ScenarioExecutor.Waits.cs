using Nerith.EventMacroDebug;

namespace Nerith.ADV;

// Waits. Each kind is a flag, and no row runs while any flag is set.
public sealed partial class ScenarioExecutor
{
    readonly HashSet<WaitKind> waits = [];

    public bool IsSelectWaiting { get; private set; }

    /// <summary>Whether a choice was offered and its first ACT row has not been reached yet.</summary>
    public bool IsSelectBlock { get; private set; }

    /// <summary>The names of the pending waits, for debugging.</summary>
    public string WaitingLog => string.Concat(waits.Order().Select(static kind => $"{kind},"));

    public bool IsWaiting() => waits.Count > 0;

    public bool IsWaiting(WaitKind kind) => waits.Contains(kind);

    public void StartWait(WaitKind kind)
    {
        if (EventMacroDebugWindow.DebugWait(kind))
            waits.Add(kind);
    }

    /// <summary>
    /// Ends a wait. The waits for camera, fades and animations end with any other wait, and a tap ends all waits.
    /// </summary>
    public void EndWait(WaitKind kind)
    {
        if (kind == WaitKind.ByClick)
            ResetWait();
        waits.ExceptWith([kind, WaitKind.ByCamera, WaitKind.ByFader, WaitKind.ByAnimation]);
    }

    public void ResetWait() => waits.Clear();

    public void ResetWait(WaitKind kind) => waits.Remove(kind);

    public void StartSelectWait() => IsSelectWaiting = true;

    public void EndSelectWait() => IsSelectWaiting = false;

    public void StartSelectBlock() => IsSelectBlock = true;
}

/// <summary>The kinds of waits that hold a script.</summary>
public enum WaitKind { Both, ByTalk, ByWait, BySelect, ByCamera, ByFader, ByAnimation, ByDialog, ByClick, ByLoad, Last }
