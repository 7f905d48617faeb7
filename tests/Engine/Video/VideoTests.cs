using Nerith.Formats;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class VideoTests : IDisposable
{
    const int Frames = 10, Rate = 8000;

    /// <summary>One second whose frames grow ever redder, with a steady tone.</summary>
    static readonly byte[] movie =
        AviWriter.Write(32, 18, Frames, [.. Enumerable.Range(0, Frames).Select(frame => Jpeg(frame))],
            new([.. Enumerable.Repeat<short>(16384, Rate)], 1, Rate));

    /// <summary>The same frames without sound, each of which tells only what changes.</summary>
    static readonly byte[] loop = Webp();

    readonly string file = Path.GetTempFileName();
    readonly List<string> events = [];

    public static TheoryData<string, byte[]> Hostile => new()
    {
        { "not an AVI", [] },
        { "not an AVI", "<html>Not here</html>"u8.ToArray() },
        { "cut off", movie[..(movie.Length / 2)] },
        { "cut off", With("00dc", 4, int.MaxValue) },
        { "frames are missing", With("vids", 32, Frames + 1) },
        { "pace", With("vids", 20, 0) },
        { "size", With("strf", 12, 100_000) },
        { "not Motion JPEG", With("strf", 24, 0) },
        { "not a JPEG of its size", AviWriter.Write(32, 18, Frames, [Jpeg(0), Jpeg(1, width: 640)]) },
        { "frame 1", AviWriter.Write(32, 18, Frames, [Jpeg(0), Jpeg(1)[..^40]]) },
        { "cut off", loop[..(loop.Length / 2)] }
    };

    public void Dispose()
    {
        File.Delete(file);
        Loop.DrawsRarely = false;
    }

    [Fact]
    public async Task A_movie_waits_prepared_plays_with_its_sound_pauses_and_ends_once()
    {
        using var server = new LoopbackServer(async (_, stream) =>
        {
            await LoopbackServer.Write(stream,
                $"HTTP/1.1 200 OK\r\nConnection: close\r\nContent-Length: {movie.Length}\r\n\r\n");
            await stream.WriteAsync(movie);
        });
        await using var player = await TestPlayer.Start(static () => { });
        var loudest = 0f;
        Mixer.Tap = output => loudest = output.IsEmpty ? loudest : output[^1];
        var video = Watch().Open(server.Url + "/movie");
        video.Prepare();
        await player.WaitFor(() => video.IsPrepared, "the first frame");
        await player.Wait(0.3);
        Assert.Equal((0, 32, 0f), (video.Frame, video.Texture.Width, loudest));

        video.Play();
        await player.WaitFor(() => video.Position >= 0.5, "the middle");
        Assert.True(loudest > 0.1f);
        video.Pause();
        var paused = (video.Position, video.Frame);
        await player.Wait(2);
        Assert.Equal((paused, 0f), ((video.Position, video.Frame), loudest));
        using (var shown = SKBitmap.FromImage(video.Texture.Image))
            Assert.InRange(shown.GetPixel(9, 9).Red, video.Frame * 25 - 4, video.Frame * 25 + 4);

        video.Play();
        await player.Wait(3);
        Assert.Equal(["prepared", "ended"], events);
        Assert.False(video.IsPlaying);
    }

    [Fact]
    public async Task A_looping_movie_tells_each_end_until_it_is_stopped()
    {
        await using var player = await TestPlayer.Start(static () => { });
        var video = Watch().Open(MovieClip.Open(movie, "test"));
        video.IsLooping = true;
        video.Play();
        await player.WaitFor(() => events.Count == 4, "three ends");
        video.Stop();
        await player.Wait(3);
        Assert.Equal(["prepared", "ended", "ended", "ended"], events);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_loop_has_no_seam_each_frame_is_seen_equally_long(bool drawsRarely)
    {
        Loop.DrawsRarely = drawsRarely;
        await using var player = await TestPlayer.Start(static () => { });
        var video = Watch().Open(MovieClip.Open(loop, "test"));
        video.IsLooping = true;
        video.Play();
        await player.WaitFor(() => video.Frame == 1, "the second frame");
        for (var step = 0; step < 90; step++)
        {
            Assert.Equal((int)(video.Position * Frames + 0.001), video.Frame);
            using (var shown = SKBitmap.FromImage(video.Texture.Image))
                Assert.InRange(shown.GetPixel(9, 9).Red, video.Frame * 25 - 9, video.Frame * 25 + 9);
            await player.Frames(1);
        }
        Assert.Equal(["prepared", "ended", "ended", "ended"], events);
    }

    [Fact]
    public async Task A_hidden_movie_is_silent_and_goes_on_when_it_is_seen_again()
    {
        await using var player = await TestPlayer.Start(static () => { });
        var loudest = 0f;
        Mixer.Tap = output => loudest = output.IsEmpty ? loudest : output[^1];
        var video = Watch().Open(MovieClip.Open(movie, "test"));
        video.Play();
        await player.WaitFor(() => video.Position >= 0.5, "the middle");
        video.Node.ActiveSelf = false;
        var hidden = video.Position;
        await player.Wait(2);
        Assert.Equal((hidden, 0f), (video.Position, loudest));
        video.Node.ActiveSelf = true;
        await player.Wait(0.2);
        Assert.True(video.Position > hidden && loudest > 0.1f);
    }

    [Theory, MemberData(nameof(Hostile), DisableDiscoveryEnumeration = true)]
    public async Task A_faulty_file_ends_in_an_error(string reason, byte[] bytes)
    {
        File.WriteAllBytes(file, bytes);
        await using var player = await TestPlayer.Start(static () => { });
        var video = Watch().Open(file);
        video.IsLooping = true;
        video.Play();
        await player.WaitFor(() => !video.IsPlaying, "the error");
        Assert.Contains(reason, events[^1]);
    }

    [Fact]
    public void No_changed_byte_is_anything_but_a_movie_or_a_faulty_file()
    {
        for (var index = 0; index < 400; index++)
            foreach (var value in new byte[] { 0, 3, 0x80, 0xFF })
            {
                var changed = movie.ToArray();
                changed[index] = value;
                Assert.True(Record.Exception(() => MovieClip.Open(changed, "test")) is null or InvalidDataException,
                    $"{value} at {index}");
            }
    }

    static byte[] Jpeg(int frame, int width = 32)
    {
        using var picture = Picture(frame, width);
        return picture.Encode(SKEncodedImageFormat.Jpeg, 95).ToArray();
    }

    static SKBitmap Picture(int frame, int width = 32)
    {
        var picture = new SKBitmap(width, 18);
        picture.Erase(new SKColor((byte)(frame * 25), 40, 90));
        for (var x = 16; x < width; x++)
            picture.SetPixel(x, x % 18, SKColors.White);
        return picture;
    }

    static byte[] Webp()
    {
        var pictures = Enumerable.Range(0, Frames).Select(static frame => Picture(frame)).ToList();
        using var file = SKWebpEncoder.EncodeAnimated(
            [.. pictures.Select(static picture => new SKWebpEncoderFrame(picture, TimeSpan.FromSeconds(1.0 / Frames)))],
            new(SKWebpEncoderCompression.Lossy, 95));
        pictures.ForEach(static picture => picture.Dispose());
        return file!.ToArray();
    }

    /// <summary>The movie with one number changed, some bytes after the first of these letters.</summary>
    static byte[] With(string tag, int offset, int value)
    {
        var changed = movie.ToArray();
        BitConverter.TryWriteBytes(changed.AsSpan(changed.AsSpan().IndexOf(System.Text.Encoding.ASCII.GetBytes(tag)) + offset), value);
        return changed;
    }

    VideoPlayer Watch()
    {
        var video = new Scenode("video").Add<VideoPlayer>();
        video.Prepared += () => events.Add("prepared");
        video.Ended += () => events.Add("ended");
        video.Failed += events.Add;
        return video;
    }
}
