using Nerith.OvraEx;

namespace Nerith.EventMacro;

/// <summary>A picture of an object that scripts can replace.</summary>
public sealed class PrefabTexture : Component
{
    [Authored] readonly Image? image = null;
    [Authored] readonly string commonPath = "Assets/AssetBundle/Graphics/Textures";

    /// <summary>Whether the pictures are in the downloaded assets.</summary>
    [Authored] readonly bool bundle = true;

    readonly AssetSlot<Texture> picture = new();

    /// <summary>Loads and shows a picture. Of several requests, the last one counts.</summary>
    public void Load(string path)
    {
        var address = $"{commonPath}/{path}";
        if (bundle)
            picture.Load(address, Set);
        else
            ResourceLoader.LoadAsync<Texture>(address).Subscribe(Set).AddTo(this);
    }

    public void Set(Texture? texture)
    {
        if (texture is not null)
            image.SetTexture(texture);
    }

    protected override void OnDestroy() => picture.Dispose();
}
