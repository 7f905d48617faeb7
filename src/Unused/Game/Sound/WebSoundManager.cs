namespace Nerith.Sound;

/// <summary>
/// Plays a sound straight from the game server, without any bank: whole, or piece by piece while it arrives.
/// </summary>
public sealed class WebSoundManager : Component
{
    /// <summary>Frames in each piece of a streamed sound.</summary>
    public const int SplitSampleNum = 8192;

    static readonly PerGame<WebSoundManager?> instance = new(static () => null);

    public static WebSoundManager Instance =>
        instance.Value = OvraEx.Expand.Instancing(instance.Value,
            static () => new Scenode(nameof(WebSoundManager)).Add<WebSoundManager>())!;

    public Routine StreamingPlay(MSoundData fixedSoundData) => Run(StreamingPlay(fixedSoundData.Name));

    public Routine DownloadPlay(MSoundData fixedSoundData) => Run(DownloadPlay(fixedSoundData.Name));

    public IEnumerator<Wait> StreamingPlay(string sound)
    {
        var request = Get(SoundHeaderURL(sound));
        yield return Wait.For(request);
        if (ReadHeader(sound, request.Value!) is not { } header)
            yield break;
        var clip = new Scenode(sound, Node).Add<StreamingClip>();
        clip.Create(header.Name, header.Samples, header.Channels, header.Frequency);
        for (var (no, written) = (0, 0); no <= (header.Samples - 1) / SplitSampleNum; no++)
        {
            request = Get(SoundBodyURL(sound, no));
            yield return Wait.For(request);
            if (request.Value!.Error is not null)
            {
                Log.Warn($"Sound[{sound}] URL:{SoundBodyURL(sound, no)} ボディ読み込みに失敗しました。");
                yield break;
            }
            var samples = StreamingBodyDeserializer.Deserialize(request.Value.Body);
            clip.SetSamples(samples, written / header.Channels);
            written += samples.Length;
            if (no == 0)
                clip.Play();
        }
    }

    public IEnumerator<Wait> DownloadPlay(string sound)
    {
        var player = new Scenode(sound).Add<DownloadClip>();
        var request = Get(SoundURL(sound));
        yield return Wait.For(request);
        if (!player.IsAlive)
            yield break;
        try
        {
            player.AudioClip = request.Value!.Error is { } error ? throw new InvalidDataException(error)
                : SoundClip.Open(request.Value.Body, sound);
            player.Play();
        }
        catch (InvalidDataException)
        {
            Log.Error($"Sound[{sound}] URL:{SoundURL(sound)} AudioClipのロードに失敗しました。");
        }
    }

    protected override void OnCreate() => Scenes.Keep(Node);

    static string SoundURL(string name) =>
        $"{Environment.GameServerURLRoot.TrimEnd('/')}/sound/{Uri.EscapeDataString(name)}";

    static string SoundHeaderURL(string name) => $"{SoundURL(name)}/{Uri.EscapeDataString(name)}_header.txt";

    static string SoundBodyURL(string name, int no) => $"{SoundURL(name)}/{Uri.EscapeDataString(name)}_{no:0000}.txt";

    static Pending<WebResult> Get(string url) => new WebExchange("GET", url).Send();

    static StreamingHeaderDeserializer? ReadHeader(string sound, WebResult answer)
    {
        var header = new StreamingHeaderDeserializer(answer.Body);
        var fault = answer.Error is not null || !header.Deserialize() ? $"URL:{SoundHeaderURL(sound)} ヘッダー読み込みに失敗しました。"
            : header.Channels <= 0 && header.Samples > 0 ? "チャンネル情報が存在しません。"
            : header.Samples <= 0 || header.Frequency <= 0 || (long)header.Samples * header.Channels > Array.MaxLength ? "音声情報が存在しません。"
            : null;
        if (fault is null)
            return header;
        Log.Warn($"Sound[{sound}] {fault}");
        return null;
    }
}

/// <summary>A sound that was downloaded whole. It ends with its scene.</summary>
public sealed class DownloadClip : Component
{
    public SoundClip? AudioClip { get; set; }

    public void Play()
    {
        var audioSource = Node.GetOrAdd<SoundSource>();
        audioSource.Clip = AudioClip;
        audioSource.Play();
    }
}
