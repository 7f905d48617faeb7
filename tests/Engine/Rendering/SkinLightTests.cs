using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class SkinLightTests
{
    [Theory]
    [InlineData("#FFFFFF", "#FFFFFF")]    // white light
    [InlineData("#FFF0DC", "#FFFFFF")]    // a morning sun
    [InlineData("#F0E8F4", "#FCFCFF")]    // a moon that is nearly white
    [InlineData("#FFE2C4", "#969CCE")]    // a blue filter, before which the sun's warmth is lost anyway
    public void Faces_take_ordinary_light_as_it_is(string light, string filter) =>
        Assert.Equal(Vector(light), SkinLight.Of(Vector(light), Vector(filter)));

    [Theory]
    [InlineData("#A8B4F0", "#FFFFFF")]    // blue moonlight
    [InlineData("#FFFFFF", "#9696CE")]    // a blue filter
    [InlineData("#FFC470", "#FFD678")]    // orange light through an orange filter
    [InlineData("#F0C49C", "#FFF0DA")]    // a lamp in a golden picture
    public void Strongly_coloured_light_is_half_as_strong_a_colour_on_faces(string light, string filter)
    {
        var plain = Vector(light) * Vector(filter);
        var seen = SkinLight.Of(Vector(light), Vector(filter)) * Vector(filter);
        Assert.InRange(Colour(seen) / Colour(plain), 0.3f, 0.65f);
        Assert.InRange(Brightness(seen) / Brightness(plain), 1, 1.25f);

        static float Colour(Vector4 light) => MathF.Abs(light.X - light.Z);
        static float Brightness(Vector4 light) => 0.3f * light.X + 0.59f * light.Y + 0.11f * light.Z;
    }

    [Theory]
    [InlineData(0.55f, "#FFFBF0")]    // a grey light at noon
    [InlineData(0.6f, "#D0D0D4")]     // under clouds
    public void Skin_keeps_most_of_its_colour_where_the_picture_loses_it(float vividness, string light)
    {
        var skin = new Vector4(1, 0.9f, 0.84f, 1);
        var before = Colour(skin * Vector(light));
        Assert.InRange(Colour(skin * SkinLight.Of(Vector(light), Vector4.One, vividness)) * vividness, 0.7f * before, 1.2f * before);
        Assert.Equal(Vector(light), SkinLight.Of(Vector(light), Vector4.One, vividness: 0));    // a picture in black and white

        static float Colour(Vector4 seen) => seen.X - seen.Z;
    }

    [Fact]
    public void Under_a_coloured_sky_the_shade_on_skin_is_lighter_and_rosier_than_under_a_white_one()
    {
        var light = Vector("#FFE2C4");
        var white = SkinLight.InShade(light, Vector("#F2F8FF"), Vector4.One);
        var violet = SkinLight.InShade(light, Vector("#C4CCF8"), Vector4.One);
        Assert.Equal(0.65f, white.W);
        Assert.True(violet.W > white.W);
        Assert.True(violet.Y > white.Y);
        Assert.True(violet.X / violet.Y > white.X / white.Y);
    }

    [Theory]
    [InlineData("#EAD8F8", "#FFFFFF", 1)]        // an evening
    [InlineData("#F2F8FF", "#BAC0D8", 1)]        // a dimmed noon
    [InlineData("#F2F8FF", "#FFFFFF", 0.55f)]    // a grey light
    public void At_dusk_and_in_dimmed_places_faces_in_the_shade_are_lighter(string sky, string filter, float vividness)
    {
        var light = Vector("#FFF0DC");
        var atNoon = SkinLight.Brightness(SkinLight.InShade(light, Vector("#F2F8FF"), Vector4.One));
        var seen = SkinLight.Brightness(SkinLight.InShade(light, Vector(sky), Vector(filter), vividness));
        Assert.InRange(seen, 1.05f * atNoon, 1.2f * atNoon);
    }

    static Vector4 Vector(string color) => Color.Parse(color).ToVector();
}
