using Nerith.Makers.Content;
using Nerith.Studio.Pictures;
using Nerith.Makers.Figures;
using Nerith.Makers.Sounds;
using SkiaSharp;

namespace Nerith.Studio.Movies;

/// <summary>
/// Cuts the opening movie from the heroines' illustrations and the title's music, for the movie server.
/// </summary>
sealed class MovieMaker : IContentMaker
{
    const string Movie = "Public/movie/Skellan_Avan_0120_03.avi";

    /// <summary>
    /// The section in which everyone sings the theme. The first heroine comes with it, and each next on a beat.
    /// </summary>
    const string Song = "bgm_0031_title_sp01", Chorus = "noon3";

    const string Music = $"InAppResources/AudioClip/bgm_0031/{Song}.ogg";

    /// <summary>Half the game's pace, so that every frame is seen equally long.</summary>
    const int FramesPerSecond = 15;

    const int Width = 960, Height = 540, Quality = 64;

    const float FadeIn = 0.4f, FadeOut = 2;

    public IReadOnlyList<string> Code => ["Movies", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Collages;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var cast = Character.ReadAll(content).Where(character => character.Number == 1)
            .OrderBy(character => character.Id).ToList();
        var pictures = cast
            .Select(character => Path.Combine(build,
                $"AssetBundle/UI/Icons/Characters/{character.Id}/{character.Id}_F.webp")).ToList();
        var music = Path.Combine(build, Music);
        var movie = Path.Combine(build, Movie);
        yield return new([music, .. pictures, .. cast.Select(character => character.Source)], [movie], () =>
        {
            using var opening = new Opening(
                [.. cast.Zip(pictures, (character, file) => (character.Heroine, Texture.Decode(File.ReadAllBytes(file))))]);
            var frames = new byte[(int)(opening.Length * FramesPerSecond)][];
            Parallel.For(0, frames.Length, frame => frames[frame] = Shoot(opening, (float)frame / FramesPerSecond));
            File.WriteAllBytes(movie, AviWriter.Write(Width, Height, FramesPerSecond, frames,
                Excerpt(music, SongMaker.BeginningOf(content, Song, Chorus) - Opening.Prologue, opening.Length)));
        });
    }

    static byte[] Shoot(Opening opening, float time)
    {
        using var frame = Pictures.Drawing.Paint(Width, Height, canvas =>
        {
            canvas.Scale(Width / Opening.Width, Height / Opening.Height);
            opening.Draw(canvas, time);
        });
        using var jpeg = frame.Encode(SKEncodedImageFormat.Jpeg, Quality);
        return jpeg.ToArray();
    }

    /// <summary>Cuts a piece out of the music, at half its sample rate: each sample is the mean of two.</summary>
    static MovieSound Excerpt(string file, double start, float seconds)
    {
        var music = SoundClip.Open(File.ReadAllBytes(file), file);
        music.Load();
        SpinWait.SpinUntil(() => music.State != SoundClip.LoadState.Loading);
        var channels = music.Channels;
        var rate = music.Frequency / 2;
        var samples = new short[(int)(seconds * rate) * channels];
        var whole = new float[samples.Length * 2];
        if (!music.Read(whole, (int)(start * music.Frequency)))
            throw new InvalidDataException($"{file} is too short for the opening movie, which takes {seconds} s from {start} s on.");
        for (var i = 0; i < samples.Length; i++)
        {
            var (frame, channel) = Math.DivRem(i, channels);
            var time = (float)frame / rate;
            var first = frame * 2 * channels + channel;
            var gain = MathF.Min(1, MathF.Min(time / FadeIn, (seconds - time) / FadeOut));
            samples[i] = (short)(Math.Clamp((whole[first] + whole[first + channels]) / 2 * gain, -1, 1) * short.MaxValue);
        }
        return new(samples, channels, rate);
    }
}
