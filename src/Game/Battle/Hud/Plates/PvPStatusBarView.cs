using Nerith.Quests;

namespace Nerith.Battle.UI;

/// <summary>The hit points of both parties of a match. Each party has one bar, under its player's name.</summary>
public sealed class PvPStatusBarView : Component
{
    [Authored] readonly Reveal reveal = null!;
    [Authored] readonly HpGauge gaugeAlly = null!, gaugeEnemy = null!;
    [Authored] readonly Text textNameAlly = null!, textNameEnemy = null!;

    public void SetActive(bool isShown) => reveal.Show(isShown);

    public void Initialize(ITeamStatus ally, ITeamStatus enemy)
    {
        textNameAlly.Value = LocalUser.Instance.UserName.CurrentValue;
        textNameEnemy.Value = Matches.RivalName;
        RenderHP(ally, enemy);
    }

    public void RenderHP(ITeamStatus ally, ITeamStatus enemy)
    {
        Render(gaugeAlly, ally, Team.Friend);
        Render(gaugeEnemy, enemy, Team.Enemy);
    }

    static void Render(HpGauge gauge, ITeamStatus party, Team side)
    {
        var hp = party.Statuses.Sum(static unit => (long)unit.HP);
        var maxHp = party.Statuses.Sum(static unit => (long)unit.Params.MaxHP.Value);
        gauge.Show(hp, maxHp, animate: true);
        gauge.Tint(side, HpGauge.IsLow(hp, maxHp));
    }
}
