namespace Nerith.Makers.Effects;

/// <summary>
/// A picture that effects can name, painted pixel by pixel. It has no colours: the particles bring them.
/// </summary>
sealed record EffectPicture(int Width, int Height, Func<PicturePoint, Texel> Paint, int Frames = 1, bool IsTiled = false)
{
    static readonly Dictionary<string, EffectPicture> all = new()
    {
        ["glow"] = new(96, 96, Lights.Glow),
        ["dot"] = new(64, 64, Lights.Dot),
        ["star"] = new(256, 256, Lights.Star),
        ["needle"] = new(128, 256, Lights.Needle),
        ["burst"] = new(384, 384, Lights.Burst),
        ["rays"] = new(256, 256, Lights.Rays),
        ["ring"] = new(384, 384, Lights.Ring),
        ["beam"] = new(128, 256, Lights.Beam),
        ["trail"] = new(64, 128, Lights.Trail),

        ["gem"] = new(128, 128, Facets.Gem),
        ["facet"] = new(384, 384, Facets.Outline),
        ["circle"] = new(640, 640, Facets.Circle),
        ["sigil"] = new(384, 384, Facets.Sigil),
        ["shell"] = new(512, 512, Facets.Shell),
        ["pane"] = new(64, 128, Facets.Pane),
        ["shard"] = new(96, 96, Facets.Shard),
        ["chevron"] = new(128, 128, Facets.Chevron),
        ["plus"] = new(96, 96, Facets.Plus),
        ["doze"] = new(96, 96, Facets.Doze),
        ["page"] = new(96, 96, Facets.Page),
        ["paper"] = new(48, 48, Facets.Paper),

        ["blade"] = new(512, 128, Strips.Blade),
        ["shock"] = new(256, 128, Strips.Shock, IsTiled: true),
        ["crown"] = new(256, 256, Strips.Crown, IsTiled: true),
        ["splash"] = new(384, 256, Strips.Splash, IsTiled: true),
        ["stream"] = new(256, 384, Strips.Stream, IsTiled: true),
        ["streaks"] = new(256, 256, Strips.Streaks, IsTiled: true),

        ["flame"] = new(128, 192, Nature.Flame, Frames: 12),
        ["puff"] = new(192, 192, Nature.Puff),
        ["wisp"] = new(96, 192, Nature.Wisp),
        ["drop"] = new(96, 96, Nature.Drop),
        ["gush"] = new(512, 512, Nature.Gush),
        ["spray"] = new(384, 384, Nature.Spray),
        ["bubble"] = new(96, 96, Nature.Bubble),
        ["leaf"] = new(96, 96, Nature.Leaf),
        ["petal"] = new(96, 96, Nature.Petal),
        ["flake"] = new(96, 96, Nature.Flake),
        ["spark"] = new(192, 192, Nature.Spark),
        ["cracks"] = new(384, 384, Nature.Cracks),
    };

    public static EffectPicture Find(string name, string content) =>
        name.StartsWith(Signs.Prefix, StringComparison.Ordinal) ? Signs.Find(name, content) : all.Named(name, "picture");
}

/// <summary>One pixel of an effect's picture. <see cref="EffectPack"/> explains the channels.</summary>
readonly record struct Texel(float Cover, float Heat = 0, float Lasts = 1);
