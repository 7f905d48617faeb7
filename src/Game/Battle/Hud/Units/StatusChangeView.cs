using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Battle.UI;

/// <summary>The popup that describes a unit's buffs, debuffs, states and passive skills.</summary>
public sealed class StatusChangeView : Component
{
    const string Lasting = "永続";

    [Authored] readonly Reveal reveal = null!;
    [Authored] readonly Text title = null!;
    [Authored] readonly ScrollView scrollRect = null!;
    [Authored] readonly Scenode emptyRow = null!;
    [Authored] readonly StatusPlate entryRow = null!;

    readonly List<StatusPlate> contents = [];
    BackButtonManager.Handle? handle;

    /// <summary>Whether the popup can be opened. It can't in a new player's first battles.</summary>
    public static bool IsUnlocked => TutorialFlag.Instance.IsFlag(TutorialDefine.eTutorialIds.FRIEND_ASSIST_12);

    public bool IsOpen => reveal.IsShown;

    public void Open(ICharacterStatus status, BattleContext context)
    {
        handle?.Dispose();
        handle = BackButtonManager.RegisterBackAction(Close);
        title.Value = MasterData.GetMHeroine(status.Data.HeroineID)?.Name ?? status.Data.Name;
        var rows = RunningEffect.On(status).Select(static effect => new Row(effect.Key, effect.Description, TurnsLeft(effect.Turns)))
            .Concat(Passives(status, context.BattleData.currentTurnNum)).ToList();
        while (contents.Count < rows.Count)
            contents.Add(entryRow.Node.Clone().Get<StatusPlate>()!);
        foreach (var (index, plate) in contents.Index())
        {
            plate.Node.ActiveSelf = index < rows.Count;
            if (index < rows.Count)
                plate.Init(rows[index].Icon, rows[index].Description, rows[index].Turns);
        }
        emptyRow.ActiveSelf = rows.Count == 0;
        reveal.Show(true);
        FrontWindow.Show(Node, true);
        scrollRect.StopMovement();
        scrollRect.Content.AnchoredPosition = default;
    }

    public void Close()
    {
        reveal.Show(false);
        FrontWindow.Show(Node, false);
        handle?.Dispose();
    }

    protected override void OnDestroy() => handle?.Dispose();

    static string TurnsLeft(int turns) => $"あと{turns}ターン";

    static IEnumerable<Row> Passives(ICharacterStatus unit, int turn)
    {
        if (unit.Team != Team.Friend)
            return unit.EnemyPassive is { id: >= 1 } own
                ? [new(BuffIconKey.Create(StateType.Barrier), $"{own.name}\n{own.description}", Lasting)]
                : [];
        return from passive in (unit as CharacterStatus)?.EnablePassiveList ?? []
            let skill = passive.skillData
            where skill.TriggerType != SkillPassiveTriggerType.Within || skill.TriggerValue >= turn
            let ends = skill.TriggerType is SkillPassiveTriggerType.Within or SkillPassiveTriggerType.StartTurn
            select new Row(BuffIconKey.Create(skill.EffectType), Describe(skill),
                ends ? TurnsLeft(skill.TriggerValue - turn + 1) : Lasting);
    }

    static string Describe(IPassiveSkillData skill) => MasterData.GetMPassive(skill.SkillId) is { Description: not "" } row
        ? $"バフ(パッシブ)　{skill.Name}\n{MessageUtility.ExcludeLinefeed(row.Description)}"
        : $"バフ(パッシブ)\n{skill.Name}";

    readonly record struct Row(BuffIconKey? Icon, string Description, string Turns);
}

/// <summary>One row of the popup.</summary>
public sealed class StatusPlate : Component
{
    [Authored] readonly BuffIcon icon = null!;
    [Authored] readonly Text description = null!, turn = null!;

    public void Init(BuffIconKey? key, string words, string turns)
    {
        icon.Render(key, 0);
        description.Value = words;
        turn.Value = turns;
    }
}
