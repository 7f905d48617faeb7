using Nerith.Effect;

namespace Nerith.Battle;

/// <summary>One side of the stage: its members' places, and the marks that go with them. It looks at the other side.</summary>
public sealed class TeamLocator : Component
{
    public const int AssistIndex = 4;
    public const string CursorEffect = "CMN_0800_Target", AuraEffect = "EV_0003_Aura_pvp";

    const int MiddlePosition = 4;

    /// <summary>Metres by which a party's positions step back, so that none hides another from the side.</summary>
    const float Slant = 1 / 3f;

    const float CursorHeight = 1.8f, CursorSize = 0.4f;

    [Authored] readonly CharacterPositionTable pattern = new();
    [Authored] readonly List<Transform> auras = [];
    readonly Dictionary<(int Index, string Effect), EffHandle?> effHandles = [];
    Vector3[][] shapes = [];
    EffectManager? effectManager;

    [Authored] public Team Team { get; }

    /// <summary>The anchor of each slot; a member's body stands below hers.</summary>
    [Authored] public List<Transform> Children { get; } = [];

    /// <summary>The middle of the side as it was laid out, and as it is in this turn.</summary>
    [Authored] public Transform Fix { get; } = null!;

    [Authored] public Transform Center { get; } = null!;

    /// <summary>Where a friend's heroine stands.</summary>
    [Authored] public Transform? Assist { get; }

    /// <summary>The bodies in the order of their slots; the assist has none, and is not among them.</summary>
    public IReadOnlyList<CharacterCommon> CharacterCommons
    {
        get;
        set
        {
            field = value;
            shapes = [.. value.Select(BodyShape.Of)];
        }
    } = [];

    public IEnumerable<CharacterCommon> Standing => CharacterCommons.Where(static member => member.Character.Status.IsAlive());

    /// <summary>Another player's party: it stands as one's own does, and each of its members has an aura.</summary>
    public bool IsPvP { get; set; }

    public void Init(EffectManager effectManager) => this.effectManager = effectManager;

    public Transform GetChild(int index) => Children[index];

    /// <summary>Puts the members on their places, and both middles between them.</summary>
    public void LayOut()
    {
        RePositionTeam();
        RePositionCenter();
        RePositionFix();
    }

    /// <summary>Foes spread from the middle; a party fills its places from the first.</summary>
    public void RePositionTeam()
    {
        var first = Team == Team.Enemy ? MiddlePosition + 1 - CharacterCommons.Count : 1;
        for (var i = 0; i < CharacterCommons.Count; i++)
            RePositionCharacter(i, first + 2 * i);
    }

    public void RePositionCharacter(int index, int position)
    {
        var anchor = Children[index];
        anchor.LocalRotation = Quaternion.Identity;
        if (Team == Team.Friend || IsPvP)
        {
            anchor.LocalPosition = pattern.GetPosition(position, offset: (position - MiddlePosition) * Slant);
            return;
        }
        var foe = CharacterCommons[index].Character.Status.Data;
        var distance = (MasterData.GetMBattleEnemy(foe.CharacterID)?.Distance ?? 0) / 100f;
        anchor.LocalPosition = pattern.GetPosition(position, size: foe.SizeType) - Vector3.UnitZ * distance;
    }

    public void RePositionCenter() => RePositionAll(Center);

    public void RePositionFix() => RePositionAll(Fix);

    public void RePositionAll(Transform anchor) => anchor.LocalPosition = Children.Take(CharacterCommons.Count)
        .Aggregate(Vector3.Zero, static (sum, slot) => sum + slot.LocalPosition) / Math.Max(1, CharacterCommons.Count);

    /// <summary>Points of the world that enclose the members in their places, with the plates over their heads.</summary>
    public List<Vector3> Outline(bool withFallen = false)
    {
        var members = (withFallen ? CharacterCommons : Standing).ToList();
        return members.Count == 0
            ? [Transform.Position]
            : [.. members.SelectMany(member => shapes[member.Index].Select(Children[member.Index].ToWorld))];
    }

    /// <summary>The mark over the head of her whose turn it is.</summary>
    public void SetActiveCursor(int index, bool active) =>
        Switch(index, CursorEffect, active, Children[index], CursorHeight, CursorSize);

    public void SetActiveCursorAll(bool active)
    {
        for (var i = 0; i < CharacterCommons.Count; i++)
            SetActiveCursor(i, active);
    }

    /// <summary>The aura of a rival's heroine, which follows her.</summary>
    public void SetActiveEffect(int index, bool active)
    {
        if (IsPvP && index < CharacterCommons.Count)
            Switch(index, AuraEffect, active, CharacterCommons[index].Transform);
    }

    public void StopEffect(EffHandle? handle) => effectManager.Alive()?.Stop(handle, isHide: true);

    /// <summary>Lets one member look as a target does, and all others not; or the other way round.</summary>
    public void SwitchActiveTarget(int index, bool active)
    {
        for (var i = 0; i < CharacterCommons.Count; i++)
            SetActiveTarget(i, i == index == active);
    }

    public void SetActiveTarget(int index, bool active) => CharacterCommons[index].SetTargetEnabled(active);

    public void SetActiveTargetAll(bool active)
    {
        foreach (var member in CharacterCommons)
            member.SetTargetEnabled(active);
    }

    public void SetActiveAura(int index, bool active)
    {
        auras[index].Node.ActiveSelf = active;
        auras[index].Node.SetParent(CharacterCommons[index].Node, keepWorld: true);
    }

    public void SetActiveAll(bool active) => Children.ForEach(slot => slot.Node.ActiveSelf = active);

    protected override void OnDestroy()
    {
        foreach (var playing in effHandles.Values)
            StopEffect(playing);
    }

    void Switch(int index, string effect, bool isOn, Transform parent, float height = 0, float size = 1)
    {
        if (isOn == effHandles.ContainsKey((index, effect)))
            return;
        if (effHandles.Remove((index, effect), out var playing))
            StopEffect(playing);
        else
            effHandles[(index, effect)] =
                effectManager?.PlayLocalCoordinate(effect, new(0, height, 0), Quaternion.Identity, new(size), parent);
    }
}
