namespace Nerith.Makers.Screenplays;

// The mood of a place: its light, and what floats in its air.
sealed partial class StagingWriter
{
    const float LightSeconds = 1.2f;

    /// <summary>A light that shows people in their colours while what is around them fades.</summary>
    const string Memory = "memory", MemoryLight = "memory-light";

    /// <summary>By their names: a colour through which all is seen, a change of hue, saturation and contrast.</summary>
    static readonly Dictionary<string, object[]> lights = new()
    {
        ["plain"] = ["white"],
        ["grey"] = ["214,220,232,255", 0, -45],
        ["cold"] = ["184,200,236,255", 0, -28],
        ["dim"] = ["172,176,208,255", 0, -15],
        ["lamp"] = ["255,236,210,255", 0, 0, 3],
        ["dawn"] = ["255,234,228,255", 0, 6],
        [Memory] = ["255,240,224,255", 0, -8],
    };

    bool hasShadows, remembers, hasWeather;

    /// <summary>Changes the light of the place until the next one: at once in the dark, and else slowly.</summary>
    /// <param name="name">"shadows" shows everybody as a dark shape.</param>
    public void Light(string name)
    {
        var frames = State.IsDark ? 0 : Row.Frames(LightSeconds);
        var isForAll = name != "shadows";
        if (isForAll)
        {
            script.Add(new Row("COLORGRADING_TONE", lights.Named(name, "light, and neither is it \"shadows\"")) { ["anim"] = frames });
            IsTinted = name != "plain";
            Remember(name == Memory);
        }
        if (!isForAll || hasShadows && name == "plain")
            Shade(!isForAll, frames);
    }

    /// <summary>Brings rain, a grey sky or a clear one to the place, until it changes.</summary>
    public void Weather(string sky)
    {
        if (sky is not ("rain" or "grey" or "clear"))
            throw new FormatException($"\"{sky}\" is no weather; it is rain, grey or clear");
        script.Add(new Row("WEATHER", sky.ToUpperInvariant()) { ["name"] = State.Stage ?? throw new FormatException("a place must come first") });
        hasWeather = sky != "clear";
    }

    /// <summary>Stills what floats in the air of the place, or lets it move again.</summary>
    public void Still(bool isStill) =>
        script.Add(StageAir.RowFor(State.Stage ?? throw new FormatException("a place must come first"), isStill));

    void Shade(bool isDark, int frames)
    {
        script.Add(new Row("COLORGRADING_TONE", isDark ? "14,10,28,255" : "white") { ["name"] = "Chara", ["anim"] = frames });
        hasShadows = isDark;
    }

    void Remember(bool isOn)
    {
        if (isOn && !remembers)
            script.Add(new Row("SET_PREFAB", "Assets/AssetBundle/Scenario/EventMacro/Prefab/MemoryLight.prefab") { ["name"] = MemoryLight });
        else if (!isOn && remembers)
            script.Add(new Row("DEL_PREFAB") { ["name"] = MemoryLight });
        remembers = isOn;
    }

    void ClearSky()
    {
        if (hasWeather)
            Weather("clear");
    }

    void ClearLight()
    {
        Remember(false);
        ClearSky();
        if (IsTinted)
            script.Add("COLORGRADING_TONE", "white");
        IsTinted = false;
        if (hasShadows)
            Shade(false, frames: 0);
    }
}
