using Nerith.UI;

namespace Nerith.General;

/// <summary>A downloaded picture with a value beside it.</summary>
public sealed class MaterialIcon : Component
{
    [Authored] readonly RawImage? iconImage = null;
    [Authored] readonly Text? valueText = null;

    public void SetMaterialIcon(string? path, string value)
    {
        if (iconImage is not null && !string.IsNullOrEmpty(path))
            ResourceLoader.AssetBundleLoadAsync<Texture>(path).WhereNotNull().Subscribe(picture =>
            {
                iconImage.Texture = picture;
                Node.WhenDestroyed(() => ResourceLoader.Release(picture));
            }).AddTo(this);
        SetValue(value);
    }

    public void SetValue(string value) => valueText?.Value = value;
}
