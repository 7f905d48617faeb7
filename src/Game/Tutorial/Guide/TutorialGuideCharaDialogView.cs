using Nerith.Auralis;
using Nerith.Effect;
using Nerith.UI;
using static Nerith.General.TutorialGuideCharaDialogPresenter;

namespace Nerith.General;

/// <summary>
/// The guide with her subtitle and her voice. The dialog has no frame, so nothing is animated when it opens or closes.
/// </summary>
public sealed class TutorialGuideCharaDialogView : DialogView
{
    const string Sparkles = "ui_05_gacha04_stillcard";
    const float SparklesY = -1000, SparklesScale = 2;

    [Authored] readonly TutorialGuideCharaSkeletalManager guideCharaInfo = null!;
    [Authored] readonly Text text = null!;

    /// <summary>The parent of the sparkles. It lies between the guide and her subtitle.</summary>
    [Authored] readonly Scenode light = null!;

    iSound? voice;
    EffHandle? effHandle;

    public override float AnimationTime => 0;

    public override Observable<Unit> Open() =>
        base.Open().Do(onSubscribe: static () => UIManager.Instance.GetDialogCanvas().OpenBackImage(immediately: true));

    public void Init()
    {
        guideCharaInfo.Node.ActiveSelf = true;
        guideCharaInfo.Init();
    }

    public void SetSkeletal(Context line) => guideCharaInfo.Set(line);

    public void SetText(Context line)
    {
        text.Value = MessageUtility.DescriptionReplace(line.SoundData.Name);
        PlaySound(line.SoundData);
    }

    public void ShowText() => text.Node.Parent!.ActiveSelf = true;

    /// <summary>
    /// Stops the voice that is playing, plays that of the row, and moves the guide's lips until it ends.
    /// </summary>
    public void PlaySound(MSoundData row)
    {
        var player = SoundManager.Instance.VoicePlayer;
        player.Stop();
        guideCharaInfo.StopLipsync();
        var own = voice = row.VoiceName == "" ? null : player.Play(row, 1, 0);
        if (own is null)
            return;
        guideCharaInfo.PlayLipsync();
        own.OnStop += () =>
        {
            if (voice == own && guideCharaInfo.IsAlive)
                guideCharaInfo.StopLipsync();
        };
    }

    /// <summary>Starts the sparkles out of which the guide appears, and waits until they are loaded.</summary>
    public IEnumerator<Wait> ShowSkeletalEffect()
    {
        var x = guideCharaInfo.Transform.LocalPosition.X;
        effHandle = UIManager.Instance.PlayEffect(Sparkles, new(x, SparklesY, 0), SparklesScale, SparklesScale,
            parent: light.Transform);
        while (effHandle is { status: EffHandle.Status.Loading })
            yield return Wait.Frame;
    }

    protected override void OnDestroy()
    {
        voice?.Stop();
        if (effHandle is { status: not EffHandle.Status.Stopped })
            Node.Above<UIManager>().Alive()?.StopEffect(effHandle, isHide: true);
    }
}
