namespace Nerith.Scenario.Timeline;

/// <summary>
/// Shows the picture of the current clip, and none between clips. The ease-in and ease-out of a clip fade its picture.
/// </summary>
public sealed class StillControlTrack : Track<StillControlClip, Still>
{
    protected override void Process(Still still, TrackFrame frame)
    {
        StillControlClip? shown = null;
        for (var i = 0; i < Clips.Count; i++)
            if (Clips[i].Weight > (shown?.Weight ?? 0))
                shown = Clips[i];
        var image = still.StillRawImage;
        still.Node.ActiveSelf = shown is not null;
        if (shown is null)
            return;
        image.Color = image.Color with { A = shown.Weight };
        image.Texture = shown.Texture;
        // Fill the screen; whatever extends beyond it is cut off.
        var size = new Vector2(shown.Texture.Width, shown.Texture.Height);
        var scale = ((Quadnode)still.Transform.Parent!).Rect.Size / size;
        still.StillQuadnode.SizeDelta = size * MathF.Max(scale.X, scale.Y);
    }
}

public sealed class StillControlClip : TrackClip
{
    [Authored] public Texture Texture { get; set; } = null!;
}
