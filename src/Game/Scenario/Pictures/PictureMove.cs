namespace Nerith.ADV;

/// <summary>The target of a picture's move. Null values stay as they are.</summary>
/// <param name="Location">Canvas units from the middle of the screen.</param>
/// <param name="Percent">Size in percent of the picture's own size.</param>
/// <param name="Anchor">The point around which the picture turns and grows, from the screen's upper left corner.</param>
public sealed record PictureMove(Vector2? Location = null, float? Percent = null, Vector2? Anchor = null,
    float? Angle = null)
{
    public float? Scale => Percent / 100;

    public Vector2? Pivot => Anchor / Canvas.Reference is { } share ? new(share.X, 1 - share.Y) : null;

    /// <summary>Reads a move from the parameters of a row; null if the keyword is not a move.</summary>
    public static PictureMove? Read(string keyword, string value) => keyword switch
    {
        "MOVE" or "MOVE_A" => Place(Utility.ParseVector(value)),
        "ROTATE" or "ROTATE_A" => new(Angle: Utility.Parse(value, 0f)),
        "ANCHOR" or "ANCHOR_A" => new(Anchor: Utility.ParseVector(value, 0, 0)),
        _ => null
    };

    static PictureMove Place(Vector3 to) => new(to.AsVector2(), to.Z);
}
