namespace Nerith.General;

/// <summary>
/// Animates the guide's figure: breath, pose, mouth, brows, eyes, blinks and lips, each on its own track.
/// </summary>
public sealed class TutorialGuideCharaSkeletalManager : Component
{
    public enum Emote { None = -1, Default, Talk, Think, Happy, MAX }

    public enum Mouth { Default = -1, Think, HappyA, HappyB, HappyC, MAX }

    public const int BaseTrack = 0, PoseTrack = 1, MouthTrack = 2, BrowTrack = 3, EyeTrack = 4, BlinkTrack = 5,
        LipsyncTrack = 6;

    const float MouthMix = 0.2f;

    [Authored] readonly SkeletalPicture skeleton = null!;

    /// <summary>Names of animations.</summary>
    [Authored] readonly string baseAsset = "", thinkBrowAsset = "", halfEyesAsset = "", blinkAsset = "", lipsyncAsset = "";

    /// <summary>One for each <see cref="Emote"/>, and for each <see cref="Mouth"/> but the default.</summary>
    [Authored] readonly List<string> poseAssets = [], mouthAssets = [];

    [Authored] readonly float minBlinkInterval = 0.5f, maxBlinkInterval = 3;

    // Separate random numbers, so that the guide's blinks don't change the results of the game's own.
    readonly Chance chance = new(System.Environment.TickCount);
    Emote currentEmote = Emote.None;
    Mouth currentFacial = Mouth.Default;
    Routine? blinkCoroutine;

    public void Init()
    {
        skeleton.Initialize();
        skeleton.Play(BaseTrack, baseAsset, loops: true);
        SetEmote(Emote.Default);
        SetMouth(Mouth.Default);
        SetBrow(false);
        SetEyes(false);
    }

    public void Set(TutorialGuideCharaDialogPresenter.Context line)
    {
        var face = line.Face;
        if (face.Emote != currentEmote)
            SetEmote(face.Emote);
        if (face.Mouth != currentFacial)
            SetMouth(face.Mouth);
        SetBrow(face.IsThinkBrow);
        SetEyes(face.IsHalfEye);
    }

    public void SetEmote(Emote emote)
    {
        currentEmote = emote;
        skeleton.Play(PoseTrack, poseAssets[(int)emote], loops: true);
    }

    public void SetMouth(Mouth mouth)
    {
        if (mouth == Mouth.Default)
            skeleton.Clear(MouthTrack, MouthMix);
        else
            skeleton.Play(MouthTrack, mouthAssets[(int)mouth], loops: true);
        StopLipsync();
        currentFacial = mouth;
    }

    public void SetBrow(bool isThinkBrow) => Switch(BrowTrack, thinkBrowAsset, isThinkBrow);

    /// <summary>Half-closed eyes don't blink.</summary>
    public void SetEyes(bool isHalfEye)
    {
        Switch(EyeTrack, halfEyesAsset, isHalfEye);
        if (isHalfEye)
            StopBlink();
        else
            SetBlink();
    }

    public void SetBlink()
    {
        StopBlink();
        blinkCoroutine = Run(BlinkAction());
    }

    public void PlayLipsync() => Switch(LipsyncTrack, lipsyncAsset, true);

    public void StopLipsync() => Switch(LipsyncTrack, lipsyncAsset, false);

    void StopBlink()
    {
        Switch(BlinkTrack, blinkAsset, false);
        blinkCoroutine?.Stop();
    }

    IEnumerator<Wait> BlinkAction()
    {
        while (true)
        {
            yield return Wait.Seconds(chance.Range(minBlinkInterval, maxBlinkInterval));
            skeleton.Play(BlinkTrack, blinkAsset, loops: false, mix: 0);
        }
    }

    void Switch(int track, string animation, bool isOn)
    {
        if (isOn)
            skeleton.Play(track, animation, loops: true);
        else
            skeleton.Clear(track, skeleton.Duration(animation) / 2);
    }
}
