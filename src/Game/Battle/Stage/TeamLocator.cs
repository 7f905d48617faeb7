using Nerith.Effect;

namespace Nerith.Battle;

/// <summary>One side of the stage: its members' places, and the marks that go with them. It looks at the other side.</summary>
public sealed class TeamLocator : Component
{
    public const int AssistIndex = 4;

    [Authored] readonly CharacterPositionTable pattern = new();
    [Authored] readonly List<Transform> cursors = [], effects = [];
    EffectManager? effectManager;

    [Authored] public Team Team { get; }

    /// <summary>The anchor of each slot; a member's body stands below hers.</summary>
    [Authored] public List<Transform> Children { get; } = [];

    /// <summary>The middle of the side as it was laid out, and as it is in this turn.</summary>
    [Authored] public Transform Fix { get; } = null!;

    [Authored] public Transform Center { get; } = null!;

    /// <summary>Where a friend's heroine stands.</summary>
    [Authored] public Transform? Assist { get; }

    public bool IsPvP { get; set; }

    public void Init(EffectManager effectManager) => this.effectManager = effectManager;

    public Transform GetChild(int index) => Children[index];

    public void SetActiveCursor(int index, bool active) => cursors.ElementAtOrDefault(index)?.Node.ActiveSelf = active;

    public void SetActiveCursorAll(bool active) => cursors.ForEach(cursor => cursor.Node.ActiveSelf = active);

    public void SetActiveEffect(int index, bool active) => NotBuilt.Yet("the aura of a rival");
}
