namespace Nerith.UI;

/// <summary>
/// Holds every picture that the cells of a list have shown, until the list goes. There are only so many kinds of units,
/// and scrolling back finds them all still there.
/// </summary>
sealed class ListPictures : Component
{
    readonly Dictionary<(ItemIconType Kind, int Id), Texture?> held = [];
    readonly Dictionary<RawImage, (ItemIconType, int)> wanted = [];

    /// <summary>The image stays empty until the picture has come.</summary>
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
