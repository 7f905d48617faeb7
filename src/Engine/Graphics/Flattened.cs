namespace Nerith.Engine;

/// <summary>
/// Says that all that stands on its element moves, grows and fades as a whole. While it is on, a processor that paints does so once
/// and beside the game, and afterwards only moves the picture. What is seen lags a few frames behind, so that the picture is
/// finished when it is first needed; after that, all is painted in its place again.
/// </summary>
public sealed class Flattened : Component
{
    internal FlatPicture Picture { get; } = new();

    protected override void OnEnable()
    {
        Picture.Remember(Node);
        InterfaceLayer.MarkChanged();
    }

    protected override void OnDisable()
    {
        Picture.Dispose();
        InterfaceLayer.MarkChanged();
    }
}
