using System.Numerics;

namespace Nerith.Game.Tests.Controls;

/// <summary>A template that is written in a test and shown on a canvas of its own.</summary>
static class Exhibit
{
    public static Scenode Show(string xml) => Snippet.Read(xml).Instantiate(Canvas.Create("exhibit").Node);

    /// <summary>The first such component in the template.</summary>
    public static T Show<T>(string xml) where T : class => Show(xml).Below<T>(inactive: true)!;

    public static T Find<T>(string name) where T : class => Scenes.Active.Everything().First(node => node.Name == name).Get<T>()!;

    /// <summary>Runs frames of these lengths.</summary>
    public static void Step(params float[] frames) => Array.ForEach(frames, Loop.Step);

    public static void Near(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"Expected {expected}, found {actual}.");
}
