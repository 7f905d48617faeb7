namespace Nerith.Robot;

/// <summary>Finds the texts of a dialog or a screen that a player could not read whole.</summary>
public static class Legibility
{
    /// <summary>Units by which a text may miss its room before that counts: outlines and rounding.</summary>
    const float Tolerance = 2;

    public static IEnumerable<string> FaultsOf(Scenode root) =>
        from text in root.AllBelow<Text>()
        where text.Node.ActiveInHierarchy && text.Value.Length > 0
        let fault = IsCut(text) ? "is cut" : Spills(text) ? "overflows" : null
        where fault is not null
        select $"\"{text.Value}\" ({text.Node.Name}) {fault}";

    /// <summary>The same for everything that is open.</summary>
    public static IEnumerable<string> Faults() => Scenes.All.SelectMany(scene => scene.Roots).SelectMany(FaultsOf);

    static bool IsCut(Text text) => text.LinesShown.LastOrDefault()?.EndsWith('…') == true && !text.Value.EndsWith('…');

    static bool Spills(Text text) => text is { Overflow: Overflow.Spill, Wraps: true, Quad.Height: > 0 }
        && text.LinesShown.Skip(1).Any() && text.DesiredSizeFor(1)?.Preferred > text.Quad.Height + Tolerance;
}
