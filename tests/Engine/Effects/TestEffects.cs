using System.Text;
using Nerith.Formats;
using SkiaSharp;

namespace Nerith.Engine.Tests;

/// <summary>Plays effects that a test writes down.</summary>
static class TestEffects
{
    public const string Mixture = """
        <Sprites picture="plain" rate="40" life="0.5..1" speed="1..3" gravity="2" sway=".2" facing="tumble" spin="100..200" size="0 1 0"/>
        <Bands picture="plain" life="9" to="0 360"/>
        <Trails picture="plain" count="3" life="9" speed="2" swirl="90"/>
        <Crystals picture="plain" count="5" life="9" radius="1" facing="outward" scatter="ring"/>
        """;

    sealed class Written(string layers) : AssetFile("test.vfxb")
    {
        public override Stream Open() => new MemoryStream(Encoding.UTF8.GetBytes($"<EffectData>{layers}</EffectData>"));

        public override object? Load(Type type, string path) => null;
    }

    /// <summary>One picture that covers all, has no core and never burns.</summary>
    static EffectPictures Plain()
    {
        using var surface = SKSurface.Create(new SKImageInfo(4, 4));
        surface.Canvas.Clear(SKColors.Magenta);
        return new EffectPictures(new EffectPack([new("plain", 1, 1, 2, 2)], surface.Snapshot().Encode().ToArray()), "test");
    }

    public static ParticleEffect Play(string layers, Scenode? parent = null)
    {
        var data = AuthoredFile.Read<EffectData>(new Written(layers));
        EffectLoader.Current = EffectLoader.Default with { Load = (_, path) => path.EndsWith(".vfxb") ? data : Plain() };
        var effect = new Scenode("effect", parent).Add<ParticleEffect>();
        effect.Path = "test.vfxb";
        effect.Play();
        return effect;
    }
}
