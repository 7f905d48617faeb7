using System.Numerics;
using Nerith.Makers.Effects;
using SkiaSharp;

namespace Nerith.Game.Tests;

/// <summary>Every effect in four moments, one sheet for each description, in build/pictures/effects.</summary>
public sealed class EffectSheets
{
    const int Width = 500, Height = 376;

    static readonly ILookup<string, EffectRecipe> recipes =
        new EffectLibrary(ContentFolder.Path).Recipes.ToLookup(recipe => Path.GetFileNameWithoutExtension(recipe.Source));

    /// <summary>Seconds to look at, and how large it is shown, where even shares of the length at life size would miss the point.</summary>
    static readonly Dictionary<string, (float[] Moments, float Zoom)> directions = new()
    {
        ["outing-gain"] = ([0.05f, 0.15f, 0.28f, 0.42f], 1.2f),
        ["outing-touch"] = ([0.05f, 0.2f, 0.4f, 0.65f], 1.2f),
        ["hit"] = ([0.04f, 0.1f, 0.2f, 0.36f], 1.3f),
        ["hit-element"] = ([0.04f, 0.1f, 0.2f, 0.4f], 1.2f),
        ["critical"] = ([0.08f, 0.19f, 0.3f, 0.5f], 1),
        ["slash"] = ([0.08f, 0.19f, 0.3f, 0.45f], 1.1f),
        ["magic"] = ([0.4f, 0.72f, 0.98f, 1.35f], 0.95f),
        ["finish"] = ([0.7f, 1.28f, 2.02f, 2.45f], 0.75f),
        ["barrier"] = ([0.25f, 0.42f, 0.62f, 2], 1.2f),
        ["dissolve"] = ([0.17f, 0.48f, 0.72f, 1.1f], 1.05f),
        ["heal"] = ([0.18f, 0.55f, 0.85f, 1.2f], 1.2f),
        ["blow"] = ([0.01f, 0.1f, 0.2f, 0.3f], 1),
        ["ward"] = ([0.01f, 0.12f, 0.3f, 0.5f], 1.2f),
        ["ailment"] = ([0.15f, 0.35f, 0.6f, 0.85f], 1.3f),
        ["warp-end"] = ([0.05f, 0.15f, 0.3f, 0.5f], 1.2f),
        ["skill-points"] = ([0.15f, 0.35f, 0.58f, 0.75f], 1.3f),
        ["target"] = ([0.05f, 0.12f, 0.2f, 0.4f], 1.2f),
        ["touch"] = ([0.04f, 0.12f, 0.22f, 0.35f], 5),
        ["loading"] = ([0.15f, 0.5f, 0.9f, 1.4f], 8),
        ["mission-clear"] = ([0.1f, 0.24f, 0.42f, 0.75f], 3),
        ["wishRain"] = ([0.5f, 1, 1.6f, 2.4f], 0.5f),
        ["confetti"] = ([0.15f, 0.5f, 1.4f, 5], 1),
        ["title-logo"] = ([0.3f, 0.6f, 1, 4], 1.3f),
        ["still-card"] = ([0.3f, 0.55f, 1.2f, 4], 2),
        ["flash"] = ([0.03f, 0.1f, 0.2f, 0.35f], 1),
        ["crest"] = ([0.05f, 0.12f, 0.25f, 0.6f], 1.2f),
    };

    /// <summary>
    /// These need a blade to follow, a camera to stand before, a village's roofs or a whole valley, and are seen in the
    /// pictures of shows and stories.
    /// </summary>
    static readonly string[] seenInPlace = ["trail", "backdrop", "moon", "chimneySmoke", "eightColours"];

    public static TheoryData<string> Descriptions => [.. recipes.Select(group => group.Key).Except(seenInPlace)];

    [Theory, MemberData(nameof(Descriptions))]
    public Task Each_effect_shows_in_four_different_moments(string description) => GameThread.Run(() =>
    {
        Studio.OpenDisplay(Width, Height);
        Loop.Start();
        EffectLoader.Current = EffectLoader.Default with { Load = LoadBuilt };
        try
        {
            var variants = recipes[description].ToList();
            var (moments, zoom) = directions.GetValueOrDefault(description,
                variants[0].Folder == "Skills" ? (EvenMoments(variants[0]), 0.8f) : ([0.2f, 0.48f, 0.75f, 1.05f], 1.2f));
            var isAir = variants[0].Folder == "Ambient" || description == "title-motes";
            var isFlat = variants[0] is { IsBuiltIn: true } or { Folder: "Interface" };
            var stage = isFlat && !isAir ? Interface(description, zoom) : Arena(zoom, isDark: isAir);
            using var sheet = new PictureGrid(variants.Count * moments.Length, moments.Length, Width, Height);
            foreach (var recipe in variants)
                Shoot(recipe, stage, moments, sheet);
            sheet.Save($"effects/{description}");
        }
        finally
        {
            Loop.Stop();
        }
    });

    /// <summary>The effects of a folder share their pictures, which players learn from the catalog.</summary>
    static EffectFile? LoadBuilt(Scenode asker, string path) => EffectLoader.Default.Load(asker, path)
        ?? EffectLoader.Default.Load(asker, $"{Path.GetDirectoryName(path)}/Pictures{EffectLoader.PicturesEnding}");

