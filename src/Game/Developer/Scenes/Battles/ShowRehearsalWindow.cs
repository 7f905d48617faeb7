namespace Nerith.Battle;

/// <summary>
/// Plays the show of any skill of those who stand in the battle, as often as one likes. The first show ends the battle as such.
/// </summary>
public sealed class ShowRehearsalWindow : DebugWindow
{
    readonly DebugRuntimeWindow rw = new(8, 8, 620, 20);

    BattleManager? halted;
    Routine? playing;
    Action? latest;

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window("Shows", Close))
            return;
        if (Scenes.FindFirst<BattleManager>() is not { Context: not null } manager || !manager.IsUserInput && manager != halted)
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

    /// <summary>Plays the latest show as it has been saved.</summary>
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
