namespace Nerith.Battle;

/// <summary>
/// A battle without pictures, for the server, for tests and for balancing. It plays itself, with skills, unless told
/// otherwise.
/// </summary>
public sealed class HeadlessBattle(MasterTables master, BattleData data, BattleType type = BattleType.Normal) : IBattleContext
{
    public MasterTables Master => master;
    public BattleData BattleData => data;
    public BattleType BattleType => type;
    public IBattleStatus Status { get; set; } = new BattleStatus(data.friends, data.FoughtWave.enemies, data.assist);
    public AutoType AutoType { get; set; } = AutoType.On_SkillOn;
    public bool IsTurnOver { get; set; }

    public BattleResult Play(TextWriter? log = null)
    {
        var loop = new BattleLoop(this);
        foreach (var step in loop.Run())
            log?.Write(BattleLog.Describe(step));
        return loop.Result;
    }
}
