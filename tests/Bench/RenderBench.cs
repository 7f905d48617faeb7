/*
 * Measures the drawing of a hidden scene with figures, a light and a floor. Run first times frames
 * in which the figures move, then stops the game's time and counts the bytes that a still frame
 * allocates, and finally counts them again with effects on the camera. The order matters: time
 * must run for the first figure, and the effects must not be there before the last.
 */
using Nerith.Formats;
using Nerith.Makers.Figures;

namespace Nerith.Bench;

static class RenderBench
{
    public static void Run(Report report)
    {
        using var display = Display.Open("Bench", 1334, 750, hidden: true);
        Loop.Start();
        var camera = new Scenode("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        camera.Transform.LocalPosition = new(0, 1.6f, -7);
        camera.Transform.LocalAngles = new(6, 0, 0);
        camera.FieldOfView = 35;
        new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(45, 25, 0);
        var figures = Character.ReadAll(ContentFolder.Path).Where(character => character.Number == 1)
            .Select(character => Model.Load(Path.Combine(ContentFolder.Built, character.Model)).Template.Instantiate()).ToList();
        foreach (var (i, figure) in figures.Index())
        {
            // Rows of four, 1.4 apart and centred, with the second row half a step aside so that
            // it shows through the gaps. Figure 0 stands at x = −1.5 × 1.4 = −2.1, z = 0; figure 5
            // at x = −0.5 × 1.4 + 0.7 = 0, z = 2.
            figure.Transform.LocalPosition = new((i % 4 - 1.5f) * 1.4f + i / 4 * 0.7f, 0, i / 4 * 2);
            figure.Transform.LocalAngles = new(0, 180, 0);
            figure.Get<Animator>()!.Play("battle");
        }
        AddFloor();
        // Here the median has to keep to 25 ms, not the 95th percentile that Frames takes by
        // default.
        report.Frames("eight moving figures with shadows and outlines", 25, percentile: 50);
        Time.Scale = 0;
        // Garbage aims at 0 bytes unless told otherwise, so a single allocation per frame on this
        // thread misses it.
        report.Garbage("a frame in which nothing moves", () => Loop.Step(1 / 30f));
        AddEffects(camera);
        report.Garbage("the same with a volume, a filter, render features and post effects", () => Loop.Step(1 / 30f));
        Loop.Stop();
    }

    static void AddEffects(Camera camera)
    {
        Robot.Snippet.Read("""
            <Volume with="QelLightManager" keyLight="key">
              <profile><Bloom intensity="1"/><DepthOfField/><ColorAdjustments contrast="10"/><Vignette intensity=".4"/></profile>
              <Light name="key"/>
              <BloomSet/>
            </Volume>
            """).Instantiate(camera.Node);
        camera.HasEffects = true;
        camera.Node.Add<General.DiffusionFilter>();
        camera.Node.Add<Qel.Graphics.PostEffect.PostEffectManager>();
        General.RendererFeatures.Instance.RadialBlur.RadialBlurActive = General.RendererFeatures.Instance.Blur.Active = true;
    }

    static void AddFloor()
    {
        var renderer = new Scenode("floor").Add<MeshRenderer>();
        MeshPoint Corner(float x, float z) => new(new(x, 0, z), Vector3.UnitY, Vector3.UnitY);
        // Two triangles share the diagonal from corner 0 to corner 2 and run round in the same
        // direction. Turning one of them round would make it face the other way. The four paints
        // belong to the four corners.
        renderer.Mesh = new Mesh("floor", [Corner(-20, -20), Corner(-20, 60), Corner(20, 60), Corner(20, -20)],
            [.. Enumerable.Repeat(new MeshPaint(default, uint.MaxValue), 4)], [0, 2, 1, 0, 3, 2]);
        renderer.Materials = [new Material("Toon")];
    }
}
