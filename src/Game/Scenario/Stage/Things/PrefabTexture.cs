using Nerith.OvraEx;

namespace Nerith.EventMacro;

/// <summary>A picture of a thing that a script can exchange.</summary>
public sealed class PrefabTexture : Component
{
    [Authored] readonly Image? image = null;
    [Authored] readonly string commonPath = "Assets/AssetBundle/Graphics/Textures";

    /// <summary>Whether its pictures are downloaded ones.</summary>
    [Authored] readonly bool bundle = true;

    readonly AssetSlot<Texture> picture = new();

    /// <summary>The picture that was asked for last is the one that stays.</summary>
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
