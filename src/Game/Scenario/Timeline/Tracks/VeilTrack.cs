namespace Nerith.Scenario.Timeline;

/// <summary>
/// Covers the picture with a colour, whose opacity is the weight of the clip, such as for a change of place or a flash.
/// </summary>
public sealed class VeilTrack : Track<VeilClip, Graphic>
{
    protected override void Process(Graphic veil, TrackFrame frame)
    {
        var sum = Vector4.Zero;
        for (var i = 0; i < Clips.Count; i++)
            sum += Clips[i].Weight * Clips[i].Color.ToVector();
        veil.Node.ActiveSelf = sum.W > 0;
        if (sum.W > 0)
            veil.Color = new Color(sum.X / sum.W, sum.Y / sum.W, sum.Z / sum.W, sum.W);
    }
}

public sealed class VeilClip : TrackClip
{
    [Authored] public Color Color { get; set; } = Color.Black;
}
