using Nerith.Promotion;

namespace Nerith.ADV;

/// <summary>Plays one movie over the story, and destroys itself when that has ended, has failed or is skipped.</summary>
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

    /// <summary>The movie waits while the player is asked whether to skip it. A tap first brings hidden windows back.</summary>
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

    /// <summary>It also waits while the story does.</summary>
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
        moviePlayer.OnSeekCompleted = moviePlayer.OnErrorReceived = MovieFinish;
        moviePlayer.Initialize(clip, null, image);
    }
}
