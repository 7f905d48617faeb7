namespace Nerith.Engine;

/// <summary>Draws the pictures of all cameras, once a frame, under the interface.</summary>
static class SceneDrawing
{
    static readonly List<Camera> bases = [];
    static readonly DrawList list = new();
    static readonly CameraPicture picture = new();

    static (RenderTexture Picture, Camera Camera)? still;

    /// <summary>
    /// The picture of the 3D world that stands in for new ones while a <see cref="WorldShade"/> covers the world and speed
    /// comes before detail; otherwise null.
    /// </summary>
    public static RenderTexture? Still => still?.Picture;

    /// <summary>Whether a camera drew to the display in the last frame.</summary>
    public static bool FillsDisplay { get; private set; }

    public static void Draw()
    {
        FillsDisplay = false;
        if (Display.Current is not { } display
            || RenderQuality.PrefersSpeed && InterfaceLayer.IsWaiting && !Warmup.IsWanted)
            return;
        var isCovered = ScreenCover.IsUp && !Warmup.IsWanted;
        bases.Clear();
        for (var i = 0; i < Camera.Active.Count; i++)
            if (Camera.Active[i] is { IsOverlay: false, IsInterface: false } camera
                && (camera.Target is not null || !isCovered))
                bases.Add(camera);
        var shown = bases.FindLast(static camera => camera.Target is null);
        var isStill = WorldShade.CoversWorld() && shown is not null && RenderQuality.PrefersSpeed && !Warmup.IsWanted;
        if (still is { } kept && (!isStill || kept.Camera != shown
            || (kept.Picture.Width, kept.Picture.Height) != (display.Width, display.Height)))
        {
            Gpu.Return(kept.Picture);
            still = null;
        }
        if (still is not null)
            bases.RemoveAll(static camera => camera.Target is null);
        FillsDisplay = shown is not null && still is null;
        if (FillsDisplay)
            InterfaceLayer.ForgetWhole();
        Gpu.ForgetUnused();
        if (bases.Count == 0)
            return;
        bases.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        using var session = Gpu.Use();
        Shader.Globals.Set("_Noise", BuiltInTextures.Noise);
        Posing.PoseAll(MeshRenderer.Active);
        // Memory that was used before is faster: touching as much for the first time takes half as long as the drawing.
        if (isStill && still is null)
            still = (Gpu.Temporary(display.Width, display.Height), shown!);
        foreach (var camera in bases)
            Guard.Run(Draw, camera);
        display.IsDrawn = FillsDisplay && still is null;
    }

    static void Draw(Camera camera)
    {
        picture.Begin(camera, camera.Target ?? still?.Picture);
        try
        {
            Draw(camera, camera);
            foreach (var overlay in camera.Stack)
                if (overlay.Alive() is { IsActive: true, IsOverlay: true, IsInterface: false })
                    Draw(overlay, camera);
            picture.Put();
            Run(camera, DrawMoment.Output, isBase: true);
        }
        finally
        {
            picture.End();
        }
    }

    static void Draw(Camera camera, Camera first)
    {
        for (var i = 0; i < camera.Node.Components.Count; i++)
            if (camera.Node.Components[i] is IBeforeDraw hook and Component { IsActive: true })
                Guard.Run(static call => call.Hook.BeforeDraw(call.Camera), (Hook: hook, Camera: camera));
        ShadowMap.Draw(camera);
        FrameValues.Send(camera);
        ImageEffects.GradeFigures(camera);
        list.Collect(camera);
        using var reflection = WaterReflection.Draw(camera, list);
        list.Cull(camera);

        var sky = camera.Clear == ClearMode.Sky ? Atmosphere.Current?.Sky : null;
        var isBase = camera == first;
        // The interface may show pictures of earlier cameras.
        if (isBase && camera == bases[^1] && camera.Target is null)
            Guard.Run(InterfaceLayer.Paint);
        picture.TakeThings();
        Gpu.Clear(camera.Clear is ClearMode.Sky or ClearMode.Color && sky is null ? camera.Background.ToVector() : null,
            camera.Clear != ClearMode.Nothing);
        if (sky is not null)
            Shader.Globals.Set("_CloudBank", BuiltInTextures.Clouds);
        list.Draw(list.Solid, "Colour");
        list.DrawOutlines();
        if (isBase)
            Warmup.Draw();
        Run(camera, DrawMoment.Solid, isBase);
        picture.TakeThings();
        // The sky comes after all solid objects, so that only what they leave free is coloured.
        if (sky is not null)
            Gpu.DrawPicture(sky, 0);
        Run(camera, DrawMoment.Sky, isBase);
        picture.TakeThings();
        CanvasDrawing.Draw(camera, picture, isFar: true);
        list.Draw(list.Mixed, "Colour");
        EffectCamera.Draw(camera, picture);
        CanvasDrawing.Draw(camera, picture, isFar: false);
        Run(camera, DrawMoment.Things, isBase);
        if (camera.HasEffects)
            ImageEffects.Apply(camera, picture);
        Run(camera, DrawMoment.Effects, isBase);
        Filter(camera);
    }

    static void Run(Camera camera, DrawMoment moment, bool isBase)
    {
        for (var i = 0; i < camera.Commands.Count; i++)
            if (camera.Commands[i].Moment == moment)
                camera.Commands[i].Commands.Run(picture);
        for (var i = 0; isBase && i < RenderFeature.All.Count; i++)
        {
            var feature = RenderFeature.All[i];
            if (feature.Moment != moment)
                continue;
            feature.Commands.Clear();
            feature.Record(camera, feature.Commands);
            feature.Commands.Run(picture);
        }
    }

    static void Filter(Camera camera)
    {
        for (var i = 0; i < camera.Node.Components.Count; i++)
            if (camera.Node.Components[i] is IImageFilter filter and Component { IsActive: true })
            {
                var result = Gpu.Temporary(picture.Width, picture.Height);
                filter.Filter(picture.Color, result);
                picture.Replace(result);
            }
    }
}
