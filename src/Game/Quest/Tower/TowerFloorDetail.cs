namespace Nerith.UI;

/// <summary>The enemies, the rewards and the costs of a floor.</summary>
public sealed class TowerFloorDetail : Component
{
    [Authored] readonly Text floor = null!, recommend = null!, currentPartyPower = null!, refusal = null!;
    [Authored] readonly IconRow monsters = null!, rewards = null!;
    [Authored] readonly QuestCost stamina = null!;
    [Authored] readonly ItemIcon questImage = null!;
    [Authored] readonly UISwitch state = null!;
    [Authored] readonly Button start = null!;

    public TowerFloorData? FloorData { get; private set; }

    public void Set(TowerFloorData data)
    {
        FloorData = data;
        floor.Value = $"{data.Floor}";
        state.SetMode((SwitchMode)data.State);
        monsters.Show(data.BattleData.WaveDatas.SelectMany(static wave => wave.BattleEnermyIDs.Zip(wave.BattleEnemyDispLevels)),
            static (icon, enemy) =>
            {
                IconRow.ShowEnemy(icon, enemy.First);
                icon.SetLevel(enemy.Second, immediate: true);
            });
        rewards.Show(data.RewardData.Rewards, static (icon, reward) => icon.SetItem(reward));
        recommend.Value = $"{data.Recommand}";
        start.Interactable = data.State == TowerFloorState.Selecting;
        refusal.Value = data.State switch
        {
            TowerFloorState.Cleared => "クリアした階には、もう一度挑戦できません",
            TowerFloorState.Lock => "下の階をクリアすると、挑戦できます",
            _ => ""
        };
        if (MasterData.GetMTower(data.TowerID) is { } tower)
            questImage.SetItem(tower.PlaceImageId);
        Refresh();
    }

    /// <summary>Shows the player's stamina and power as they are now.</summary>
    public void Refresh()
    {
        if (FloorData is null)
            return;
        stamina.Show(LocalUser.Instance.Stamina.CurrentValue, FloorData.NeedStamina);
        currentPartyPower.ShowPower(ChosenParty.Power, FloorData.Recommand);
    }

    protected override void OnCreate() => LocalUser.Instance.Stamina.Subscribe(_ => Refresh()).AddTo(this);
}
