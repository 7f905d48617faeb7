using Nerith.OvraEx;

namespace Nerith.EventMacro;

/// <summary>A picture of a thing that a script can exchange.</summary>
public sealed class PrefabTexture : Component
{
    [Authored] readonly Image? image = null;
    [Authored] readonly string commonPath = "Assets/AssetBundle/Graphics/Textures";

    /// <summary>Whether its pictures are downloaded ones.</summary>
    [Authored] readonly bool bundle = true;

    Texture? loaded;
    IDisposable? loading;

    /// <summary>The picture that was asked for last is the one that stays.</summary>
    public void Load(string path)
    {
        var address = $"{commonPath}/{path}";
        loading?.Dispose();
        loading = (bundle ? ResourceLoader.AssetBundleLoadAsync<Texture>(address) : ResourceLoader.LoadAsync<Texture>(address))
            .WhereNotNull().Subscribe(texture =>
            {
                Set(texture);
                Release();
                loaded = texture;
            });
    }

    public void Set(Texture? texture)
    {
        if (texture is not null)
            image.SetTexture(texture);
    }

    protected override void OnDestroy()
    {
        loading?.Dispose();
        Release();
    }

    void Release()
    {
        if (bundle)
            ResourceLoader.Release(loaded);
    }
}
