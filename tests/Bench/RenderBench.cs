using System.Numerics;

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
        var bones = new List<Transform>();
        for (var i = 0; i < 8; i++)
            bones.AddRange(Mannequin.Stand(new((i % 4 - 1.5f) * 1.4f, 0, i / 4 * 2)));
        Mannequin.Floor();
        var time = 0f;
        report.Time("eight moving figures with shadows and outlines", () =>
        {
            time += 0.1f;
            for (var i = 0; i < bones.Count; i++)
                bones[i].LocalAngles = new(MathF.Sin(time + i) * 4, 0, MathF.Cos(time + i) * 4);
            Loop.Step(1 / 30f);
            display.Gl.Finish();
        }, 25);
        report.Garbage("a frame in which nothing moves", () => Loop.Step(1 / 30f));
        Loop.Stop();
    }
}
