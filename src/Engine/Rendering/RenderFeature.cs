namespace Nerith.Engine;

/// <summary>Something that is done to the picture of every base camera at a moment, such as a blur over the whole game.</summary>
public abstract class RenderFeature
{
    /// <summary>Those in use, in the order in which they draw at the same moment.</summary>
    public static List<RenderFeature> All => all.Value;

    static readonly PerGame<List<RenderFeature>> all = new(static () => []);

    internal CommandList Commands { get; } = new();

    public DrawMoment Moment { get; set; } = DrawMoment.Things;

    /// <summary>Records what is to be done this time; nothing costs nothing.</summary>
    protected internal abstract void Record(Camera camera, CommandList commands);
}
