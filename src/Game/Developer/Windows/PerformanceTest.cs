/*
 * Draws foldout sections whose controls read and write the live cameras, volumes and render
 * settings directly. Volumes and components are searched for anew in each pass, while cameras are
 * listed only when Update is pressed. All choices end in the Choose that works with places in a
 * list; the bool and enum forms translate to and from it. Press and the two Switch methods lay one
 * ON/OFF choice over many objects at once.
 */
using System.Globalization;

namespace Nerith.General;

/// <summary>
/// Switches parts of the picture while the game runs, to see what each of them costs. Nothing of it is saved.
/// </summary>
public sealed class PerformanceTest : DebugWindow
{
    static readonly (string, float)[] wideSteps = [("- 5", -5), ("- 1", -1), ("+ 1", 1), ("+ 5", 5)];
    static readonly (string, float)[] fineSteps = [("- 0.5", -0.5f), ("- 0.1", -0.1f), ("+ 0.1", 0.1f), ("+ 0.5", 0.5f)];

    readonly DebugRuntimeWindow rw = new(0, 0, 1200, 20);
    /// <summary>
    /// Each listed camera with its foldout state. Empty until Update is pressed; a further press
    /// lists the cameras anew, all unfolded.
    /// </summary>
    List<(Camera Camera, bool IsOpen)> cameras = [];
    bool specFoldout, camerasFoldout, postprocessFoldout, renderPipelineFoldout, fyrexFoldout;

    static IEnumerable<VolumeProfile> Profiles =>
        Scenes.FindAll<Volume>().Select(static volume => volume.Profile).OfType<VolumeProfile>();

