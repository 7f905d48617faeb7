namespace Nerith.Auralis.Timeline;

/// <summary>Plays a sound when its clip reaches full weight.</summary>
public class AuralisTrack : Track<AuralisClip>;

public sealed class SeTrack : AuralisTrack;

public sealed class GachaVoiceTrack : AuralisTrack;

public class AuralisClip : TrackClip
{
    iSound? sound;
    bool isPlaying;

    public AuralisClip() => Duration = 0.5;

    [Authored] public Cue Cue { get; set; } = new();

    protected virtual MSoundData? SoundData => Cue.GetSoundData();

    /// <summary>Plays the sound of a short clip that a long frame has skipped.</summary>
    protected override void Enter()
    {
        if (!IsActive)
            Play();
    }

    protected override void Process(TrackFrame frame)
    {
        if (Weight == 1 && !isPlaying && !frame.IsEvaluation)
            Play();
    }

    protected override void Exit()
    {
        if (Cue.StopClipEnd)
            sound?.Stop(SoundUtility.NOFADE);
        sound = null;
        isPlaying = false;
    }

    void Play()
    {
        isPlaying = true;
        if (SoundData is { VoiceName: not "", CueSheet: not "" } row)
            sound = SoundManager.Instance.SePlayer.Play(row, SoundUtility.VOLUME, SoundUtility.NOFADE);
    }
}

public sealed class SeClip : AuralisClip;

/// <summary>Plays a voice of the gacha, whose id is in the cue.</summary>
public sealed class GachaVoiceClip : AuralisClip
{
    protected override MSoundData? SoundData => MasterData.GetMGachaVoice(Cue.SoundId);
}

/// <summary>The sound of a clip: a row of the sound table, or a heroine's voice line.</summary>
[AuthoredRecord]
public sealed class Cue
{
    /// <summary>Id of the silent sound.</summary>
    const int Silence = 1;

    [Authored] public int SoundId { get; set; } = Silence;

    /// <summary>Bank and cue of a voice, such as "Voice_03/laugh". If set, <see cref="SoundId"/> is ignored.</summary>
    [Authored] public string Voice { get; set; } = "";

    [Authored] public bool StopClipEnd { get; set; }

    public MSoundData? GetSoundData() => Voice.Split('/') is [var bank, var cue]
        ? MasterData.CreateSoundData(0, 0, Voice, cue, 0, bank)
        : MasterData.GetMSound(SoundId);
}
