namespace Nerith.UI;

/// <summary>Keeps atlases loaded as long as its object exists.</summary>
public sealed class SpriteAtlasUnload : Component
{
    [Authored] readonly string[] unloadSpriteAtlas = [];

    protected override void OnCreate()
    {
        foreach (var name in unloadSpriteAtlas)
            SpriteAtlasLoader.Register(name, null).AddTo(this);
    }
}
