using static Nerith.General.TutorialGuideCharaSkeletalManager;

namespace Nerith.General;

/// <summary>The guide appears and says her lines. Each press leads to the next line.</summary>
public sealed class TutorialGuideCharaDialogPresenter : TalkingDialogPresenter
{
    /// <summary>One line of the guide.</summary>
    /// <param name="SoundData">The row's name is the subtitle. A row without a voice name makes no sound.</param>
    /// <param name="ShowEffect">Whether she appears with sparkles, if this is her first line.</param>
    public sealed record Context(MSoundData SoundData, Context.Preset Face, bool ShowEffect = true)
    {
        public sealed record Preset(Emote Emote, Mouth Mouth, bool IsThinkBrow = false, bool IsHalfEye = false);
    }

    /// <summary>Seconds from the sparkles to the figure, and from the figure to her first word.</summary>
    const float Entrance = 0.25f;

    [Authored] readonly TutorialGuideCharaDialogView view = null!;

    IReadOnlyList<Context> contexts = [];
    Routine? start;
    bool isOpened;

    protected override int LineCount => contexts.Count;

    protected override bool Listens => isOpened;

    public void OnAwake(IReadOnlyList<Context> lines) => contexts = lines;

    /// <summary>The guide appears when the dialog opens, not while it waits in the queue.</summary>
    public override void OnOpen()
    {
        base.OnOpen();
        start ??= Run(InitView());
    }

    protected override void Show(int line)
    {
        view.SetSkeletal(contexts[line]);
        view.SetText(contexts[line]);
    }

    IEnumerator<Wait> InitView()
    {
        var first = contexts[0];
        if (first.ShowEffect)
        {
            yield return Wait.For(view.ShowSkeletalEffect());
            yield return Wait.Seconds(Entrance);
        }
        view.Init();
        view.SetSkeletal(first);
        if (first.ShowEffect)
            yield return Wait.Seconds(Entrance);
        if (!IsCurrent)
            yield return Wait.Until(() => IsCurrent);
        isOpened = true;
        view.SetText(first);
        view.ShowText();
    }
}
