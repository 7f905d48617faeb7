namespace Nerith.Makers.Screenplays;

/// <summary>The mood of a place: its light, its weather, and what floats in its air.</summary>
sealed class Light(Script script)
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

    /// <summary>Whether the colours of this place have been changed.</summary>
    public bool IsTinted { get; private set; }

    string Place => script.State.Stage ?? throw new FormatException("a place must come first");

    /// <summary>Changes the light of the place until the next one: at once in the dark, and else slowly.</summary>
    /// <param name="name">"shadows" shows everybody as a dark shape.</param>
    public void Change(string name)
    {
        var frames = script.State.IsDark ? 0 : Row.Frames(LightSeconds);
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

    /// <summary>Notes that a row which is written out changes the colours.</summary>
    public void NoteTint() => IsTinted = true;

    /// <summary>Brings rain, a grey sky or a clear one to the place, until it changes.</summary>
    public void ChangeWeather(string sky)
    {
        if (sky is not ("rain" or "grey" or "clear"))
            throw new FormatException($"\"{sky}\" is no weather; it is rain, grey or clear");
        script.Add(new Row("WEATHER", sky.ToUpperInvariant()) { ["name"] = Place });
        hasWeather = sky != "clear";
    }

    /// <summary>Stills what floats in the air of the place, or lets it move again.</summary>
    public void ChangeAir(bool isStill) => script.Add(StageAir.RowFor(Place, isStill));

    public void ClearSky()
    {
        if (hasWeather)
            ChangeWeather("clear");
    }

    /// <summary>Leaves nothing of its light and weather to another place.</summary>
    public void Clear()
    {
        Remember(false);
        ClearSky();
        if (IsTinted)
            script.Add("COLORGRADING_TONE", "white");
        IsTinted = false;
        if (hasShadows)
            Shade(false, frames: 0);
    }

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
}
