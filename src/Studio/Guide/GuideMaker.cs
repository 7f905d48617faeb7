using Nerith.Studio.Pictures;
using Nerith.Makers.Content;
using Nerith.Makers.Figures;
using SkiaSharp;

namespace Nerith.Studio.Guide;

/// <summary>
/// Makes the layers of the guide's skeleton (content/Tutorial/Guide.xml) from photos of the guide's model. Photos
/// differ only in arms or face, so that every face fits every gesture.
/// </summary>
sealed class GuideMaker : IContentMaker
{
    /// <summary>Sizes in pixels: a whole photo, the square around the head for faces, and a portrait.</summary>
    const int Width = 800, Height = 900, FaceSize = 240, PortraitSize = 256;

    static readonly Shot rest = new("idle", 0, "calm", Camera: new(-10, 2, 0), Span: 0.96f, Position: new(0.5f, 0.24f));

    static readonly Dictionary<string, Shot> gestures = new()
    {
        ["rest"] = rest,
        ["talk"] = rest with { Arms = "poseInvite" },
        ["think"] = rest with { Arms = "poseIdea" },
        ["happy"] = rest with { Arms = "poseCheer" },
    };

    static readonly Dictionary<string, Shot> faces = new()
    {
        ["eyesHalf"] = rest with { Face = "sly/calm/calm" },
        ["eyesClosed"] = rest with { Face = "closed/calm/calm" },
        ["browsThink"] = rest with { Face = "calm/worry/calm" },
        ["mouthThink"] = rest with { Face = "calm/worry" },
        ["mouthSmile"] = rest with { Face = "calm/smile" },
        ["mouthJoy"] = rest with { Face = "calm/joy" },
        ["mouthGrin"] = rest with { Face = "calm/smile", Says = Vowel.I },
        ["mouthA"] = rest with { Says = Vowel.E },
        ["mouthO"] = rest with { Says = Vowel.U },
    };

    static readonly Dictionary<string, Shot> portraits = new()
    {
        ["portraitA"] = rest with { Face = "calm/smile" },
        ["portraitB"] = rest with { Face = "joy" },
    };

    public IReadOnlyList<string> Code => ["Guide", .. Photographer.Code];

    public BuildPhase Phase => BuildPhase.Pictures;

    public IEnumerable<ContentStep> Plan(string content, string build)
    {
        var modelFile = Path.Combine(build, Character.Guide(content).Model);
        string FileOf(string name) => Path.Combine(build, "Pictures", "Guide", name + ".webp");
        string[] names = [.. gestures.Keys, .. faces.Keys, .. portraits.Keys, "crystal"];
        yield return new([modelFile], [.. names.Select(FileOf)], () => Make(modelFile, (name, picture) =>
        {
            using (picture)
                picture.Save(FileOf(name));
        }));
    }

    static void Make(string modelFile, Action<string, SKImage> save)
    {
        var model = Model.Load(modelFile);
        using var plain = Take(rest);
        foreach (var (name, shot) in gestures)
            save(name, Take(shot).Image);
        foreach (var (name, shot) in faces)
            using (var photo = Take(shot))
                save(name, Patch.Between(plain, photo, FaceSize));
        foreach (var (name, shot) in portraits)
            using (var photo = Take(shot))
                save(name, photo.Crop(PortraitSize, PortraitSize, span: 0.38f, headAt: 0.48f));
        save("crystal", Crystal());
        Photographer.Dismiss(model);

        Photo Take(Shot shot) => Photographer.Take(model, shot, null, Width, Height);
    }

    /// <summary>One of the glowing hexagons that float around the guide.</summary>
    static SKImage Crystal() => Drawing.Paint(128, 128, canvas =>
    {
        var colour = SKColor.Parse("#2CC4C0");
        var corners = Drawing.Hexagon(64, 64, 34);
        var glow = Drawing.Flat(SKColor.Parse("#9FF5EC"));
        glow.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 10);
        canvas.Polygon(glow, corners);
        canvas.Polygon(Drawing.Flat(colour), corners);
        canvas.Facet(64, 64, 34, 0.8f);
        canvas.Polygon(Drawing.Line(SKColors.White, 2.5f), corners);
    });
}
