using Nerith.Battle.UI;

namespace Nerith.Battle;

public sealed partial class BattleContext
{
    public BattleHud Hud { get; set; } = null!;
    public StatusView StatusView => Hud.StatusView;
    public NextMoveCharaForecast CharaForecast => Hud.SkillMenuView.Forecast;

    /// <summary>Whether the other side is another player's party.</summary>
    public bool IsAgainstParty => BattleType is BattleType.PvP or BattleType.PvPMock;
}
