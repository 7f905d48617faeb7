using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Applies the image effects of volumes to a camera's picture.</summary>
static class ImageEffects
{
    static readonly ImageSettings settings = new();
    static readonly Vector4[] rows = new Vector4[3], figureRows = new Vector4[3], skinRows = new Vector4[3];
    static readonly ShaderName figureGrade = "_FigureGrade", figureGradeRows = "_FigureGradeRows", skinGradeRows = "_SkinGradeRows";
    static readonly ShaderName veil = "_Veil";

    /// <summary>The values that the shader of the bloom shares with the last pass.</summary>
    static readonly ShaderName[] shared = ["_Threshold", "_Vignette", "_VignetteSmooth"];

    static Material? bloom, lens, finish;
    static RenderTexture? shine;
    static (Curve?, Curve?, Curve?, Curve?) drawnCurves;

    /// <summary>Sends the colour adjustments for figures to their shader, before a camera draws.</summary>
    public static void GradeFigures(Camera camera)
    {
        if (camera.HasEffects)
            Volume.Blend(camera, settings);
        var filter = camera.HasEffects ? FilterOfAll(camera) : Color.White;
        Shader.Globals.Set(veil, camera.HasEffects ? FigureFilter.Rest(settings.Colors.Filter.Value, filter) : Vector4.One);
        var isGraded = camera.HasEffects && settings.Figures.IsOn;
        var figures = isGraded ? settings.Figures.Filter.Value : Color.White;
        LightSkin(camera, filter, figures);
        Shader.Globals.Set(figureGrade, isGraded ? 1 : 0);
        EdgeLight.Send(camera);
        if (!isGraded)
            return;
        Grade(settings.Figures, figures, figureRows);
        Shader.Globals.Set(figureGradeRows, figureRows);
        Grade(settings.Figures, FigureFilter.OnSkin(figures), skinRows);
        Shader.Globals.Set(skinGradeRows, skinRows);
    }

    public static void Apply(Camera camera, CameraPicture picture)
    {
        Volume.Blend(camera, settings);
        // The delayed last pass of a camera before this one may use the same material.
        picture.Settle();
        if (settings.DepthOfField.IsOn)
            Focus(picture);
        finish ??= new Material("Finish");
        if (shine is not null)
            Gpu.Return(shine);
        shine = null;
        // An overlay camera's effects work on the whole picture, which has the stage's mood already.
        if (!Prepare(finish, FilterOfAll(camera), camera.IsOverlay ? null : Atmosphere.Current?.Now))
            return;
        if (BloomIntensity > 0 && !CpuFinish.CanRun(picture.Color, finish))
            shine = Shine(picture.Color, finish);
        finish.Set("_BloomTex", shine);
        picture.Finish(finish);
    }

    /// <summary>Tells the light on skin what the figures' own filter and the last pass will do to its colour.</summary>
    static void LightSkin(Camera camera, Color filter, Color figures)
    {
        if (!camera.HasEffects)
        {
            SkinLight.Send(Color.White, vividness: 1);
            return;
        }
        var mood = camera.IsOverlay ? null : Atmosphere.Current?.Now;
        var saturation = settings.Colors.Saturation.Value + (mood?.Saturation ?? 0);
        // What cool filters leave on skin is meant: it shows ghosts.
        var onSkin = figures.R > figures.B ? FigureFilter.OnSkin(figures) : Color.White;
        SkinLight.Send(filter * (mood?.Filter ?? Color.White) * onSkin, 1 + saturation / 100);
    }

    static void Focus(CameraPicture picture)
    {
        lens ??= new Material("DepthOfField");
        var effect = settings.DepthOfField;
        var length = effect.FocalLength.Value / 1000;
        var focus = MathF.Max(effect.FocusDistance.Value, length + 0.01f);
        // The thin lens's circle of confusion on film 24 mm high, as a radius.
        var growth = length * length / (MathF.Max(effect.Aperture.Value, 0.1f) * (focus - length) * 0.024f * 2);
        lens.Set("_Lens", new Vector3(focus, growth, growth * effect.Foreground.Value));
        lens.Set("_DepthTex", picture.Depth);
        lens.Set("_SharpTex", picture.Color);
        var width = picture.Color.Width / 2;
        var height = picture.Color.Height / 2;
        var gathered = Gpu.Temporary(width, height);
        var spread = Gpu.Temporary(width, height);
        var result = Gpu.Temporary(picture.Color.Width, picture.Color.Height, picture.Color.Kind);
        picture.Pass(picture.Color, gathered, lens, 0);
        picture.Pass(gathered, spread, lens, 1);
        picture.Pass(spread, result, lens, 2);
        Gpu.Return(gathered);
        Gpu.Return(spread);
        picture.Replace(result);
    }

