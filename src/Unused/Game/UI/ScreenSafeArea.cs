namespace Nerith.UI;

/// <summary>Makes an element as wide as the safe area of the window.</summary>
[OnQuad]
public sealed class ScreenSafeArea : Component
{
    public static Rect GetSafeArea() => CanvasEx.SafeArea;

    public void ApplySafeArea()
    {
        var quad = (Quadnode)Transform;
        var area = GetSafeArea();
        var width = Display.Current?.Width ?? CanvasEx.WIDTH;
        quad.AnchorMin = new(area.X / width, 0);
        quad.AnchorMax = new(area.Right / width, 1);
    }
}
