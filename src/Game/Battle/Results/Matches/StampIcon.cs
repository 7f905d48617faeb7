using Nerith.UI;

namespace Nerith.Battle;

/// <summary>A cheer: a heroine's face and what she calls. The heroines take turns.</summary>
public sealed class StampIcon : Component
{
    [Authored] readonly HeroineIcon face = null!;
    [Authored] readonly Text words = null!;

    /// <summary>By the stamp's id, from 1.</summary>
    [Authored] readonly string[] calls = [];

    public void SetStamp(int id)
    {
        var heroines = MasterData.GetMHeroineAll();
        face.SetHeroine(heroines[(id - 1) % heroines.Count]);
        words.Value = calls[(id - 1) % calls.Length];
    }
}
