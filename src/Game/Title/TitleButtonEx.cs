using Nerith.Auralis;

namespace Nerith.Title;

/// <summary>A button that names its own sounds among the built-in ones. Keys and pads press it too.</summary>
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
