using Nerith.Promotion;

namespace Nerith.Gacha;

/// <summary>
/// Plays one downloaded movie over and over. It comes softly over what lies behind it, which shows where there is none or it fails.
/// </summary>
public sealed class LoopingMovie : Component
{
    const float FadeSeconds = 0.4f;

    /// <summary>Stays hidden; each movie has a copy.</summary>
    [Authored] readonly UrlMoviePlayer urlMoviePlayer = null!;

    UrlMoviePlayer? copyPlayer;
    IDisposable? load;
    string? path;

    public event Action? OnErrorReceived;

    /// <summary>Nothing that lies behind it is seen any longer.</summary>
    public event Action? Covers;

    /// <summary>Ends the present movie; none begins no other.</summary>
    /// <returns>Whether there is a movie to come.</returns>
    public bool Play(string? address)
    {
        load?.Dispose();
        if (address != path)
            copyPlayer.Alive()?.Node.Destroy();
        path = address;
        if (path is null || !ResourceLoader.IsLoadCatalog || !ResourceLoader.IsExistAddress<MovieClip>(path))
            return false;
        var movie = new AssetScope();
        load = movie.Load<MovieClip>(path).Subscribe(clip => Begin(clip, movie));
        return true;
    }

    protected override void OnBackground(bool isAway)
    {
        if (!isAway)
            Play(path);
    }

    protected override void OnDestroy() => load?.Dispose();

    /// <param name="movie">Holds the clip.</param>
    void Begin(MovieClip clip, AssetScope movie)
    {
        var former = copyPlayer;
        var player = copyPlayer = urlMoviePlayer.Another();
        player.Node.SiblingIndex = int.MaxValue;
        movie.AddTo(player.Node);
        player.isLoop = true;
        player.OnPrepareCompleted = () => player.Node.Get<CanvasGroup>()!.FadeTo(1, FadeSeconds).OnComplete(() =>
        {
            former.Alive()?.Node.Destroy();
            Covers?.Invoke();
        });
        player.OnErrorReceived = () =>
        {
            player.Node.ActiveSelf = false;
            OnErrorReceived?.Invoke();
        };
        player.Initialize(clip, camera: null, player.Node.Below<RawImage>());
    }
}
