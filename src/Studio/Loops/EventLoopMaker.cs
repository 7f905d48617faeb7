using Nerith.Makers.Content;
using Nerith.Makers.Stages;
using Nerith.Studio.Backgrounds;
using Nerith.Studio.Pictures;
using SkiaSharp;

namespace Nerith.Studio.Loops;

/// <summary>
/// For each kind of event with a map a movie of the place behind it, as content/Stages/EventMovies.txt has it.
/// </summary>
sealed class EventLoopMaker : IContentMaker
{
    /// <summary>How far the camera drifts during a loop, in metres to the right and up.</summary>
    static readonly Vector2 drift = new(0.5f, 0.2f);

    /// <summary>How much brighter the light around the sun or the moon becomes.</summary>
    const float Shine = 0.22f;

    public IReadOnlyList<string> Code => ["Loops", "/Makers/Movies", "Backgrounds", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        string[] tables = [.. ((string[])["Stages/EventMovies.txt", "Stages/Backgrounds.txt", "Figures/Pictures/Sceneries.json"])
            .Select(table => Path.Combine(content, table))];
        var views = View.ReadAll(tables[1]);
        var sceneries = Scenery.Read(tables[2]);
        foreach (var (place, air) in TextLine.ReadAll(tables[0], static words =>
                     words is [var place, var air]
                         ? (place, air) : throw new FormatException($"a movie has 2 columns, not {words.Length}")))
        {
            var view = views.Find(view => view.Names.Contains(place))
                ?? throw new InvalidDataException($"Backgrounds.txt has no \"{place}\".");
            var stage = Path.Combine(build, StageMaker.Scenes, view.Stage + ".glb");
            var kind = int.Parse(place.Split('_')[^1]);
            var movie = Path.Combine(build, "AssetBundle", "Graphics", "Movie", "EventBG", $"{kind}.webp");
            yield return new([.. tables, stage], [movie],
                () => File.WriteAllBytes(movie, Montage.Cut([Scene(view, stage, sceneries[air])])));
        }
    }

    static IEnumerable<SKImage> Scene(View view, string stageFile, Scenery scenery)
    {
        var stage = Model.Load(stageFile);
        var easel = new Easel(scenery, new Random(view.Names[0].Length), new(-Easel.Width, 0));
        var motes = Motes.Gather(easel, isNear: false).Concat(Motes.Gather(easel, isNear: true))
            .Where(mote => mote.Kind == scenery.Motes).ToList();
        var light = SKColor.Parse(scenery.Light);
        foreach (var frame in LoopRecorder.Film(Open, settling: 0, Finish))
            yield return frame;
        Photographer.Dismiss(stage);

        Action<float> Open(RenderTexture film)
        {
            var eye = view.Open(stage, film).Transform;
            var position = eye.Position;
            var right = eye.Right;
            return share =>
            {
                var (sin, cos) = MathF.SinCos(share * MathF.Tau);
                eye.Position = position + right * drift.X * sin + Vector3.UnitY * drift.Y * (1 - cos);
            };
        }

        SKImage Finish(SKImage picture, float share)
        {
            using (picture)
                return Illustration.Paint(LoopFilm.Width, LoopFilm.Height, canvas =>
                {
                    canvas.DrawImage(picture, new SKRect(0, 0, Illustration.Width, Illustration.Height), Drawing.Smooth);
                    canvas.Glow(easel.SunPlace.X, easel.SunPlace.Y, 620, 460, light,
                        Shine * (1 - MathF.Cos(share * MathF.Tau)) / 2);
                    DriftingMotes.Draw(canvas, motes, share, Montage.Seconds);
                });
        }
    }
}
