using Nerith.Auralis;

namespace Nerith.Title;

/// <summary>
/// A button with sounds of its own, which are built in: at the title, nothing is downloaded yet. Keys and pads work
/// too.
/// </summary>
public sealed class TitleButtonEx : Button
{
    [Authored] readonly SoundData? enableSound = null, disableSound = null;

    [Authored] public bool IsSePlay { get; set; } = true;

    public override void OnPointerClick(Pointer pointer) => OnSubmit();

    public override void OnSubmit()
    {
        if (IsSePlay)
            SoundManager.Instance.SePlayer.Play((Interactable ? enableSound : disableSound)?.MSoundData);
        Click();
    }
}
