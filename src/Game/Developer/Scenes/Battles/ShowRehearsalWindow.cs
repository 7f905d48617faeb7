namespace Nerith.Battle;

/// <summary>
/// Plays the show of any skill of the units in the battle, as often as one likes. The first show ends the battle
/// itself.
/// </summary>
public sealed class ShowRehearsalWindow : DebugWindow
{
    readonly DebugRuntimeWindow rw = new(8, 8, 620, 20);

    BattleManager? halted;
    Routine? playing;
    Action? latest;

    /// <summary>The battle that waits for a command or has been stopped by the first show.</summary>
    BattleManager? Ready =>
        Scenes.FindFirst<BattleManager>() is { Context: not null } manager && (manager.IsUserInput || manager == halted)
            ? manager
            : null;

    /// <summary>Plays the show of a skill for the first unit of a side that has it.</summary>
    public void Play(Team team, int skillId)
    {
        if (Ready is not { } manager)
            return;
        var shows = from unit in manager.Context.Status.Characters
            where unit.Team == team && unit.IsAlive()
            from skill in unit.Skills
            where skill.Data.SkillID == skillId
            select (Skill: skill, User: unit);
        foreach (var (skill, user) in shows.Take(1))
            Play(manager, skill, user);
    }

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window("Shows", Close))
            return;
        if (Ready is not { } manager)
        {
            rw.LabelField("Shows can be tried when the battle waits for a command.");
            return;
        }
        foreach (var unit in manager.Context.Status.Characters.Where(static unit => unit.IsAlive()))
            using (rw.HorizontalScope())
            {
                rw.LabelField(unit.Data.Name);
                foreach (var skill in unit.Skills)
                    if (rw.Button(skill.Data.Name))
                        Play(manager, skill, unit);
            }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Authors.ContentChanged += Replay;
    }

    protected override void OnDestroy() => Authors.ContentChanged -= Replay;

    /// <summary>Plays the latest show again after its file has been saved.</summary>
    void Replay()
    {
        if (halted.Alive() is not { } manager)
            return;
        manager.Context.ForgetResources();
        latest?.Invoke();
    }

    void Play(BattleManager manager, ICharacterSkill skill, ICharacterStatus user)
    {
        latest = () => Play(manager, skill, user);
        if (playing is { IsDone: false })
            return;
        if (halted != manager)
            Rehearsal.TakeOver(halted = manager);
        playing = Rehearsal.Use(manager, skill, user);
    }
}
