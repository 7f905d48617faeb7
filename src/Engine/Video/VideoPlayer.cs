using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// Plays a movie into a texture, with its sound. The next frame is decoded in the background while one is shown; frames
/// that would come too late are left out, so that picture and sound stay together. Its events are raised in a frame,
/// never inside a call. While the component is disabled the movie stands still.
/// </summary>
public sealed class VideoPlayer : Component, IUpdate
{
    const double LoadSeconds = 60;

    readonly MovieTexture texture = new();
    Func<Task<MovieClip>>? source;
    MovieClip? clip;
    Pending<MovieClip>? loading;
    (int Frame, Pending<SKImage> Work)? next;
    PlayingSound? sound;
    bool isWanted, isRunning;

    /// <summary>Raised when the first frame is in the texture.</summary>
    public event Action? Prepared;

    /// <summary>Raised when the last frame has been shown for its time; a looping movie goes on.</summary>
    public event Action? Ended;

    /// <summary>Raised with the reason when the movie cannot be played. Playing it again loads it again.</summary>
    public event Action<string>? Failed;

    /// <summary>The present picture: black until the movie is prepared, and the last one after it has stopped.</summary>
    public Texture Texture => texture;

    /// <summary>Whether the movie starts again after its last frame.</summary>
    public bool IsLooping { get; set; }

    public float Volume { get; set; } = 1;

    public bool IsPrepared { get; private set; }

    /// <summary>Whether the movie plays, or will as soon as it is prepared.</summary>
    public bool IsPlaying => isWanted && !IsPaused;

    public bool IsPaused { get; private set; }

    /// <summary>Seconds from the beginning.</summary>
    public double Position { get; private set; }

    /// <summary>The index of the frame in the texture; −1 before the first.</summary>
    public int Frame { get; private set; } = -1;

    /// <summary>Chooses a movie by its web address or the path of its file.</summary>
    public VideoPlayer Open(string address) =>
        Open(async () => MovieClip.Open(await Fetch(address).ConfigureAwait(false), address));

    public VideoPlayer Open(MovieClip movie) => Open(() => Task.FromResult(movie));

    public void Prepare()
    {
        if (clip is null && source is not null)
            loading ??= Pending<MovieClip>.From(Task.Run(source)!);
    }

    /// <summary>Continues after a pause, or else starts from the beginning as soon as the movie is prepared.</summary>
    public void Play()
    {
        Prepare();
        isWanted = source is not null;
        IsPaused = false;
        sound?.IsPaused = false;
    }

    public void Pause()
    {
        IsPaused = isWanted;
        sound?.IsPaused = true;
    }

    public void Stop()
    {
        isWanted = false;
        IsPaused = false;
        Rewind();
    }

    public void Update()
    {
        if (loading is { IsDone: true } loaded)
        {
            clip = loaded.Value;
            loading = null;
            if (loaded.Error is { } error)
                Fail(error);
        }
        if (clip is null || IsPrepared && !IsPlaying)
            return;
        if (isRunning)
            Position += Time.UnscaledDelta;
        var hasEnded = isRunning && Position >= clip.Length;
        if (hasEnded)
            End(clip);
        if (!hasEnded || IsLooping)
            ShowFrame(clip);
        if (hasEnded)
            Guard.Raise(Ended, this);
    }

    protected override void OnEnable() => sound?.IsPaused = IsPaused;

    protected override void OnDisable() => sound?.IsPaused = true;

    protected override void OnDestroy()
    {
        Stop();
        texture.Dispose();
    }

    static async Task<byte[]> Fetch(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var uri) || uri.IsFile)
            return await File.ReadAllBytesAsync(uri?.LocalPath ?? address).ConfigureAwait(false);
        var result = await new WebExchange("GET", address) { TimeLimit = LoadSeconds }.SendAsync().ConfigureAwait(false);
        return result.Error is null ? result.Body : throw new IOException($"{address}: {result.Error}");
    }

    VideoPlayer Open(Func<Task<MovieClip>> load)
    {
        Forget();
        source = load;
        return this;
    }

    void ShowFrame(MovieClip movie)
    {
        var due = (int)(Position * movie.FramesPerSecond);
        if (next is var (frame, work) && work.IsDone && frame <= due)
        {
            next = null;
            if (work.Error is { } error)
            {
                Fail(error);
                return;
            }
            texture.Replace(work.Value!);
            Frame = frame;
        }
        if (Loop.DrawsRarely && isRunning)
        {
            if (Frame != due)
                texture.Replace(() => movie.Decode(due % movie.Frames));
            Frame = due;
            return;
        }
        var wanted = Math.Max(Frame + 1, due);
        // Frames after the last one belong to the next round.
        if (next is null && (wanted < movie.Frames || IsLooping))
            next = (wanted, Pending<SKImage>.From(Task.Run(SKImage? () => movie.Decode(wanted % movie.Frames))));
        if (Frame < 0)
            return;
        if (!IsPrepared)
        {
            IsPrepared = true;
            Guard.Raise(Prepared, this);
        }
        else if (!isRunning)
        {
            isRunning = true;
            StartSound(movie);
        }
    }

    void StartSound(MovieClip movie)
    {
        sound?.Stop();
        sound = movie.Sound is null ? null : Mixer.Play(movie.Sound, SoundBus.Music, Volume);
    }

    void End(MovieClip movie)
    {
        if (!IsLooping)
        {
            isWanted = false;
            Rewind();
            return;
        }
        Position %= movie.Length;
        Frame = -1;
        if (next is var (frame, work) && frame >= movie.Frames)
            next = (frame - movie.Frames, work);
        else
            DropNext();
        StartSound(movie);
    }

    void Fail(Exception error)
    {
        Forget();
        Guard.Raise(Failed, error.Message);
    }

    void Rewind()
    {
        sound?.Stop();
        sound = null;
        DropNext();
        isRunning = false;
        Position = 0;
        Frame = -1;
    }

    void Forget()
    {
        Stop();
        clip = null;
        loading = null;
        IsPrepared = false;
    }

    void DropNext()
    {
        next?.Work.Finished += static dropped => dropped.Value?.Dispose();
        next = null;
    }

    sealed class MovieTexture() : Texture(Black())
    {
        Func<SKImage>? undecoded;

        public void Replace(SKImage frame)
        {
            Show(frame);
            MarkChanged();
        }

        /// <summary>Shows a frame that is decoded when it is drawn.</summary>
        public void Replace(Func<SKImage> frame)
        {
            undecoded = frame;
            if (IsUploaded)
                Show(frame());
            else
                Show(0, Width, Height);
            MarkChanged();
        }

        private protected override SKImage Drawn() => undecoded?.Invoke() ?? base.Drawn();

        static SKImage Black() => SKImage.FromPixelCopy(new SKImageInfo(1, 1, SKColorType.Rgba8888), [0, 0, 0, 255]);
    }
}
