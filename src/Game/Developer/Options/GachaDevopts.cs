namespace Nerith.Gacha;

/// <summary>What a developer may do about the draws of the gacha.</summary>
public sealed class GachaDevopts
{
    public static GachaDevopts Instance { get; } = new();

    /// <summary>Puts a draw's chances out of force: its window decides instead.</summary>
    public void Disable() => DebugWindow.Open<GachaDebugWindow2>();
}
