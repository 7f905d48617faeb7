namespace Nerith.Engine;

/// <summary>
/// Marks an element whose content moves, grows and fades as a whole. While it is on and there is no graphics card, the
/// content is painted once in the background, and then only the picture is moved. What is seen lags a few frames
/// behind, so that the picture is finished when it is first needed. When it goes off, everything is painted in its
/// place again.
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
