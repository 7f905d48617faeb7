using System.ComponentModel;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Nerith.Engine;

/// <summary>The light and air of a stage at one time of day. The default values are those of a clear noon.</summary>
[AuthoredRecord]
public sealed class Mood
{
    [Authored] public string Name { get; set; } = "";

    /// <summary>The colour of light on the lit side of objects.</summary>
    [Authored] public Color Sun { get; set; } = new(1, 0.98f, 0.94f);

    /// <summary>
    /// The sun's place: its height above the horizon in degrees, and its direction, clockwise from the z axis.
    /// </summary>
    [Authored] public Vector2 SunPlace { get; set; } = new(52, 215);

    /// <summary>The colour of light on shaded surfaces that face up.</summary>
    [Authored] public Color SkyLight { get; set; } = new(0.94f, 0.97f, 1);

    /// <summary>The colour of light on shaded surfaces that face down.</summary>
    [Authored] public Color GroundLight { get; set; } = new(0.86f, 0.84f, 0.88f);

    [Authored] public Color SkyTop { get; set; } = Color.Parse("#3C86D8");
    [Authored] public Color SkyMiddle { get; set; } = Color.Parse("#8CC6F2");
    [Authored] public Color SkyLow { get; set; } = Color.Parse("#E6F4FA");

    /// <summary>The disc of the sun or the moon; transparent where there is none.</summary>
    [Authored] public Color Disc { get; set; } = new(1, 0.98f, 0.9f);

    /// <summary>The disc's radius in degrees.</summary>
    [Authored, DefaultValue(2f)] public float DiscSize { get; set; } = 2;

    /// <summary>
    /// The disc's place if that is not where the light comes from: figures look best lit from the front, skies from
    /// behind.
    /// </summary>
    [Authored] public Vector2? DiscPlace { get; set; }

    /// <summary>The direction towards the disc.</summary>
    internal Vector3 ToDisc
    {
        get
        {
            var place = DiscPlace ?? SunPlace;
            return Vector3.Transform(Vector3.UnitZ, Angles.ToRotation(new(-place.X, place.Y, 0)));
        }
    }

    /// <summary>The glow around the disc, in the sky, in the fog and on water.</summary>
    [Authored] public Color Glare { get; set; } = new(1, 0.98f, 0.9f, 0.3f);

    /// <summary>The strength of the rays from the disc.</summary>
    [Authored, DefaultValue(0f)] public float Rays { get; set; }

    [Authored, DefaultValue(0f)] public float Aurora { get; set; }

    /// <summary>
    /// A colour by which the stage is multiplied, but not the figures, who must be visible at night too.
    /// </summary>
    [Authored] public Color Land { get; set; } = Color.White;

    /// <summary>A colour by which the shade of the stage is multiplied besides, but not that of figures: the cooler, the sunnier the day.</summary>
    [Authored] public Color LandShade { get; set; } = Color.White;

    /// <summary>How much of the sun is taken from distant land where a cloud stands before it, from 0 to 1.</summary>
    [Authored, DefaultValue(0f)] public float CloudShadows { get; set; }

    /// <summary>The light of lanterns and windows; black while they are out.</summary>
    [Authored] public Color Lamps { get; set; } = Color.Black;

    /// <summary>The density of the lower fog at the feet of distant objects.</summary>
    [Authored, DefaultValue(0f)] public float Mist { get; set; }

    /// <summary>How much of the sky is clouded, from 0 to 1.</summary>
    [Authored, DefaultValue(0.45f)] public float Clouds { get; set; } = 0.45f;

    /// <summary>How clearly long thin clouds are seen behind the heaped ones, from 0 to 1.</summary>
    [Authored, DefaultValue(0.3f)] public float Streaks { get; set; } = 0.3f;

    /// <summary>Degrees by which the clouds are turned to the right, so that sun and moon stand in a gap between them.</summary>
    [Authored, DefaultValue(0f)] public float CloudTurn { get; set; }

    [Authored] public Color CloudLight { get; set; } = Color.White;
    [Authored] public Color CloudShade { get; set; } = Color.Parse("#B4CBE4");

    [Authored, DefaultValue(0f)] public float Stars { get; set; }

    /// <summary>The strength of the fog at a distance; 0 is clear air.</summary>
    [Authored, DefaultValue(0.8f)] public float Fog { get; set; } = 0.8f;

    /// <summary>Metres from the camera between which the fog grows to its full strength.</summary>
    [Authored] public Vector2 FogReach { get; set; } = new(15, 140);

    /// <summary>The height in metres at which the lower fog gives way to the upper, and over how many metres.</summary>
    [Authored] public Vector2 FogHeight { get; set; } = new(4, 10);

    [Authored] public Color FogLow { get; set; } = Color.Parse("#E3EFF6");
    [Authored] public Color FogHigh { get; set; } = Color.Parse("#B9D8EE");

    /// <summary>
    /// The change of the whole picture's contrast, from -100 to 100; the saturation's has the same range.
    /// </summary>
    [Authored, DefaultValue(0f)] public float Contrast { get; set; }

    [Authored, DefaultValue(0f)] public float Saturation { get; set; }

    /// <summary>A colour by which the whole picture is multiplied.</summary>
    [Authored] public Color Filter { get; set; } = Color.White;

