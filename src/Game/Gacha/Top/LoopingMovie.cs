using Nerith.Promotion;

namespace Nerith.Gacha;

/// <summary>
/// Plays one downloaded movie in a loop. The movie fades in over what is behind it, which stays visible if there is no
/// movie or it fails.
/// </summary>
public sealed class LoopingMovie : Component
{
    const float FadeSeconds = 0.4f;

    /// <summary>A hidden template, of which a copy is made for every movie.</summary>
    [Authored] readonly UrlMoviePlayer urlMoviePlayer = null!;

    UrlMoviePlayer? copyPlayer;
    IDisposable? load;
    string? path;

    public event Action? OnErrorReceived;

    /// <summary>The movie has faded in and covers everything behind it.</summary>
    public event Action? Covers;

    /// <summary>Replaces the present movie by another one, or by nothing for null.</summary>
    /// <returns>Whether a movie is being loaded.</returns>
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

    /// <param name="movie">The scope that holds the clip. It is released with the player.</param>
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
        // Another screen may have come over this one while the movie was loaded.
        player.Initialize(clip, camera: null, player.Node.Below<RawImage>(inactive: true));
    }
}
