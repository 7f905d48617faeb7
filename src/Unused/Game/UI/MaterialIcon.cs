/*
 * Loads the picture through an AssetSlot and assigns it when it arrives; the value does not wait
 * for that. The slot is disposed with the component.
 */
namespace Nerith.General;

/// <summary>Shows a downloadable picture with a value.</summary>
public sealed class MaterialIcon : Component
{
    [Authored] readonly RawImage? iconImage = null;
    [Authored] readonly Text? valueText = null;

    readonly AssetSlot<Texture> picture = new();

    public void SetMaterialIcon(string? path, string value)
    {
        // Without a path no load starts, and only the value changes.
        if (iconImage is not null && !string.IsNullOrEmpty(path))
            picture.Load(path, loaded => iconImage.Texture = loaded);
        SetValue(value);
    }

    public void SetValue(string value) => valueText?.Value = value;

    protected override void OnDestroy() => picture.Dispose();
}
