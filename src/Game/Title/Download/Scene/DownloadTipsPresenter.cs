using Nerith.Auralis;
using Nerith.Promotion;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Download;

/// <summary>What the player watches while she waits: the opening movie and pages of tips, by turns, and the progress.</summary>
public sealed class DownloadTipsPresenter : Component, IUpdate
{
    public enum Mode { Tips, Movie, Invalid }

    public const string MOVIE_NAME = "Skellan_Avan_0120_03.mp4";

    /// <summary>Seconds of tips before the movie comes again.</summary>
    [Authored] readonly float transitionDuration = 60;

    [Authored] readonly TipCarousel tips = null!;
    [Authored] readonly DownloadProgressUI progressUI = null!;
    [Authored] readonly Scenode movie = null!;
    [Authored] readonly UrlMoviePlayer moviePlayer = null!;
    [Authored] readonly Button movieSkipButton = null!;
    [Authored] readonly RawImage movieImage = null!;

    Mode mode = Mode.Invalid;
    Action? onSeekComplete;
    float transitionTimer;
    bool seekCompleted, initMovie;

    /// <summary>The movie, until it has been seen with this version of the game.</summary>
    public static Mode CurrentDownloadUIMode => Instance.GetString(ePlayerPrefsType.DownloadMovie) == Version.Text ? Mode.Tips : Mode.Movie;

    /// <summary>Only the movie's first showing keeps the player from leaving.</summary>
    public bool CanExit => mode != Mode.Movie || seekCompleted;

    public void SetDownloadSize(long bytes, Mode first)
    {
        progressUI.SetFullSize(bytes);
        if (first == Mode.Tips)
            TipsSetup();
        else if (first == Mode.Movie)
            MovieSetup();
    }

    public void SetProgress(float rate) => progressUI.SetProgress(rate);

    /// <summary>All is here while the movie plays: the action runs when it ends or is skipped.</summary>
    public void DownloadFinish(Action afterMovie)
    {
        onSeekComplete = afterMovie;
        movieSkipButton.Node.ActiveSelf = true;
        progressUI.Node.ActiveSelf = false;
    }

    public void MovieSkip() => MovieSeekCompleted();

    public void Update()
    {
        if (mode == Mode.Tips && (transitionTimer += Time.Delta) >= transitionDuration)
            MovieSetup();
    }

    void Show(Mode face)
    {
        mode = face;
        tips.Node.ActiveSelf = face == Mode.Tips;
        movie.ActiveSelf = face == Mode.Movie;
        movieSkipButton.Node.ActiveSelf = false;
    }

    void TipsSetup()
    {
        Show(Mode.Tips);
        transitionTimer = 0;
        SoundUtility.PlayBGM(SoundDefine.eSoundIDs.bgm_0006_ev_02);
    }

    void MovieSetup()
    {
        Show(Mode.Movie);
        if (initMovie)
        {
            StopMusic();
            return;
        }
        initMovie = moviePlayer.isLoop = true;
        moviePlayer.OnPrepareCompleted = StopMusic;
        moviePlayer.OnSeekCompleted = MovieSeekCompleted;
        moviePlayer.OnErrorReceived = LeaveMovie;
        moviePlayer.Initialize(MOVIE_NAME, Camera.Main, movieImage);
    }

    static void StopMusic() => SoundManager.Instance.AudioPlayer.Stop();

    void MovieSeekCompleted()
    {
        Instance.SetString(ePlayerPrefsType.DownloadMovie, Version.Text);
        LeaveMovie();
    }

    /// <summary>Also when the movie cannot be played: nobody is kept before a black screen.</summary>
    void LeaveMovie()
    {
        seekCompleted = true;
        TipsSetup();
        onSeekComplete?.Invoke();
    }
}
