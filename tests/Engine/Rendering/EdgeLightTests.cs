/*
 * Checks the light on the edges of figures without drawing. Way turns the sun's direction into a
 * vector and an offset, which On applies to a normal as a shader would, and Of takes colour and
 * strength from a mood.
 */
using System.Numerics;

namespace Nerith.Engine.Tests;

public sealed class EdgeLightTests
{
    [Theory]
    [InlineData(1, 0, 0, false, true)]      // the sun stands on the right
    [InlineData(-1, 0, 0, true, false)]
    [InlineData(0.5f, 0, -1, false, true)]  // behind the camera, a little to the right
    [InlineData(0, 0, 1, true, true)]       // right behind her
    [InlineData(0, 1, 0, false, false)]     // at the zenith
    public void Light_lies_on_the_head_and_on_the_shoulder_towards_the_sun(float x, float y, float z, bool left, bool right)
    {
        var way = EdgeLight.Way(Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ, Vector3.Normalize(new(x, y, z)));
        Assert.True(On(Vector3.UnitY) > 0.9f);
        Assert.Equal(left, On(-Vector3.UnitX) > 0.5f);
        Assert.Equal(right, On(Vector3.UnitX) > 0.5f);
        Assert.True(On(-Vector3.UnitY) == 0);

        // XYZ is the way of the light and W is added to the dot product, so a large W lights even
        // normals that are turned aside.
        float On(Vector3 normal) => Math.Clamp(Vector3.Dot(normal, way.AsVector3()) + way.W, 0, 1);
    }

    [Fact]
    public void It_is_golden_at_evening_and_silver_by_night_and_by_day_outlines_stay()
    {
        var noon = EdgeLight.Of(new());
        var evening = EdgeLight.Of(new() { Glare = Color.Parse("#FFC878F0") });
        var night = EdgeLight.Of(new() { Glare = Color.Parse("#8CB0F070"), Land = Color.Parse("#6070AC") });
        Assert.Equal(0, noon.W);
        Assert.True(evening.W > 0.9f && evening.X > evening.Z + 0.4f);
        // The strength stays above 0.9 although this glare ends in 70, which is 112 of 255, so W
        // cannot simply be its alpha.
        Assert.True(night.W > 0.9f && night.Z - night.X is > 0.1f and < 0.3f);
    }
}
