using Nerith.EventMacroDebug;

namespace Nerith.ADV;

// Work that takes time raises a flag, and no row runs until all are down.
public sealed partial class ScenarioExecutor
{
    readonly HashSet<WaitKind> waits = [];

    public bool IsSelectWaiting { get; private set; }

    /// <summary>A choice has been offered, and no ACT row has come since.</summary>
    public bool IsSelectBlock { get; private set; }

    /// <summary>The names of the pending waits, for those who look for the cause of a halt.</summary>
    public string WaitingLog => string.Concat(waits.Order().Select(static kind => $"{kind},"));

    public bool IsWaiting() => waits.Count > 0;

    public bool IsWaiting(WaitKind kind) => waits.Contains(kind);

    public void StartWait(WaitKind kind)
    {
        if (EventMacroDebugWindow.DebugWait(kind))
            waits.Add(kind);
    }

    /// <summary>Camera, fades and animations are not waited for beyond any other end; a tap ends every wait.</summary>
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

/// <summary>What the script can stand still for.</summary>
public enum WaitKind { Both, ByTalk, ByWait, BySelect, ByCamera, ByFader, ByAnimation, ByDialog, ByClick, ByLoad, Last }
