namespace Nerith.Engine;

/// <summary>The data of an effect: its layers, from back to front.</summary>
[AuthoredAsset]
public sealed class EffectData : EffectFile
{
    [Authored] public List<Emitter> Layers { get; } = [];

    /// <summary>Whether the effect lasts until it is stopped or a trigger ends it.</summary>
    public bool IsEndless => Layers.Exists(static layer => layer is { IsEndless: true, On: 0 });

    /// <summary>The time after which only endless layers are visible; infinite if a trigger may start more.</summary>
    internal double OpeningSeconds =>
        Layers.Exists(static layer => layer.On > 0) ? double.PositiveInfinity : Longest(endless: false);

    /// <summary>
    /// The length without triggers; for an endless effect, the time after which all of it has been shown.
    /// </summary>
    public double Seconds => Math.Max(Longest(endless: false), Longest(endless: true));

    /// <summary>Whether the effect needs the depth of the surfaces behind it.</summary>
    internal bool IsSoft => Layers.Exists(static layer => layer.Soft > 0);

    double Longest(bool endless)
    {
        var seconds = 0.0;
        foreach (var layer in Layers)
            if (layer.On == 0 && layer.IsEndless == endless)
                seconds = Math.Max(seconds, layer.EndsAt(layer.Start + layer.Over));
        return seconds;
    }
}
