using Nerith.UI;

namespace Nerith.General;

/// <summary>A downloaded picture with a value beside it.</summary>
public sealed class MaterialIcon : Component
{
    [Authored] readonly RawImage? iconImage = null;
    [Authored] readonly Text? valueText = null;

    readonly SerialDisposable load = new();
    Texture? held;

    public void SetMaterialIcon(string? path, string value)
    {
        if (iconImage is not null && !string.IsNullOrEmpty(path))
            load.Disposable = ResourceLoader.AssetBundleLoadAsync<Texture>(path).WhereNotNull().Subscribe(picture =>
            {
                ResourceLoader.Release(held);
                iconImage.Texture = held = picture;
            });
        SetValue(value);
    }

    public void SetValue(string value) => valueText?.Value = value;

    protected override void OnDestroy()
    {
        load.Dispose();
        ResourceLoader.Release(held);
    }
}
