using Nerith.Studio.Pictures;
using Nerith.Makers.Content;
using Nerith.Makers.Stages;
using SkiaSharp;

namespace Nerith.Studio.Backgrounds;

/// <summary>Takes the backgrounds of menus from the stages, as content/Stages/Backgrounds.txt lists them.</summary>
sealed class BackgroundMaker : IContentMaker
{
    const int Width = 1334, Height = 750, Oversize = 2;

    public IReadOnlyList<string> Code => ["Backgrounds", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var table = Path.Combine(content, "Stages", "Backgrounds.txt");
        return from view in View.ReadAll(table)
               group view by view.Stage into views
               let model = Path.Combine(build, StageMaker.Scenes, views.Key + ".glb")
               let files = views.Select(view => view.Addresses.Select(FileOf).ToArray()).ToArray()
               select new ContentStep([model, table], [.. files.SelectMany(same => same)],
                   () => Make(Model.Load(model), views.Zip(files)));

        string FileOf(string address) => Path.Combine(build, "AssetBundle", "UI", address + ".webp");
    }

    static void Make(Model stage, IEnumerable<(View View, string[] Files)> orders)
    {
        foreach (var (view, files) in orders)
        {
            using var large = Photographer.InStudio(() => Expose(stage, view));
            using var picture = large.Resized(Width, Height);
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
            view.Open(stage, film);
            Loop.IsDrawing = true;
            Loop.Step(1 / 30f);
            return film.ToImage();
        }
        finally
        {
            Loop.Stop();
        }
    }
}