    /// <summary>
    /// Draws the light around bright places, a narrow one plus a wide one. The opacity of the result holds the
    /// vignette.
    /// </summary>
    internal static RenderTexture Shine(RenderTexture source, Material finish)
    {
        bloom ??= new Material("Bloom");
        foreach (var name in shared)
            bloom.Set(name, finish.GetFloat(name));
        var narrow = PartOf(source, 4);
        Gpu.Pass(source, narrow, bloom, 0);
        Blur(narrow);
        var wide = PartOf(source, 16);
        Gpu.Copy(narrow, wide);
        Blur(wide);
        var joined = Gpu.Temporary(narrow.Width, narrow.Height);
        bloom.Set("_WideTex", wide);
        Gpu.Pass(narrow, joined, bloom, 2);
        Gpu.Return(wide);
        Gpu.Return(narrow);
        return joined;
    }

    /// <summary>
    /// A picture that is smaller by a factor, with odd sides. For sides that are powers of two, drivers without a graphics card compile
    /// a shader once more, and the small picture of a <see cref="Warmup"/> has others than the one that is seen.
    /// </summary>
    static RenderTexture PartOf(RenderTexture source, int factor) =>
        Gpu.Temporary(source.Width / factor | 1, source.Height / factor | 1);

    static void Blur(RenderTexture picture)
    {
        var other = Gpu.Temporary(picture.Width, picture.Height);
        bloom!.Set("_Way", new Vector2(1f / picture.Width, 0));
        Gpu.Pass(picture, other, bloom, 1);
        bloom.Set("_Way", new Vector2(0, 1f / picture.Height));
        Gpu.Pass(other, picture, bloom, 1);
        Gpu.Return(other);
    }

    /// <summary>Sets the values for the last pass; false when there is nothing to do.</summary>
    static bool Prepare(Material finish, Color filter, Mood? mood)
    {
        var colors = settings.Colors;
        var isGraded = colors.IsOn || mood is { Contrast: not 0 } or { Saturation: not 0 }
            || mood is not null && mood.Filter != Color.White;
        var isMapped = settings.Mapping is { IsOn: true, Mode.Value: not Tones.Plain };
        var aberration = settings.Aberration.IsOn ? settings.Aberration.Intensity.Value : 0;
        var blocks = settings.Blocks is { IsOn: true, Enabled.Value: true } b ? b.Amount.Value * b.Fade.Value : 0;
        var lines = settings.Lines is { IsOn: true, Enabled.Value: true } l ? l.Amount.Value * l.Alpha.Value : 0;
        if (BloomIntensity == 0 && !isGraded && !isMapped && !settings.Tones.IsOn && !settings.Curves.IsOn
            && VignetteIntensity == 0 && aberration == 0 && blocks == 0 && lines == 0)
            return false;

        finish.Set("_Bloom", BloomIntensity);
        finish.Set("_Threshold", settings.Bloom.Threshold.Value);
        finish.Set("_BloomTint", settings.Bloom.Tint.Value);
        finish.Set("_Grade", isGraded ? 1 : 0);
        if (isGraded)
            Grade(colors, filter, rows, mood);
        finish.Set("_GradeRows", rows);
        finish.Set("_Tones", settings.Tones.IsOn ? 1 : 0);
        finish.Set("_Lift", Tone(settings.Tones.Lift.Value) - Vector4.One);
        finish.Set("_Gamma", Vector4.One / Vector4.Max(Tone(settings.Tones.Gamma.Value), new(0.01f)));
        finish.Set("_Gain", Tone(settings.Tones.Gain.Value));
        finish.Set("_Mapping", isMapped ? (float)settings.Mapping.Mode.Value : 0);
        finish.Set("_Curves", settings.Curves.IsOn ? 1 : 0);
        if (settings.Curves.IsOn)
            DrawCurves(finish);
        finish.Set("_Vignette", VignetteIntensity);
        finish.Set("_VignetteSmooth", settings.Vignette.Smoothness.Value);
        finish.Set("_VignetteColor", settings.Vignette.Color.Value);
        finish.Set("_Aberration", aberration);
        finish.Set("_Blocks", blocks);
        finish.Set("_BlockSpeed", settings.Blocks.Speed.Value);
        finish.Set("_Lines", lines);
        finish.Set("_LineShape",
            new Vector3(settings.Lines.LineWidth.Value, settings.Lines.Speed.Value, settings.Lines.Offset.Value));
        return true;
    }

