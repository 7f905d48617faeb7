namespace Nerith.Engine;

/// <summary>
/// A step that changes the picture of every base camera at a given moment, such as a blur over the whole game.
/// </summary>
public abstract class RenderFeature
{
    /// <summary>The active features, in the order in which they draw at the same moment.</summary>
    public static List<RenderFeature> All => all.Value;

    static readonly PerGame<List<RenderFeature>> all = new(static () => []);

    internal CommandList Commands { get; } = new();

    public DrawMoment Moment { get; set; } = DrawMoment.Things;

    /// <summary>Records the commands for this picture. If there are none, it costs nothing.</summary>
    protected internal abstract void Record(Camera camera, CommandList commands);
}
