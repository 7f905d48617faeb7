namespace Nerith.UI;

/// <summary>
/// The medal behind a player's place: gold, silver or bronze for the first three, whose row has the same colour.
/// </summary>
public sealed class PodiumMedal : Component
{
    [Authored] readonly Shape podium = null!;

    public void Show(int rank)
    {
        var hasMedal = rank is >= 1 and <= 3;
        podium.Node.ActiveSelf = hasMedal;
        if (hasMedal)
            podium.Style = $"podium{rank}";
        Node.Get<Shape>()!.Style = hasMedal ? $"medal{rank}" : "medal";
    }
}
