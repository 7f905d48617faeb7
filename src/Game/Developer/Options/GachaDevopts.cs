namespace Nerith.Gacha;

/// <summary>What a developer may do about the draws of the gacha.</summary>
public sealed class GachaDevopts
{
    public static GachaDevopts Instance { get; } = new();

    /// <summary>Opens the window that decides the result of a draw in place of chance.</summary>
    public void Disable() => DebugWindow.Open<GachaDebugWindow2>();
}
