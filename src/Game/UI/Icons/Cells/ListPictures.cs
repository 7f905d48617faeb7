namespace Nerith.UI;

/// <summary>
/// Keeps all pictures that the cells of a list have shown until the list is destroyed, so that they are there when the
/// player scrolls back. Their number is limited by the kinds of units.
/// </summary>
sealed class ListPictures : Component
{
    readonly Dictionary<(ItemIconType Kind, int Id), Texture?> held = [];
    readonly Dictionary<RawImage, (ItemIconType, int)> wanted = [];

    /// <summary>Shows a picture. The image is empty until the picture is loaded.</summary>
    public void Show(RawImage image, ItemIconType kind, int id)
    {
        wanted[image] = (kind, id);
        if (held.TryAdd((kind, id), null))
            Load((kind, id));
        image.Texture = held[(kind, id)];
    }

    protected override void OnDestroy()
    {
        foreach (var (kind, id) in held.Keys)
            ItemIconManager.UnloadIcon(kind, id, this);
    }

    void Load((ItemIconType Kind, int Id) picture) => ItemIconManager.LoadSprite(picture.Kind, picture.Id, this).Subscribe(sprite =>
    {
        held[picture] = sprite?.Texture;
        foreach (var (image, wish) in wanted)
            if (wish == picture)
                image.Alive()?.Texture = sprite?.Texture;
    });
}
