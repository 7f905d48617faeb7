namespace Nerith.Engine;

/// <summary>A piece of a texture that images show.</summary>
/// <param name="Area">Its pixels, counted from the texture's lower left corner.</param>
/// <param name="Pivot">The point that stands for the whole, as shares of the size.</param>
/// <param name="Border">Pixels at the edges that keep their size when the sprite is stretched.</param>
/// <param name="Density">Pixels for one unit of the interface.</param>
public sealed record Sprite(
    Texture Texture, Rect Area, Vector2 Pivot = default, Insets Border = default, string Name = "", float Density = 1)
{
    public Sprite(Texture texture) : this(texture, new Rect(0, 0, texture.Width, texture.Height), Name: texture.Name) { }

    public bool HasBorder => Border != default;

    /// <summary>In units of the interface.</summary>
    public Vector2 Size => Area.Size / Density;

    /// <summary>The area as shares of the texture, from its lower left corner.</summary>
    public Rect TextureArea =>
        new(Area.X / Texture.Width, Area.Y / Texture.Height, Area.Width / Texture.Width, Area.Height / Texture.Height);
}
