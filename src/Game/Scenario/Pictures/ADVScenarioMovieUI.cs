using Nerith.Promotion;

namespace Nerith.ADV;

/// <summary>
/// Plays one movie over the story. The node is destroyed when the movie has ended, has failed or was skipped.
/// </summary>
public sealed class ADVScenarioMovieUI : Component
{
    [Authored] readonly RawImage image = null!;
    UrlMoviePlayer? moviePlayer;
    bool isAsking;

    public void Play(string movie, float ratio)
    {
        image.Node.Get<AspectFitter>()!.Ratio = ratio;
        Loading.Instance.Show(LoadingType.Movie);
        ResourceLoader.LoadFor<MovieClip>(this, AssetPath.ToMoviePath(movie))
            .DefaultIfEmpty().Subscribe(LoadedClip).AddTo(this);
    }

    /// <summary>
    /// Asks whether to skip the movie, which pauses meanwhile. If the windows are hidden, a tap only shows them again.
    /// </summary>
    public void Click()
    {
        if (ADVScenarioCommonUI.Reference?.ShowWindows() == true || moviePlayer is not { } player || isAsking)
            return;
        isAsking = true;
        player.Pause();
        var question = Dialog.Instance.AddYesNoDialog("ムービースキップ", "現在視聴中のムービーをスキップしますか", "スキップ", "キャンセル");
        question.Subscribe(isSkipped =>
        {
            isAsking = false;
            if (isSkipped)
                MovieFinish();
            else
                player.Unpause();
        }).AddTo(this);
    }

    /// <summary>Pauses the movie together with the story.</summary>
    public void Pause(bool isPaused)
    {
        if (isPaused)
            moviePlayer?.Pause();
        else if (!isAsking)
            moviePlayer?.Unpause();
    }

    public void MovieFinish() => Node.Destroy();

    void LoadedClip(MovieClip? clip)
    {
        Loading.Instance.Hide();
        if (clip is null)
        {
            MovieFinish();
            return;
        }
        moviePlayer = Node.Add<UrlMoviePlayer>();
        moviePlayer.OnSeekCompleted = MovieFinish;
        moviePlayer.OnErrorReceived = MovieFinish;
        moviePlayer.Initialize(clip, null, image);
    }
}
