using Nerith.Effect;

namespace Nerith.Battle;

/// <summary>One side of the stage, facing the other: the positions of its members, and the marks on them.</summary>
public sealed class TeamLocator : Component
{
    public const int AssistIndex = 4;
    public const string CursorEffect = "CMN_0800_Target", AuraEffect = "EV_0003_Aura_pvp";

    const int MiddlePosition = 4;

    /// <summary>
    /// Metres by which each position of a party stands behind the one before, so that nobody hides another from the side.
    /// </summary>
    const float Slant = 1 / 3f;

    const float CursorHeight = 1.8f, CursorSize = 0.4f;

    /// <summary>The directions in which the edge of a body is looked for.</summary>
    static readonly Vector2[] sides =
    [
        .. from x in Enumerable.Range(-1, 3)
           from y in Enumerable.Range(-1, 3)
           where (x, y) != (0, 0)
           select new Vector2(x, y)
    ];

    [Authored] readonly CharacterPositionTable pattern = new();
    [Authored] readonly List<Transform> auras = [];
    readonly Dictionary<(int Index, string Effect), EffHandle?> effHandles = [];
    Vector3[][] shapes = [];
    EffectManager? effectManager;

    [Authored] public Team Team { get; }

    /// <summary>The node of each slot. A member's body is below the node of its slot.</summary>
    [Authored] public List<Transform> Children { get; } = [];

    /// <summary>The middle of the side as it was first laid out. <see cref="Center"/> is the present one.</summary>
    [Authored] public Transform Fix { get; } = null!;

    [Authored] public Transform Center { get; } = null!;

    /// <summary>The position of the heroine who assists.</summary>
    [Authored] public Transform? Assist { get; }

    /// <summary>The bodies in the order of their slots, without the assist.</summary>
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

    /// <summary>
    /// Whether this side is another player's party. It is laid out like the player's own, and its members have auras.
    /// </summary>
    public bool IsPvP { get; set; }

    public void Init(EffectManager effectManager) => this.effectManager = effectManager;

    public Transform GetChild(int index) => Children[index];

    /// <summary>Places the members, and sets both middles.</summary>
    public void LayOut()
    {
        RePositionTeam();
        RePositionCenter();
        RePositionFix();
    }

    /// <summary>Places all members: enemies from the middle outwards, a party from the first position on.</summary>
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

    /// <summary>Points in the world that enclose all members where they stand, including the plates over their heads.</summary>
    public List<Vector3> Outline(bool withFallen = false)
    {
        var members = (withFallen ? CharacterCommons : Standing).ToList();
        return members.Count == 0
            ? [Transform.Position]
            : [.. members.SelectMany(OutlineOf)];
    }

    /// <summary>
    /// How far a point of the picture lies from the middle of a member's body: 1 is its edge, whatever its size.
    /// </summary>
    public float DistanceTo(ICharacterLocator member, Vector2 screen, Camera camera)
    {
        var seen = OutlineOf(member).Select(camera.WorldToScreen).ToList();
        if (seen.Exists(static point => point.Z <= 0))
            return float.PositiveInfinity;
        var middle = seen.Aggregate(Vector3.Add).AsVector2() / seen.Count;
        return sides.Max(side => Vector2.Dot(screen - middle, side) / seen.Max(point => Vector2.Dot(point.AsVector2() - middle, side)));
    }

    /// <summary>Shows or hides the mark over the head of a heroine, which tells that it is her turn.</summary>
    public void SetActiveCursor(int index, bool active) =>
        Switch(index, CursorEffect, active, Children[index], CursorHeight, CursorSize);

    public void SetActiveCursorAll(bool active)
    {
        for (var i = 0; i < CharacterCommons.Count; i++)
            SetActiveCursor(i, active);
    }

    /// <summary>Shows or hides the aura around a member of another player's party.</summary>
    public void SetActiveEffect(int index, bool active)
    {
        if (IsPvP && index < CharacterCommons.Count)
            Switch(index, AuraEffect, active, CharacterCommons[index].Transform);
    }

    public void StopEffect(EffHandle? handle) => effectManager.Alive()?.Stop(handle, isHide: true);

    /// <summary>
    /// Draws one member as a target and all others in grey, or the other way round. Nothing calls it.
    /// </summary>
    public void SwitchActiveTarget(int index, bool active)
    {
        for (var i = 0; i < CharacterCommons.Count; i++)
            SetActiveTarget(i, i == index == active);
    }

    public void SetActiveTarget(int index, bool active) => CharacterCommons[index].SetTargetEnabled(active);

    /// <summary>Nothing calls this.</summary>
    public void SetActiveTargetAll(bool active)
    {
        foreach (var member in CharacterCommons)
            member.SetTargetEnabled(active);
    }

    /// <summary>Nothing calls this.</summary>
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

    IEnumerable<Vector3> OutlineOf(ICharacterLocator member) => shapes[member.Index].Select(Children[member.Index].ToWorld);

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
