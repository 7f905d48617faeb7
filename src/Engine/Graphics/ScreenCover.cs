namespace Nerith.Engine;

/// <summary>
/// Marks an object that hides the whole display, as a loading screen does. While one is on, neither cameras nor the
/// interface below it are drawn, which leaves the processor to the loads.
/// </summary>
public sealed class ScreenCover : Component
{
    static readonly List<ScreenCover> active = [];

    internal static bool IsUp => active.Count > 0;

    protected override void OnEnable() => active.Add(this);

    protected override void OnDisable() => active.Remove(this);
}
