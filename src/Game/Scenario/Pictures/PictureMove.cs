namespace Nerith.ADV;

/// <summary>Where a picture is to go; what is not given stays.</summary>
/// <param name="Location">Units of the canvas from the middle of the screen.</param>
/// <param name="Percent">Of its natural size.</param>
/// <param name="Anchor">The point around which it turns and grows, from the screen's upper left corner.</param>
public sealed record PictureMove(Vector2? Location = null, float? Percent = null, Vector2? Anchor = null, float? Angle = null)
{
    public float? Scale => Percent / 100;

    public Vector2? Pivot => Anchor / Canvas.Reference is { } share ? new(share.X, 1 - share.Y) : null;

    /// <summary>None for a keyword that is not a move.</summary>
    public static PictureMove? Read(string keyword, string value) => keyword switch
    {
        "MOVE" or "MOVE_A" when Utility.ParseVector(value) is var to => new(to.AsVector2(), to.Z),
        "ROTATE" or "ROTATE_A" => new(Angle: Utility.Parse(value, 0f)),
        "ANCHOR" or "ANCHOR_A" => new(Anchor: Utility.ParseVector(value, 0, 0)),
        _ => null
    };
}
