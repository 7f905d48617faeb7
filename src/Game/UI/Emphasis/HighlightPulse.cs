namespace Nerith.UI;

/// <summary>
/// Draws attention to a control by a spreading ring and a moving arrow. The arrow points from below, where it covers no
/// text of the control; without room there, from above.
/// </summary>
[OnQuad]
public sealed class HighlightPulse : Component, IUpdate
{
    const float Period = 1.2f, Spread = 14, Nod = 10, ArrowRoom = 72;

    [Authored] readonly Graphic wave = null!;
    [Authored] readonly Quadnode arrow = null!;

    public void Update()
    {
        var frame = (Quadnode)Transform;
        var phase = (float)(Time.UnscaledNow % Period / Period);
        wave.Quad.SizeDelta = new(2 * Spread * phase);
        wave.Alpha = 1 - phase;
        var roomBelow = frame.Root.ToLocal(frame.ToWorld(new(0, frame.Rect.Y, 0))).Y - frame.Root.Rect.Y;
        var side = roomBelow < ArrowRoom ? 1 : -1;
        arrow.LocalScale = new(1, side, 1);
        arrow.AnchoredPosition = new(0, side * (frame.Height / 2 + Nod * (1 + MathF.Cos(phase * MathF.Tau) / 2)));
    }
}
