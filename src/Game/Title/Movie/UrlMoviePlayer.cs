namespace Nerith.Promotion;

/// <summary>
/// Plays a movie in a picture, or behind everything that a camera shows. It pauses while the window is minimized.
/// </summary>
public sealed class UrlMoviePlayer : Component
{
    /// <summary>
    /// The distance of the movie from the camera, as a share of the farthest distance that the camera shows.
    /// </summary>
    const float FarPlane = 0.99f;

    VideoPlayer? videoPlayer;
    bool isBack;

    public Action? OnPrepareCompleted { get; set; }

    /// <summary>The movie has come to its end.</summary>
    public Action? OnSeekCompleted { get; set; }

    public Action? OnErrorReceived { get; set; }

    public bool isLoop
    {
        get;
        set
        {
            field = value;
            videoPlayer?.IsLooping = value;
        }
    }

    /// <summary>Plays a movie from the movie server as soon as it is prepared.</summary>
    public void Initialize(string filePath, Camera? camera, RawImage? image) =>
        InitializeForStreamingAssets($"{Environment.MovieServerURLRoot}/{Uri.EscapeDataString(filePath)}", camera, image);

    public void Initialize(MovieClip clip, Camera? camera, RawImage? image) =>
        InitializeRenderer(camera, image).Open(clip).Play();

    /// <summary>Plays a movie from a full address or a file.</summary>
    public void InitializeForStreamingAssets(string address, Camera? camera, RawImage? image) =>
        InitializeRenderer(camera, image).Open(address).Play();

    public void Pause() => videoPlayer?.Pause();

    public void Unpause()
    {
        if (videoPlayer is { IsPaused: true })
            videoPlayer.Play();
    }

    protected override void OnEnable() => videoPlayer?.Play();

    protected override void OnDisable() => videoPlayer?.Stop();

    protected override void OnBackground(bool isAway)
    {
        if (isAway && videoPlayer is { IsPlaying: true })
        {
            isBack = true;
            Pause();
        }
        else if (!isAway && isBack)
        {
            isBack = false;
            Unpause();
        }
    }

    VideoPlayer InitializeRenderer(Camera? camera, RawImage? image)
    {
        videoPlayer ??= CreateVideoPlayer();
        image ??= FarPlaneOf(camera ?? throw new ArgumentException("A movie needs a picture or a camera to be seen."));
        image.Texture = videoPlayer.Texture;
        return videoPlayer;
    }

    VideoPlayer CreateVideoPlayer()
    {
        var player = Node.Add<VideoPlayer>();
        player.Volume = SoundUtility.BGMVolume(SoundUtility.VOLUME);
        player.IsLooping = isLoop;
        player.Prepared += () => OnPrepareCompleted?.Invoke();
        player.Ended += () => OnSeekCompleted?.Invoke();
        player.Failed += reason =>
        {
            Log.Warn($"The movie cannot be played: {reason}");
            OnErrorReceived?.Invoke();
        };
        return player;
    }

    RawImage FarPlaneOf(Camera camera)
    {
        var screen = ResourceLoader.Load<Scenode>("Prefabs/MovieScreen")!.Instantiate(Node);
        var canvas = screen.Get<Canvas>()!;
        canvas.Camera = camera;
        canvas.Distance = camera.Far * FarPlane;
        return screen.Below<RawImage>()!;
    }
}
