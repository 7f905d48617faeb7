using System.Globalization;

namespace Nerith.UI;

/// <summary>A badge for each heroine who has risen, and an icon for each reward.</summary>
public sealed class HeroineLvUpView : UIView
{
    [Authored] readonly Text text = null!;
    [Authored] readonly HeroineMiniCharacter heroineBUCPrefab = null!;
    [Authored] readonly ItemIcon itemIconPrefab = null!;

    public void Set(HeroineLvUpArgument argument)
    {
        foreach (var (heroine, level, gained) in argument.HeroineData)
        {
            var badge = heroineBUCPrefab.Another();
            badge.Icon.SetHeroine(heroine);
            badge.SetLevel(level, gained);
        }
        foreach (var (type, id, quantity) in argument.RewardTypes.Zip(argument.IDs, argument.Quantities))
        {
            var icon = itemIconPrefab.Another();
            icon.SetItem(type, id);
            if (quantity > 1)
                icon.SetQuantity(quantity, immediate: true);
            else
                icon.DisableQuantity();
        }
        var names = argument.HeroineData.Select(static rise => HeroineUtility.GetPersonalName(rise.Heroine.Id));
        // Not every level brings something.
        var hasRewards = argument.RewardTypes.Count > 0;
        var message = hasRewards ? Word.HEROINE_LEVEL_UP_MESSAGE : Word.HEROINE_LEVEL_UP_ALONE;
        text.Value = string.Format(CultureInfo.InvariantCulture, message, string.Join('・', names));
        itemIconPrefab.Node.Parent!.ActiveSelf = hasRewards;
        ShrinkToFit(heroineBUCPrefab);
        ShrinkToFit(itemIconPrefab);
    }

    /// <summary>Scales the row of a template's copies down if it is wider than the screen.</summary>
    static void ShrinkToFit(Component original)
    {
        var row = (Quadnode)original.Transform.Parent!;
        row.LayOutNow();
        row.LocalScale = new Vector3(MathF.Min(1, ((Quadnode)row.Parent!).Width / row.Width));
    }
}

/// <summary>A heroine's portrait with the level that she has reached.</summary>
public sealed class HeroineMiniCharacter : Component
{
    [Authored] readonly Text afterLevel = null!, addLevel = null!;

    [Authored] public HeroineIcon Icon { get; } = null!;

    public void SetLevel(int afterLv, int addLv)
    {
        afterLevel.Value = $"{afterLv}";
        addLevel.Value = $"+{addLv}";
    }
}
