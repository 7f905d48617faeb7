using Nerith.Auralis;

namespace Nerith.Scenario.Timeline;

/// <summary>Changes the music at the start of each clip.</summary>
public sealed class MusicTrack : Track<MusicClip>;

public sealed class MusicClip : TrackClip
{
    /// <summary>The new music; null to stop the music.</summary>
    [Authored] public SoundDefine.eSoundIDs? Piece { get; set; }

    [Authored] public float Fade { get; set; } = 1;

    protected override void Enter()
    {
        if (Piece is { } piece)
            SoundUtility.PlayBGM(piece, Fade);
        else
            SoundManager.Instance.AudioPlayer.Stop(Fade);
    }
}