    /// <summary>
    /// Lenses that are off are left out, so the three depth of field steps neither show nor change
    /// them.
    /// </summary>
    static IEnumerable<DepthOfField> Lenses =>
        Profiles.Select(static profile => profile.Get<DepthOfField>()).OfType<DepthOfField>()
            .Where(static lens => lens.IsOn);

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window(nameof(PerformanceTest), Close))
            return;
        using var indent = rw.IndentScope();
        Section("Device Spec", ref specFoldout, SpecGUI);
        Section("Cameras", ref camerasFoldout, CamerasGUI);
        Section("Post Process", ref postprocessFoldout, PostProcessGUI);
        Section("Render Pipeline", ref renderPipelineFoldout, RenderPipelineGUI);
        // The search includes inactive ones, as those switched off here must be found again to be
        // switched on. It stands inside the lambda, so it runs only while the section is open.
        Section("Fyrex", ref fyrexFoldout, () => Switch("Effects", Scenes.FindAll<EffectCamera>(inactive: true)));
    }

    void Section(string title, ref bool isOpen, Action draw)
    {
        isOpen = rw.Foldout(isOpen, title);
        if (!isOpen)
            return;
        using var indent = rw.IndentScope();
        draw();
    }

    void SpecGUI()
    {
        rw.LabelField("RAM", $"{Device.MemoryMegabytes}MB");
        rw.LabelField("Graphics", Device.Graphics);
        rw.LabelField("Frequency", $"{Device.ProcessorMegahertz}MHz");
    }

    void CamerasGUI()
    {
        if (rw.Button("Update"))
            cameras = [.. Scenes.FindAll<Camera>().Select(static camera => (camera, true))];
        for (var i = 0; i < cameras.Count; i++)
        {
            var (camera, isOpen) = cameras[i];
            // A camera may have been destroyed since the last Update; its entry stays in the list
            // and is passed over.
            if (camera.IsGone())
                continue;
            isOpen = rw.Foldout(isOpen, $"[{camera.Node.Scene?.Name}] {PathOf(camera.Node)}");
            // The tuple taken from the list is a copy, so the foldout state is lost unless it is
            // written back.
            cameras[i] = (camera, isOpen);
            if (!isOpen)
                continue;
            using var indent = rw.IndentScope();
            CameraGUI(camera);
        }
    }

    void CameraGUI(Camera camera)
    {
        // Without a base camera there would be no picture left to press a button in.
        camera.Enabled = Choose("CameraEnabled", camera.Enabled) || !camera.IsOverlay;
        // The line above still sees the former type: an overlay camera that is off and becomes a
        // base here is switched on in the next pass.
        camera.IsOverlay = Choose("RenderType", camera.IsOverlay, "Base", "Overlay");
        camera.HasEffects = Choose("Post Processing", camera.HasEffects);
        camera.DrawsShadows = Choose("Render Shadows", camera.DrawsShadows);
        if (!camera.IsOverlay)
            camera.Clear = Choose("BackgroundType", camera.Clear);
    }

    void PostProcessGUI()
    {
        Switch<Bloom>("Bloom");
        Switch<ColorAdjustments>("ColorGrading");
        Switch<DepthOfField>("DepthOfField");
        Step("Focus distance", wideSteps, static lens => lens.FocusDistance);
        Step("Aperture", fineSteps, static lens => lens.Aperture);
        Step("Focal length", wideSteps, static lens => lens.FocalLength);
        Switch<ChromaticAberration>("ChomaticAberration");
        Switch("DiffusionFilter", Scenes.FindAll<DiffusionFilter>(inactive: true));
    }

    void RenderPipelineGUI()
    {
        RenderQuality.SmoothsEdges = Choose("AntiAliasing", RenderQuality.SmoothsEdges);
        // The labels are the numbers themselves, so the place in the list is the cascade count.
        RenderQuality.ShadowCascades = Choose("ShadowCascadeCount", RenderQuality.ShadowCascades, ["0", "1", "2"]);
        var level = Choose("QualityLevel", RenderQuality.Level, ["Low", "Medium", "High", "Ultra"]);
        if (level != RenderQuality.Level)
            RenderQuality.Level = level;
    }

    /// <summary>
    /// Climbs to the root and puts the names together from there, as in "Stage/Rig/Camera".
    /// </summary>
    static string PathOf(Scenode node) => node.Parent is null ? node.Name : $"{PathOf(node.Parent)}/{node.Name}";

    int Choose(string label, int value, IReadOnlyList<string> choices)
    {
        using var row = rw.HorizontalScope();
        rw.LabelField(label);
        return rw.RadioButton(value, choices);
    }

    /// <summary>
    /// False is place 0 and true is place 1, so the label for no comes first: "Base" stands for an
    /// IsOverlay of false.
    /// </summary>
    bool Choose(string label, bool value, string no = "false", string yes = "true") =>
        Choose(label, value ? 1 : 0, [no, yes]) == 1;

    /// <summary>
    /// Goes by place and not by the enum's numbers, which may have gaps; GetValues and GetNames
    /// share one order. The value must be a declared member, since IndexOf gives -1 for others and
    /// that is no valid place.
    /// </summary>
    T Choose<T>(string label, T value) where T : struct, Enum =>
        Enum.GetValues<T>()[Choose(label, Array.IndexOf(Enum.GetValues<T>(), value), Enum.GetNames<T>())];

    /// <summary>Switches an image effect in all volumes that have it.</summary>
    void Switch<T>(string label) where T : VolumeEffect
    {
        var effects = Profiles.Select(static profile => profile.Get<T>()).OfType<T>().ToList();
        // Shows ON as soon as one of the effects is on. A press sets them all alike, so from a
        // mixed state OFF and then ON brings all of them on.
        if (Press(label, effects.Count, effects.Exists(static effect => effect.IsOn)) is { } on)
            effects.ForEach(effect => effect.IsOn = on);
    }

    void Switch(string label, IEnumerable<Component> found)
    {
        var components = found.ToList();
        if (Press(label, components.Count, components.Exists(static component => component.Enabled)) is { } on)
            components.ForEach(component => component.Enabled = on);
    }

    /// <summary>
    /// Gives the newly chosen state, or null when nothing was pressed, so that callers leave mixed
    /// states alone. ON is place 0 here, the reverse of the bool Choose: with three effects on, the
    /// state is 0, and pressing OFF gives 1, thus false. With none found, -1 marks neither choice.
    /// </summary>
    bool? Press(string label, int count, bool isOn)
    {
        var state = count == 0 ? -1 : isOn ? 0 : 1;
        var next = Choose(count == 0 ? $"{label} (none here)" : label, state, ["ON", "OFF"]);
        return next == state ? null : next == 0;
    }

    void Step(string label, (string Label, float Step)[] steps, Func<DepthOfField, Setting<float>> setting)
    {
        // Lenses searches the scenes each time it is walked through, so the result is kept for the
        // label and all buttons.
        var settings = Lenses.Select(setting).ToList();
        using var row = rw.HorizontalScope();
        rw.LabelField(label, (settings.FirstOrDefault()?.Value ?? 0).ToString("#.0", CultureInfo.InvariantCulture));
        foreach (var (words, step) in steps)
            if (rw.Button(words))
                foreach (var value in settings)
                {
                    // Each lens steps from its own value, so differences between them remain,
                    // although the label shows only the first. The floor is 0.1: 0.3 with a step
                    // of -0.5 becomes 0.1.
                    value.Value = Math.Max(0.1f, value.Value + step);
                    value.IsSet = true;
                }
    }
}
