using Nerith.Makers.Sounds;
using SkiaSharp;
using Xunit.Abstractions;

namespace Nerith.Game.Tests;

/// <summary>Measures the sounds as the game decodes them, and draws their spectra into build/pictures/sound.</summary>
public sealed class ListeningTests(ITestOutputHelper output)
{
    static IEnumerable<string> Banks => Directory.GetFiles(Path.GetDirectoryName(Listening.BankFile(""))!)
        .Select(Path.GetFileNameWithoutExtension).OfType<string>().Where(name => !name.StartsWith("Master")).Order();

    [Fact]
    public void All_music_is_equally_loud_and_loops_without_a_seam()
    {
        var pieces = Banks.Where(name => name.StartsWith("bgm")).SelectMany(Listening.Bank)
            .Select(clip => (clip, Sound: Hear(clip))).ToList();
        Draw("music", [.. pieces.Select(piece => (piece.clip.Name, piece.Sound))], columns: 2, width: 900, height: 170);
        Assert.All(pieces, piece =>
        {
            var (clip, loudness, peak) = (piece.clip, Loudness.Of(piece.Sound), Loudness.Peak(piece.Sound));
            output.WriteLine(
                $"{clip.Name}: {clip.Length:0} s, {loudness:0.0} LUFS, peak {peak:0.0} dB, seam {Seam(clip, piece.Sound):0.000}");
            Assert.InRange(loudness, -25, -23);
            Assert.True(peak < -1 && clip.IsLooping && Seam(clip, piece.Sound) < 0.05, clip.Name);
        });
    }

    [Fact]
    public void Effects_and_voices_are_heard_and_neither_clip_nor_click()
    {
        var faults = new List<string>();
        foreach (var bank in Banks.Where(name => !name.StartsWith("bgm")))
        {
            var cues = Listening.Bank(bank).Select(clip => (clip, Sound: Hear(clip))).ToList();
            Draw(bank, [.. cues.Select(cue => (cue.clip.Name, cue.Sound))], columns: 12, width: 160, height: 80);
            foreach (var (clip, sound) in cues)
            {
                var (loudness, peak) = (Loudness.Greatest(sound), Loudness.Peak(sound));
                var edge = Math.Max(Math.Abs(sound.Left[0]), clip.IsLooping ? 0 : Math.Abs(sound.Left[^1]));
                if (loudness is < -33 or > -13 || peak > -1 || edge > 0.005f || clip.IsLooping && Seam(clip, sound) > 0.05)
                    faults.Add($"{bank}/{clip.Name}: {loudness:0.0} LUFS, peak {peak:0.0} dB, edge {edge:0.000}");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static Stereo Hear(SoundClip clip)
    {
        var (samples, sound) = (Listening.Decode(clip), new Stereo(clip.Frames));
        for (var i = 0; i < clip.Frames; i++)
            (sound.Left[i], sound.Right[i]) = (samples[2 * i], samples[2 * i + 1]);
        return sound;
    }

    /// <summary>How much that which leads to the loop's end differs from that which leads to its start, against its own strength.</summary>
    static double Seam(SoundClip clip, Stereo sound)
    {
        var before = Enumerable.Range(1, 2400)
            .Select(i => (End: sound.Left[clip.LoopEnd - i], Start: sound.Left[clip.LoopStart - i])).ToList();
        return Math.Sqrt(before.Sum(pair => Math.Pow(pair.End - pair.Start, 2)) / before.Sum(pair => pair.End * pair.End));
    }

    /// <summary>Each sound from left to right, 50 Hz to 16 kHz upwards.</summary>
    static void Draw(string name, (string Name, Stereo Sound)[] sounds, int columns, int width, int height)
    {
        var fourier = new Fourier(width > 500 ? 4096 : 1024);
        var (real, imaginary) = (new float[fourier.Size], new float[fourier.Size]);
        var window = real.Select((_, i) => MathF.Pow(MathF.Sin(MathF.PI * i / fourier.Size), 2) * 4 / fourier.Size).ToArray();
        using var page = new SKBitmap(columns * width, (sounds.Length + columns - 1) / columns * height);
        var pixels = new SKColor[page.Width * page.Height];
        foreach (var (index, (_, sound)) in sounds.Index())
            for (var x = 0; x < width - 2; x++)
            {
                var start = (int)((long)sound.Length * x / width) - fourier.Size / 2;
                for (var i = 0; i < real.Length; i++)
                    (real[i], imaginary[i]) = ((uint)(start + i) < sound.Length ? sound.Left[start + i] * window[i] : 0, 0);
                fourier.Transform(real, imaginary);
                for (var y = 2; y < height; y++)
                {
                    var line = (int)MathF.Round(16000 * MathF.Pow(320, -(float)y / height) * fourier.Size / Stereo.Rate);
                    var heat = Math.Clamp((20 * MathF.Log10(float.Hypot(real[line], imaginary[line]) + 1e-9f) + 80) / 65, 0, 1);
                    pixels[(index / columns * height + y) * page.Width + index % columns * width + x] =
                        SKColor.FromHsv((250 + 170 * heat) % 360, 100 - 60 * heat * heat, 100 * heat);
                }
            }
        page.Pixels = pixels;
        using var canvas = new SKCanvas(page);
        using var font = new SKFont(SKTypeface.Default, 11);
        using var ink = new SKPaint { Color = SKColors.White, IsAntialias = true };
        foreach (var (index, (label, sound)) in sounds.Index())
            canvas.DrawText($"{label[(label.StartsWith("se_") ? 8 : 0)..]} {(float)sound.Length / Stereo.Rate:0.0}s",
                index % columns * width + 3, index / columns * height + 13, SKTextAlign.Left, font, ink);
        using var image = SKImage.FromBitmap(page);
        Studio.Save(image, $"sound/{name}");
    }
}
