namespace Nerith.HeartScope;

/// <summary>Switches for trying the board out. In the shipped game each reads false and keeps nothing.</summary>
public sealed class HeartScopeDebug
{
    public static HeartScopeDebug Instance { get; } = new();

    public bool IsSkipReleaseApi { get => false; set { } }
    public bool IsForceBoardClear { get => false; set { } }
    public bool IsForceFieldClear { get => false; set { } }
    public bool IsNodeReleasably { get => false; set { } }
    public bool IsUseDummyData { get => false; set { } }
}
