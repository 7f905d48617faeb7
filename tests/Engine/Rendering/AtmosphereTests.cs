/*
 * Checks that an Atmosphere blends its moods by Passage, whose whole part picks a mood and whose
 * fraction leads to the next. Reflection walks the properties of Mood, so a new one that is not
 * blended fails the test without being named here.
 */
using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class AtmosphereTests : IDisposable
{
    public AtmosphereTests() => Loop.Start();

    public void Dispose() => Loop.Stop();

    [Fact]
    public void An_air_on_its_way_has_something_of_both_moods_in_all_its_values()
    {
        var air = new Scenode("air").Add<Atmosphere>();
        air.Moods = [new(), Of(0.2f), Of(0.6f)];

        // Halfway between moods 1 and 2: 0.2 + 0.5 * (0.6 - 0.2) = 0.4. No loop step is needed
        // before Now and the shader globals show it.
        air.Passage = 1.5f;
        foreach (var value in typeof(Mood).GetProperties().Where(static value => value.PropertyType != typeof(string)))
            Assert.Equal(0.4f, Number(value.GetValue(air.Now)), 1e-5f);
        Assert.Equal(0.4f, Shader.Globals.GetFloat("_Mist"), 1e-5f);

        air.Passage = 2;
        Assert.Equal(0.6f, air.Now.Stars);
    }

    /// <summary>A mood in which every value is this number.</summary>
    static Mood Of(float number)
    {
        var mood = new Mood();
        foreach (var value in typeof(Mood).GetProperties())
            if (value.PropertyType == typeof(float))
                value.SetValue(mood, number);
            else if (value.PropertyType == typeof(Color))
                value.SetValue(mood, new Color(number, number, number, number));
            else if (value.PropertyType != typeof(string))
                value.SetValue(mood, new Vector2(number));
        return mood;
    }

    /// <summary>
    /// One channel stands for the whole value, as Of fills all of them alike.
    /// </summary>
    static float Number(object? value) => value switch
    {
        float number => number,
        Color color => color.G,
        Vector2 place => place.Y,
        _ => throw new ArgumentException($"{value}")
    };
}
