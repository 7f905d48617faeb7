namespace Nerith.Home;

/// <summary>Packs its hexagons that are shown into two columns, from the upper right downwards and without gaps.</summary>
[OnQuad]
public sealed class Honeycomb : Component, ILateUpdate
{
    /// <summary>From one tile to the next: to the other column, and down.</summary>
    [Authored] readonly Vector2 step = new(82, 47);

    public void LateUpdate()
    {
        var shown = 0;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            if (Node.Children[i] is not { ActiveSelf: true, Transform: Quadnode tile })
                continue;
            var position = -step * new Vector2(shown % 2, shown);
            shown++;
            if (tile.AnchoredPosition != position)
                tile.AnchoredPosition = position;
        }
    }
}
