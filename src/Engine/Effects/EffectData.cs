namespace Nerith.Engine;

/// <summary>What an effect consists of: its layers, from the hindmost to the foremost.</summary>
[AuthoredAsset]
public sealed class EffectData : EffectFile
{
    [Authored] public List<Emitter> Layers { get; } = [];

    /// <summary>Whether it goes on until it is stopped or a trigger ends it.</summary>
    public bool IsEndless => Layers.Exists(static layer => layer is { IsEndless: true, On: 0 });

    /// <summary>From then on, only what goes on without end is seen; never, where a trigger may begin more.</summary>
    internal double OpeningSeconds =>
        Layers.Exists(static layer => layer.On > 0) ? double.PositiveInfinity : Longest(endless: false);

    /// <summary>How long it lasts without triggers; for an endless one, how long it takes to show all of itself.</summary>
    public double Seconds => Math.Max(Longest(endless: false), Longest(endless: true));

    /// <summary>Whether it has to know how far away the surfaces are.</summary>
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