    static float[] EvenMoments(EffectRecipe recipe) =>
        [.. new[] { 0.1, 0.25, 0.42, 0.6 }.Select(share => (float)(share * Assets.Load<EffectData>(recipe.OutputPath)!.Seconds))];

    static void Shoot(EffectRecipe recipe, Scenode stage, float[] moments, PictureGrid sheet)
    {
        var effect = Assets.Load<Scenode>(recipe.OutputPath)!.Instantiate(stage).Get<ParticleEffect>()!;
        Assert.True(effect.IsLoaded, recipe.Name);
        var seen = new List<byte[]> { Pixels(Capture()) };
        effect.Play();
        foreach (var moment in moments)
        {
            effect.Frame = moment * ParticleEffect.FrameRate;
            using var picture = Capture();
            var pixels = Pixels(picture);
            Assert.False(seen.Exists(other => other.SequenceEqual(pixels)), $"{recipe.Name} shows nothing new at {moment} s.");
            seen.Add(pixels);
            sheet.Add(picture);
        }
        effect.Node.DestroyNow();
    }

    static SKImage Capture()
    {
        Loop.Step(0);
        return Display.Current!.Capture();
    }

    static byte[] Pixels(SKImage picture)
    {
        using var bitmap = SKBitmap.FromImage(picture);
        return bitmap.Bytes;
    }

    /// <summary>A heroine on open ground, seen as in a battle.</summary>
    static Scenode Arena(float zoom, bool isDark)
    {
        var camera = new Scenode("Camera").Add<Camera>();
        camera.Node.Add<EffectCamera>();
        (camera.FieldOfView, camera.Clear, camera.Background) = (34, ClearMode.Color, Color.Parse("#4A4F8C"));
        camera.Transform.Position = new Vector3(0, 2.9f, -6.6f) / zoom;
        camera.Transform.LookAt(new Vector3(0, 1.25f / zoom, 0));
        new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(45, 30, 0);

        var tint = Color.Parse(isDark ? "#3C4C78" : "#FFFFFF");
        AddSheet(new(0, 0, -6), new(0, 0, 7), "#3E3C5A", "#A98E9E", tint);
        AddSheet(new(0, 0, 7), new(0, 5, 7), "#C79AAE", "#4A4F8C", tint);

        var heroine = Assets.Load<Scenode>("AssetBundle/Graphics/Prefabs/PCs/PC_01/PC_101")!.Instantiate();
        heroine.Transform.LocalAngles = new(0, 160, 0);
        heroine.Below<Animator>()!.Play("idle");
        for (var frame = 0; frame < 3; frame++)
            Loop.Step(0.3f);
        return new Scenode("Target");
    }

    /// <summary>A wide plane between two edges, whose colour runs from one to the other.</summary>
    static void AddSheet(Vector3 from, Vector3 to, string first, string last, Color tint)
    {
        using var surface = SKSurface.Create(new SKImageInfo(1, 64));
        using var paint = new SKPaint();
        paint.Shader =
            SKShader.CreateLinearGradient(default, new(0, 64), [SKColor.Parse(first), SKColor.Parse(last)], SKShaderTileMode.Clamp);
        surface.Canvas.DrawPaint(paint);
        var material = new Material("Toon") { IsDoubleSided = true, MainTexture = new Texture(surface.Snapshot()) };
        material.SetKeyword("UNLIT", true);
        material.Set("_Color", tint);
        var side = Vector3.UnitX * 30;
        MeshPoint[] points =
            [.. new[] { from - side, from + side, to + side, to - side }.Select(at => new MeshPoint(at, Vector3.UnitY, default))];
        MeshPaint[] places = [.. new[] { 0.02f, 0.02f, 0.98f, 0.98f }.Select(along => new MeshPaint(new(0.5f, along), uint.MaxValue))];
        var sheet = new Scenode("Sheet").Add<MeshRenderer>();
        (sheet.Mesh, sheet.Materials) = (new Mesh("Sheet", points, places, [0, 1, 2, 0, 2, 3]), [material]);
    }

    /// <summary>A light sheet at the left and night at the right, since an effect of the interface has to read on both.</summary>
    static Scenode Interface(string description, float zoom)
    {
        var canvas = Canvas.Create("Canvas").Node;
        var isOverArt = description is "title-logo" or "still-card" or "still-sparkles";
        foreach (var (color, left) in new[] { ("#EDF3F8", 0), ("#24364D", isOverArt ? 0 : 0.5f) })
        {
            var half = new Scenode("Half", canvas).Add<Image>();
            (half.Color, half.Quad.AnchorMin, half.Quad.AnchorMax, half.Quad.SizeDelta) =
                (Color.Parse(color), new(left, 0), Vector2.One, default);
        }
        var holder = new Scenode("Holder", canvas);
        holder.Transform.LocalScale = new(zoom);
        holder.Transform.LocalPosition = new(0, description == "still-card" ? -1000 : 0, 0);
        return holder;
    }
}
