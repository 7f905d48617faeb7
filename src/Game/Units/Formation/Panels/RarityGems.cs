namespace Nerith.UI;

/// <summary>Shows as many of its child nodes as a unit has stars.</summary>
public sealed class RarityGems : Component
{
    public void Show(int rarity)
    {
        foreach (var (index, gem) in Node.Children.Index())
            gem.ActiveSelf = index < rarity;
    }
}
