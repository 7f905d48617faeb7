/*
 * Checks how a colour filter is softened for figures and, separately, for their skin. Most tests
 * call FigureFilter on single colours; the last one draws a figure and a piece of the stage under
 * the same dim filter, with and without sparing figures.
 */
using System.Numerics;
using Nerith.Robot;
using SkiaSharp;

namespace Nerith.Engine.Tests;

public sealed class FigureFilterTests
{
    [Theory]
    [InlineData("#FFFFFF")]
    [InlineData("#FCFCFF")]    // the tint of an ordinary night
    [InlineData("#000000")]
    public void Filters_that_are_bright_and_nearly_white_or_black_reach_figures_as_they_are(string filter) =>
        Assert.Equal(Color.Parse(filter), FigureFilter.OnFigures(Color.Parse(filter)));

    /// <summary>
    /// Skin keeps a wider range of filters unchanged than the test above asks for figures, and
    /// equality is exact, so no rounding may creep in.
    /// </summary>
    [Theory]
    [InlineData("#FFFFFF")]
    [InlineData("#FDFBFD")]    // the tint of an ordinary noon
    [InlineData("#FFE8D6")]    // lamplight
    [InlineData("#0C0712")]    // a dark shape before a window
    public void Skin_under_filters_of_little_colour_looks_like_the_rest_of_a_figure(string filter) =>
        Assert.Equal(Color.Parse(filter), FigureFilter.OnSkin(Color.Parse(filter)));

    [Theory]
    [InlineData("#FFC470")]
    [InlineData("#FFD678")]
    [InlineData("#803C20")]
    public void Orange_filters_are_as_bright_on_figures_but_less_orange(string filter)
    {
        var plain = Color.Parse(filter);
        foreach (var milder in (Color[])[FigureFilter.OnFigures(plain), FigureFilter.OnSkin(plain)])
        {
            Assert.Equal(plain.R, milder.R, 0.001f);
            // The distance from red to blue measures how orange a filter is. For #FFC470 it is 143
            // of 255, and between 57 and 107 may be left, while red itself stays.
            Assert.InRange((milder.R - milder.B) / (plain.R - plain.B), 0.4f, 0.75f);
        }
    }

    [Theory]
    [InlineData("#968EC8")]
    [InlineData("#BAA8CC")]
    public void Skin_under_a_violet_filter_is_lighter_and_hardly_bluer_than_red(string filter)
    {
        var plain = Color.Parse(filter);
        var skin = FigureFilter.OnSkin(plain);
        // For #968EC8 green must rise from 142 to more than 162, and the lead of blue over red
        // must fall from 50 to about 10 at most.
        Assert.True(skin.G > plain.G + 0.08f, $"{skin}");
        Assert.True(skin.B < skin.R + 0.04f, $"{skin}");
    }

    [Fact]
    public async Task A_dim_filter_that_spares_figures_leaves_their_surroundings_as_dark_as_any()
    {
        var plain = await Look(sparesFigures: false);
        var spared = await Look(sparesFigures: true);
        Assert.True(spared.Figure.Green > plain.Figure.Green + 25, $"{plain.Figure} {spared.Figure}");
        // The surroundings may differ by 2 of 255 at most, so sparing figures must not brighten
        // the whole picture.
        Assert.Equal(plain.Place.Red, spared.Place.Red, 2f);
        Assert.Equal(plain.Place.Blue, spared.Place.Blue, 2f);

        static async Task<(SKColor Figure, SKColor Place)> Look(bool sparesFigures)
        {
            var picture = await Studio.Shoot($"rendering/filter-spares-{sparesFigures}", () =>
            {
                var camera = ModelTests.LookAhead();
                camera.Transform.LocalPosition = new(0, 0, -10);
                camera.HasEffects = true;
                // The value is spelled out because C# would write a bool as True, with a capital.
                Snippet.Read($"""<Volume><profile><ColorAdjustments filter="#969CC4" sparesFigures="{(sparesFigures ? "true" : "false")}"/></profile></Volume>""")
                    .Instantiate();
                Shapes.AddBall(new(-1, 0, 0), 0.5f, Shapes.Plain("#C0A090", "UNLIT"));
                // The material alone tells the two balls apart: "Stage" makes this one part of the
                // surroundings.
                Shapes.AddBall(new(1, 0, 0), 0.5f, new Material("Stage"));
            }, width: 400, height: 400);
            return (picture.GetPixel(100, 200), picture.GetPixel(300, 200));
        }
    }
}
