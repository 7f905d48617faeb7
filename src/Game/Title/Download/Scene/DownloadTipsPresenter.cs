using Nerith.Auralis;
using Nerith.Promotion;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Download;

/// <summary>Shows the opening movie and pages of tips in turn during a download, and the progress.</summary>
public sealed class DownloadTipsPresenter : Component, IUpdate
{
    public enum Mode { Tips, Movie, Invalid }

    public const string MOVIE_NAME = "Skellan_Avan_0120_03.mp4";

    /// <summary>Seconds for which tips are shown before the movie is played again.</summary>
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

    /// <summary>
    /// What is shown first: the movie if it has not been seen with this version of the game, or else tips.
    /// </summary>
    public static Mode CurrentDownloadUIMode =>
        Instance.GetString(ePlayerPrefsType.DownloadMovie) == Version.Text ? Mode.Tips : Mode.Movie;

    /// <summary>
    /// Whether the game can go on at once after the download. During the first showing of the movie it waits.
    /// </summary>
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

    /// <summary>
    /// The download has ended during the movie. The action runs when the movie ends or the player skips it.
    /// </summary>
    public void DownloadFinish(Action afterMovie)
    {
        onSeekComplete = afterMovie;
        movieSkipButton.Node.ActiveSelf = true;
        progressUI.Node.ActiveSelf = false;
    }

    public void MovieSkip() => MovieSeekCompleted();

    public void Update()
    {
        if (mode != Mode.Tips)
            return;
        transitionTimer += Time.Delta;
        if (transitionTimer >= transitionDuration)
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

    /// <summary>
    /// Shows tips again after the movie, also if it could not be played, and runs the action that waits for its end.
    /// </summary>
    void LeaveMovie()
    {
        seekCompleted = true;
        TipsSetup();
        onSeekComplete?.Invoke();
    }
}
