using Nerith.Api.DataUserInventory;
using Nerith.Quests;
using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>The banner of a ranked match, with both parties and their players' names.</summary>
public sealed class PvPWaveStartView : Banner
{
    [Authored] readonly ItemIcon[] allyIcons = [], rivalIcons = [];
    [Authored] readonly Text textNameAlly = null!, textNameEnemy = null!;

    public void Initialize(ITeamStatus ally, ITeamStatus enemy)
    {
        Open();
        Render(allyIcons, ally);
        Render(rivalIcons, enemy);
        RenderText(LocalUser.Instance.UserName.CurrentValue, Matches.RivalName);
    }

    public void RenderText(string allyName, string enemyName)
    {
        textNameAlly.Value = allyName;
        textNameEnemy.Value = enemyName;
    }

    static void Render(ItemIcon[] icons, ITeamStatus party)
    {
        foreach (var (i, icon) in icons.Index())
        {
            icon.Node.ActiveSelf = i < party.Statuses.Length;
            if (party.Statuses.ElementAtOrDefault(i)?.Data is not { } member)
                continue;
            icon.SetItem(new TUserCharacterInventory { CharacterId = member.CharacterID, Level = member.Level, Rare = member.Rarity });
        }
    }
}
