namespace Nerith.UI;

/// <summary>As many gems as a rarity, in a layout that may close up to either side.</summary>
public sealed class RarityGems : Component
{
    public void Show(int rarity)
    {
        foreach (var (index, gem) in Node.Children.Index())
            gem.ActiveSelf = index < rarity;
    }
}
