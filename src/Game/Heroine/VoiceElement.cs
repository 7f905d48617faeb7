/*
 * Keeps the sound that SetElement gives the row, and hands both to ClickElement on a tap.
 */
namespace Nerith.UI;

/// <summary>One of a heroine's lines as a row that is tapped to hear it.</summary>
public sealed class VoiceElement : Component
{
    [Authored] readonly Text voiceTitle = null!;
    [Authored] readonly Button elementButton = null!;
    [Authored] readonly Scenode playingMark = null!;

    public MSoundData? Data { get; private set; }

    public Action<MSoundData?, VoiceElement>? ClickElement { get; set; }

    /// <summary>
    /// The button depends on released alone, so a null sound can still reach ClickElement.
    /// </summary>
    public void SetElement(MSoundData? sound, bool released) =>
        (Data, voiceTitle.Value, elementButton.Interactable) = (sound, sound?.Name ?? "", released);

    public void SetAnimation(bool playing) => playingMark.Alive()?.ActiveSelf = playing;

    /// <summary>
    /// ClickElement is read at each tap, so it may be set later.
    /// </summary>
    protected override void OnCreate() => elementButton.Clicked.Subscribe(_ => ClickElement?.Invoke(Data, this)).AddTo(this);
}
