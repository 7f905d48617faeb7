/*
 * Loads an item's picture from a path and shows it in a raw image. The setters turn an id into a
 * path for Show, which first clears the old picture and disposes its load, so that one icon
 * follows one load at a time.
 */
namespace Nerith.UI;

/// <summary>Shows the picture of an item without a frame.</summary>
[OnQuad]
public sealed class ImageIcon : Component
{
    [Authored] readonly RawImageEx iconImage = null!;

    PictureLoad? load;

    public void SetWeaponImage(int id) => Show(AssetPath.ToWeaponIconTexturePath(id));

    public void SetArmorImage(int id) => Show(AssetPath.ToArmorIconTexturePath(id));

    public void SetItemImage(int id) => Show(AssetPath.ToItemIconTexturePath(id));

    public void SetMaterialImage(int id) => Show(AssetPath.ToMaterialIconTexturePath(id));

    public void SetSkillImage(int id) => Show(AssetPath.ToSkillIconTexturePath(id));

    public void SetPassiveSkillImage(int id) => Show(AssetPath.ToPassiveSkillIconLargeTexturePath(id));

    public void Clear()
    {
        iconImage.Texture = null;
        // The field keeps the disposed load, so a later Clear or OnDestroy calls Dispose on it
        // again.
        load?.Dispose();
    }

    public void Show(string path)
    {
        Clear();
        load = new PictureLoad(LoadType.AssetBundle, path, iconImage.SetTexture);
    }

    protected override void OnDestroy() => Clear();
}
