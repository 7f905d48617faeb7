namespace Nerith.UI;

/// <summary>A quest on a map. Its look tells how far the player has come with it.</summary>
[OnQuad]
public abstract class QuestNode : Component
{
    public const SwitchMode Open = SwitchMode.PatternA, Cleared = SwitchMode.PatternB;
    public const SwitchMode Locked = SwitchMode.PatternC, New = SwitchMode.PatternD;

    /// <summary>How far a picture is moved behind its frame, as a share of its width.</summary>
    const float PanReach = 0.24f;

    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly ItemIcon icon = null!;

    /// <summary>The part that is animated; the node itself stays in place.</summary>
    [Authored] public Quadnode Body { get; } = null!;

    [Authored] public ButtonEx Button { get; } = null!;

    public SwitchMode SwitchMode => uiSwitch.Mode;

    /// <summary>Whether the path that leads to it is still closed.</summary>
    public virtual bool IsLocked => SwitchMode == Locked;

    /// <summary>Whether the quest is open and has not been cleared.</summary>
    public virtual bool IsToDo => SwitchMode is Open or New;

    public void SetMode(SwitchMode mode) => uiSwitch.SetMode(mode);

    /// <summary>Shows one of the four states in the colours of the difficulty.</summary>
    public virtual void SetModeForDifficulty(SwitchMode mode) => SetMode(mode);

    /// <summary>A quest that has just opened stays locked until its map has announced it.</summary>
    protected static SwitchMode LookOf(bool hasRecord, bool isJustOpened, int? isCleared, int? isNew) =>
        (hasRecord && !isJustOpened, isCleared, isNew) switch
        {
            (false, _, _) => Locked,
            (true, 1, _) => Cleared,
            (true, _, 1) => New,
            _ => Open
        };

    /// <summary>Neighbours often lie in the same place, so each shows another part of its picture.</summary>
    protected void ShowPlace(int placeImageId, int questId)
    {
        icon.SetItem(placeImageId);
        var picture = icon.Image.Quad;
        picture.AnchoredPosition = picture.AnchoredPosition with { X = (questId % 3 - 1) * PanReach * picture.Width };
    }
}
