using Nerith.Api.DataUserInventory;
using Nerith.HeartScope;
using Nerith.UI;

namespace Nerith.Game.Tests.Dialogs;

public sealed class GrowthDialogSheet() : DialogSheet("growth")
{
    protected override IEnumerable<Row> Table =>
    [
        Show("release", dialog => dialog.AddHeartScopeReleaseYesNoDialog(new()
        {
            Title = "マスの解放",
            Confirm = $"{MasterData.GetMItem(500)!.Name} ×2（所持数　14）\nを消費してマスを解放しますか？",
            NodeData = new() { NodeID = 101003 }
        })),
        Show("released", dialog => dialog.AddHeartScopeReleasedDetailDialog(new(Board(released: 40), 3))),
        Show("forge", dialog => dialog.AddWeaponCreateYesNoDialog(new WeaponData(101, 1))),
        Show("forge-lacking", dialog => dialog.AddWeaponCreateYesNoDialog(new WeaponData(105, 1))),
        Show("forged", dialog => dialog.AddWeaponCreateConfirmDialog(Forged())),
        Show("boost-off", dialog => dialog.AddBoostGrowthDialog(new())),
        Show("boost-on", dialog => dialog.AddBoostGrowthDialog(new(Session.Clock.GetUtcNow().AddDays(12.5).ToUnixTimeSeconds()))),
        Show("level-rewards", dialog => dialog.AddHeroineLevelRewardDialog(2, 1)),
        Show("level-rewards-late", dialog => dialog.AddHeroineLevelRewardDialog(6, 32)),
    ];

    /// <summary>The board of the first character with so many of its first nodes released.</summary>
    public static HeartScopeData Board(int released)
    {
        var (board, owned) = (new HeartScopeData { CharacterID = 1 }, LocalUser.Instance.GetTUserCharacterInventoryByCharaId(1)!);
        int Gain(eStatusType status) => board.MNodeList.Take(released)
            .Where(row => row.RewardType == (int)eRewardTypes.Parameter && row.RewardValue == (int)status).Sum(row => row.RewardQuantity);
        owned.ReleaseNodeFlags = new('1', released);
        (owned.Hp, owned.Atk, owned.Int) = (Gain(eStatusType.MaxHP), Gain(eStatusType.PATK), Gain(eStatusType.MATK));
        (owned.Def, owned.Mgr, owned.Agi) = (Gain(eStatusType.PDEF), Gain(eStatusType.MDEF), Gain(eStatusType.SPD));
        return board;
    }

    static WeaponData Forged()
    {
        var record = new TUserWeaponInventory
        {
            Id = 9001, WeaponId = 105, Level = 1, WeaponOptionLotId1 = MasterData.GetMWeaponOptionLotAll()[1].Id, WeaponOptionRank1 = 1
        };
        LocalUser.Instance.AddTUserWeapon(record);
        return new(record);
    }
}