    static float BloomIntensity => settings.Bloom.IsOn ? Math.Max(settings.Bloom.Intensity.Value, 0) : 0;

    static float VignetteIntensity => settings.Vignette.IsOn ? settings.Vignette.Intensity.Value : 0;

    static Vector4 Tone(Vector4 tone) => new(tone.X + tone.W, tone.Y + tone.W, tone.Z + tone.W, 1);

    /// <summary>
    /// The filter over the whole picture. Where it spares figures, the rest of it lies on what is around them; but what an overlay camera
    /// finds in the picture has been drawn without that.
    /// </summary>
    static Color FilterOfAll(Camera camera)
    {
        var filter = settings.Colors.Filter.Value;
        return settings.Colors.SparesFigures.Value && !camera.IsOverlay ? FigureFilter.OnFigures(filter) : filter;
    }

    /// <summary>Combines all colour adjustments into one matrix, as they are linear.</summary>
    static void Grade(ColorAdjustments colors, Color filter, Vector4[] result, Mood? mood = null)
    {
        filter *= mood?.Filter ?? Color.White;
        var brighter = MathF.Pow(2, colors.Exposure.Value / 2.2f);
        var matrix = Matrix4x4.CreateScale(filter.R * brighter, filter.G * brighter, filter.B * brighter);
        if (colors.HueShift.Value != 0)
            matrix *= Matrix4x4.CreateFromAxisAngle(Vector3.Normalize(Vector3.One), colors.HueShift.Value * MathF.PI / 180);
        // Greys stay the same; colours move towards or away from them.
        var vivid = Math.Max(0, 1 + (colors.Saturation.Value + (mood?.Saturation ?? 0)) / 100);
        var grey = new Vector4(0.3f, 0.59f, 0.11f, 0) * (1 - vivid);
        matrix *= new Matrix4x4(
            grey.X + vivid, grey.X, grey.X, 0,
            grey.Y, grey.Y + vivid, grey.Y, 0,
            grey.Z, grey.Z, grey.Z + vivid, 0,
            0, 0, 0, 1);
        var contrast = Math.Max(0, 1 + (colors.Contrast.Value + (mood?.Contrast ?? 0)) / 100);
        matrix *= Matrix4x4.CreateScale(contrast) * Matrix4x4.CreateTranslation(new Vector3(0.5f * (1 - contrast)));
        matrix = Matrix4x4.Transpose(matrix);
        result[0] = matrix.X;
        result[1] = matrix.Y;
        result[2] = matrix.Z;
    }

    /// <summary>Draws the curves as a strip of colours, if they have changed.</summary>
    static void DrawCurves(Material finish)
    {
        var master = settings.Curves.Master.Value;
        var red = settings.Curves.Red.Value;
        var green = settings.Curves.Green.Value;
        var blue = settings.Curves.Blue.Value;
        if (drawnCurves == (master, red, green, blue) && finish.GetTexture("_CurveTex") is not null)
            return;
        drawnCurves = (master, red, green, blue);
        using var strip = new SKBitmap(256, 1, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        for (var i = 0; i < 256; i++)
            strip.SetPixel(i, 0, new SKColor(At(red, i), At(green, i), At(blue, i)));
        finish.GetTexture("_CurveTex")?.Dispose();
        finish.Set("_CurveTex", new Texture(SKImage.FromBitmap(strip)));

        byte At(Curve curve, int i) => (byte)(Math.Clamp(master.At(curve.At(i / 255f)), 0, 1) * 255 + 0.5f);
    }
}
