namespace Nerith.UI;

/// <summary>Keeps atlases loaded for as long as its screen lives.</summary>
public sealed class SpriteAtlasUnload : Component
{
    [Authored] readonly string[] unloadSpriteAtlas = [];

    protected override void OnCreate()
    {
        foreach (var name in unloadSpriteAtlas)
            SpriteAtlasLoader.Register(name, null).AddTo(this);
    }
}
