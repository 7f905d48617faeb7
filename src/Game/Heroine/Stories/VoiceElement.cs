namespace Nerith.UI;

/// <summary>One of a heroine's lines as a row that is tapped to hear it.</summary>
public sealed class VoiceElement : Component
{
    [Authored] readonly Text voiceTitle = null!;
    [Authored] readonly Button elementButton = null!;
    [Authored] readonly Scenode playingMark = null!;

    /// <summary>Covers a line that is locked. Null in lists without locked lines.</summary>
    [Authored] readonly Scenode? lockCover = null;

    public MSoundData? Data { get; private set; }

    public Action<MSoundData?, VoiceElement>? ClickElement { get; set; }

    public void SetElement(MSoundData? sound, bool released)
    {
        Data = sound;
        voiceTitle.Value = released || lockCover is null ? sound?.Name ?? "" : "";
        elementButton.Interactable = released;
        lockCover?.ActiveSelf = !released;
    }

    public void SetAnimation(bool playing) => playingMark.Alive()?.ActiveSelf = playing;

    protected override void OnCreate() => elementButton.Clicked.Subscribe(_ => ClickElement?.Invoke(Data, this)).AddTo(this);

    void ShowHint() => Dialog.Instance.AddHintDialog(HintType.HeroineVoice, isOverDialog: true).Subscribe().AddTo(this);
}
