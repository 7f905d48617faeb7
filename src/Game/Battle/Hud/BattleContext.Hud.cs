using Nerith.Battle.UI;

namespace Nerith.Battle;

public sealed partial class BattleContext
{
    public BattleHud Hud { get; set; } = null!;
    public StatusView StatusView => Hud.StatusView;
    public NextMoveCharaForecast CharaForecast => Hud.SkillMenuView.Forecast;

    public float HeaderHeight => IsAgainstParty || Hud.Binding.RaidStatusBarPlate.IsActive ? 182 : 104;

    /// <summary>Whether the other side is another player's party.</summary>
    public bool IsAgainstParty => BattleType is BattleType.PvP or BattleType.PvPMock;
}
