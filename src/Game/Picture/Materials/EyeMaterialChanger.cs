/*
 * Sets one colour of the renderer's own material, chosen by an index into a list of shader names.
 * Without a positive duration it is set at once; otherwise a coroutine blends from the present
 * colour, one step a frame.
 */
using Nerith.Ebbet;

namespace Nerith.General;

/// <summary>Changes the colours of eyes, at once or over time.</summary>
public sealed class EyeMaterialChanger : MaterialChanger
{
    /// <summary>The shader's names of the colours, by the numbers that scripts use.</summary>
    [Authored] public List<string> ColorSettings { get; set; } = ["_EyeColor"];

    public void SetColor(int index, Color color, float duration = 0, EasingPattern pattern = EasingPattern.SineInOut)
    {
        // An unknown index, a missing model or a material without that property ends the call
        // silently.
        if (ColorSettings.ElementAtOrDefault(index) is not { } name || MaterialCache is not { } material
            || !material.Has(name))
            return;
        if (duration <= 0)
            material.Set(name, color);
        else
            Run(ChangeColor(name, material.GetColor(name), color, duration, pattern));
    }

    IEnumerator<Wait> ChangeColor(ShaderName name, Color start, Color end, float duration, EasingPattern pattern)
    {
        var easing = new Easing();
        easing.Start(pattern, duration, 0, 1);
        while (!easing.Ended)
        {
            var rate = Math.Clamp(easing.UpdateValue(Time.Delta), 0, 1);
            // The material is looked up every frame, so a model that is gone midway is skipped.
            MaterialCache?.Set(name, Color.Lerp(start, end, rate));
            yield return Wait.Frame;
        }
    }
}
