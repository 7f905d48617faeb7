using Nerith.Promotion;

namespace Nerith.Gacha;

/// <summary>
/// Plays one downloaded movie over and over. Where there is none, or it fails, what lies behind it shows.
/// </summary>
public sealed class LoopingMovie : Component
{
    /// <summary>Stays hidden; each movie has a copy.</summary>
    [Authored] readonly UrlMoviePlayer urlMoviePlayer = null!;

    UrlMoviePlayer? copyPlayer;
    IDisposable? load;
    string? path;

    public event Action? OnErrorReceived;

    /// <summary>Ends the present movie; none begins no other.</summary>
    public void Play(string? address)
    {
        path = address;
        load?.Dispose();
        copyPlayer.Alive()?.Node.Destroy();
        if (path is not null && ResourceLoader.IsLoadCatalog && ResourceLoader.IsExistAddress<MovieClip>(path))
            load = ResourceLoader.AssetBundleLoadAsync<MovieClip>(path).WhereNotNull().Subscribe(Begin);
    }

    protected override void OnBackground(bool isAway)
    {
        if (!isAway)
            Play(path);
    }

    protected override void OnDestroy() => load?.Dispose();

    void Begin(MovieClip clip)
    {
        var player = copyPlayer = urlMoviePlayer.Another();
        player.Node.WhenDestroyed(() => ResourceLoader.Release(clip));
        player.isLoop = true;
        player.OnErrorReceived = () =>
        {
            player.Node.ActiveSelf = false;
            OnErrorReceived?.Invoke();
        };
        player.Initialize(clip, camera: null, player.Node.Below<RawImage>());
    }
}
