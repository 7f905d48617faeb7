using System.ComponentModel;

namespace Nerith.Gacha;

/// <summary>What a developer may do about the draws of the gacha.</summary>
[Category("Gacha")]
public sealed class GachaDevopts
{
    public static GachaDevopts Instance { get; } = new();

    [DisplayName("Gacha Debug Window")]
    public void Disable() => DebugWindow.Open<GachaDebugWindow2>();
}