    /// <summary>The same time of day under a closed grey sky, without sun, moon, stars and rays.</summary>
    public Mood Overcast()
    {
        var grey = (Mood)MemberwiseClone();
        (grey.SkyTop, grey.SkyMiddle, grey.SkyLow) = (Dull(SkyTop, 0.92f), Dull(SkyMiddle, 0.8f), Dull(SkyLow, 0.82f));
        (grey.Clouds, grey.CloudLight, grey.CloudShade) = (MathF.Max(Clouds, 0.5f), Dull(CloudLight, 0.74f), Dull(CloudShade, 0.76f));
        (grey.Disc, grey.Glare, grey.Rays, grey.Stars, grey.Aurora) = (Color.Clear, Color.Clear, 0, 0, 0);
        (grey.LandShade, grey.CloudShadows) = (Color.White, 0);
        (grey.Sun, grey.SkyLight, grey.GroundLight) = (Dull(Sun, 0.86f), Dull(SkyLight, 0.93f), Dull(GroundLight, 0.93f));
        grey.Land = Land * Color.Lerp(Color.White, Color.Parse("#BEC6CE"), Land.G);
        (grey.FogLow, grey.FogHigh, grey.Fog) = (Dull(FogLow, 0.8f), Dull(FogHigh, 0.8f), MathF.Max(Fog, 0.8f));
        grey.Saturation -= 16;
        return grey;

        // What is left of a colour is a trace, on a grey that is a little blue.
        static Color Dull(Color color, float light)
        {
            var value = 0.3f * color.R + 0.59f * color.G + 0.11f * color.B;
            // Nights are dark enough.
            value *= light = float.Lerp(1.1f, light, value);
            return Color.Lerp(color * new Color(light, light, light), new(value * 0.95f, value, MathF.Min(value * 1.08f, 1), color.A), 0.86f);
        }
    }

    /// <summary>The light and air between this mood and another, of which it has the given share.</summary>
    public Mood Towards(Mood other, float share)
    {
        return new()
        {
            Name = Name,
            Sun = Color.Lerp(Sun, other.Sun, share),
            SunPlace = Vector2.Lerp(SunPlace, other.SunPlace, share),
            SkyLight = Color.Lerp(SkyLight, other.SkyLight, share),
            GroundLight = Color.Lerp(GroundLight, other.GroundLight, share),
            SkyTop = Color.Lerp(SkyTop, other.SkyTop, share),
            SkyMiddle = Color.Lerp(SkyMiddle, other.SkyMiddle, share),
            SkyLow = Color.Lerp(SkyLow, other.SkyLow, share),
            Disc = Color.Lerp(Disc, other.Disc, share),
            DiscSize = Mix(DiscSize, other.DiscSize),
            DiscPlace = Vector2.Lerp(DiscPlace ?? SunPlace, other.DiscPlace ?? other.SunPlace, share),
            Glare = Color.Lerp(Glare, other.Glare, share),
            Rays = Mix(Rays, other.Rays),
            Aurora = Mix(Aurora, other.Aurora),
            Land = Color.Lerp(Land, other.Land, share),
            LandShade = Color.Lerp(LandShade, other.LandShade, share),
            CloudShadows = Mix(CloudShadows, other.CloudShadows),
            Lamps = Color.Lerp(Lamps, other.Lamps, share),
            Mist = Mix(Mist, other.Mist),
            Clouds = Mix(Clouds, other.Clouds),
            Streaks = Mix(Streaks, other.Streaks),
            CloudTurn = Mix(CloudTurn, other.CloudTurn),
            CloudLight = Color.Lerp(CloudLight, other.CloudLight, share),
            CloudShade = Color.Lerp(CloudShade, other.CloudShade, share),
            Stars = Mix(Stars, other.Stars),
            Fog = Mix(Fog, other.Fog),
            FogReach = Vector2.Lerp(FogReach, other.FogReach, share),
            FogHeight = Vector2.Lerp(FogHeight, other.FogHeight, share),
            FogLow = Color.Lerp(FogLow, other.FogLow, share),
            FogHigh = Color.Lerp(FogHigh, other.FogHigh, share),
            Contrast = Mix(Contrast, other.Contrast),
            Saturation = Mix(Saturation, other.Saturation),
            Filter = Color.Lerp(Filter, other.Filter, share)
        };

        float Mix(float from, float to) => float.Lerp(from, to, share);
    }

    /// <summary>Reads moods as stages carry them: by name, each with the values that differ from a clear noon.</summary>
    public static List<Mood> Read(string json)
    {
        var moods = JsonSerializer.Deserialize<Dictionary<string, Mood>>(json, format)!;
        foreach (var (name, mood) in moods)
            mood.Name = name;
        return [.. moods.Values];
    }

    static readonly JsonSerializerOptions format = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        Converters = { new ColorText(), new VectorNumbers() }
    };

    sealed class ColorText : JsonConverter<Color>
    {
        public override Color Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Color.Parse(reader.GetString() ?? "");

        public override void Write(Utf8JsonWriter writer, Color value, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }

    sealed class VectorNumbers : JsonConverter<Vector2>
    {
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            JsonSerializer.Deserialize<float[]>(ref reader) is [var x, var y]
                ? new(x, y)
                : throw new JsonException("Two numbers are needed.");

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) =>
            throw new NotSupportedException();
    }
}
