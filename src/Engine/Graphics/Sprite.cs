namespace Nerith.Engine;

/// <summary>A piece of a texture that images show.</summary>
/// <param name="Area">Its pixels, counted from the texture's lower left corner.</param>
/// <param name="Pivot">The point that stands for the whole, as shares of the size.</param>
/// <param name="Border">Pixels at the edges that keep their size when the sprite is stretched.</param>
public sealed record Sprite(Texture Texture, Rect Area, Vector2 Pivot = default, Insets Border = default, string Name = "")
{
    public Sprite(Texture texture) : this(texture, new Rect(0, 0, texture.Width, texture.Height), Name: texture.Name) { }

    public bool HasBorder => Border != default;

    /// <summary>The area as shares of the texture, from its lower left corner.</summary>
    public Rect TextureArea => new(Area.X / Texture.Width, Area.Y / Texture.Height, Area.Width / Texture.Width, Area.Height / Texture.Height);
}

/// <summary>Sprites that are found by their name.</summary>
public sealed class SpriteAtlas(string name, IEnumerable<Sprite> sprites)
{
    readonly Dictionary<string, Sprite> byName = sprites.ToDictionary(sprite => sprite.Name);

    public string Name { get; } = name;

    public IReadOnlyCollection<Sprite> Sprites => byName.Values;

    /// <summary>The sprite of a name, or null.</summary>
    public Sprite? this[string sprite] => byName.GetValueOrDefault(sprite);
}
