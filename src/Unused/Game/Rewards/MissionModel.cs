namespace Nerith.UI;

/// <summary>A sample row: a player's name beside a fixed piece of armour.</summary>
public sealed class MissionModel : Component
{
    public const string Template = "ViewNew/UI_parts_MissionSample";

    const int SampleArmor = 5101001;

    [Authored] readonly ItemIcon itemIcon = null!;
    [Authored] readonly TextEx nameText = null!;

    public void Set(string playerName)
    {
        nameText.SetLiteral(playerName);
        itemIcon.ShowBare(ItemIconType.Armor, SampleArmor);
    }
}
