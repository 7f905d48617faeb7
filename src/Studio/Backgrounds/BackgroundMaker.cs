using System.Globalization;
using Nerith.Studio.Pictures;
using Nerith.World.Content;
using Nerith.World.Stages;
using SkiaSharp;

namespace Nerith.Studio.Backgrounds;

/// <summary>Takes the backgrounds of menus from the stages, as content/Stages/Backgrounds.txt lists them.</summary>
sealed class BackgroundMaker : IContentMaker
{
    const int Width = 1334, Height = 750, Oversize = 2;

    public IReadOnlyList<string> Code => ["Backgrounds"];

    public Stage Stage => Stage.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = Path.Combine(content, "Stages", "Backgrounds.txt");
        return from view in View.ReadAll(table)
               group view by view.Stage into views
               let model = Path.Combine(build, StageMaker.Scenes, views.Key + ".glb")
               let files = views.Select(view => view.Addresses.Select(FileOf).ToArray()).ToArray()
               select new ContentStep([model, table], [.. files.SelectMany(same => same)], () => Make(Model.Load(model), views.Zip(files)));

        string FileOf(string address) => Path.Combine(build, "AssetBundle", "UI", address + ".webp");
    }

    static void Make(Model stage, IEnumerable<(View View, string[] Files)> orders)
    {
        foreach (var (view, files) in orders)
        {
            using var large = Photographer.InStudio(() => Expose(stage, view));
            using var picture = Sheet.Paint(Width, Height,
                canvas => canvas.DrawImage(large, new SKRect(0, 0, Width, Height), Sheet.Smooth));
            picture.Save(files[0]);
            foreach (var file in files[1..])
                File.Copy(files[0], file, overwrite: true);
        }
        Photographer.Dismiss(stage);
    }

    static SKImage Expose(Model stage, View view)
    {
        Photographer.Prepare();
        using var film = new RenderTexture(Width * Oversize, Height * Oversize);
        try
        {
            stage.Template.Instantiate().Get<Atmosphere>()!.Mood = view.Mood;
            var camera = new Scenode("Camera").Add<Camera>();
            (camera.Target, camera.FieldOfView, camera.Near, camera.Far, camera.HasEffects) = (film, view.Lens, 0.5f, 2600, true);
            (camera.Transform.Position, camera.Transform.LocalAngles) = (view.Place, view.Angles);
            Loop.IsDrawing = true;
            Loop.Step(1 / 30f);
            return film.Image.ToRasterImage(ensurePixelData: true);
        }
        finally
        {
            Loop.Stop();
        }
    }

    sealed record View(string[] Names, string Stage, string Mood, Vector3 Place, Vector3 Angles, float Lens)
    {
        public IEnumerable<string> Addresses => Names.Select(name => name.Contains('/') ? name : $"BG/{name}");

        public static IEnumerable<View> ReadAll(string table)
        {
            foreach (var (index, line) in File.ReadLines(table).Index())
            {
                var words = line.Split('#')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
                float At(int column) => float.Parse(words[column], CultureInfo.InvariantCulture);
                if (words.Length >= 9)
                    yield return new([words[0], .. words[9..]], words[1], words[2],
                        new(At(3), At(4), At(5)), new(At(6), At(7), 0), At(8));
                else if (words.Length > 0)
                    throw new InvalidDataException($"{Path.GetFileName(table)}:{index + 1}: a view has 9 columns or more, not {words.Length}.");
            }
        }
    }
}
