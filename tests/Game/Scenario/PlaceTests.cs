/*
 * Checks the text forms in which places are stored: a point as a line of JSON, a list of such
 * lines where a pattern lies over the defaults, and a stage's comma-separated table. Fields that
 * cannot be read leave their default value.
 */
using System.Numerics;
using Nerith.EventMacro;

namespace Nerith.Game.Tests;

/// <summary>The files of named places.</summary>
public class PlaceTests
{
    /// <summary>
    /// The quotes belong to the value, so the last row is a real JSON array and does not count. A
    /// fourth number is ignored.
    /// </summary>
    [Theory]
    [InlineData("\"[1, 2, 3]\"", true)]
    [InlineData("\"(1,2,3,4)\"", true)]
    [InlineData("\"[1, 2]\"", false)]
    [InlineData("\"[1, x, 3]\"", false)]
    [InlineData("[1, 2, 3]", false)]
    public void Only_a_text_with_three_numbers_is_read_as_a_vector(string value, bool counts)
    {
        var point = new StringFixedPoint();
        point.Parse($$"""{"offset":{{value}}}""");
        Assert.Equal(counts ? new(1, 2, 3) : Vector3.Zero, point.Translation);
    }

    [Fact]
    public void A_point_comes_back_from_its_line_as_it_was()
    {
        var point = new StringFixedPoint
        {
            Name = "L1", Translation = new(0.125f, 1, -2), FoV = 28, BackgroundOffset = new(0.24f, 0), BackgroundScale = 1.3f,
            Position = new(1, 0, 0), Rotation = new(0, -18, 0)
        };
        var read = new StringFixedPoint();
        read.Parse(point.ToJson());
        Assert.Equivalent(point, read);
    }

    [Fact]
    public void A_pattern_covers_the_default_one_and_replaces_the_last()
    {
        // A is 1 by default and 4 in the last pattern, which wins. B keeps its default 2. C came
        // with the pattern that was replaced, so it is gone.
        var points = new StringFixedPointList();
        points.Parse("{\"name\":\"A\",\"fov\":1}\n{\"name\":\"B\",\"fov\":2}\n", isDefault: true);
        points.Parse("{\"name\":\"C\",\"fov\":3}", isDefault: false);
        points.Parse("{\"name\":\"A\",\"fov\":4}", isDefault: false);
        Assert.Equal([4, 2, null], "A B C".Split(' ').Select(name => points[name]?.FoV));
    }

    [Fact]
    public void A_stage_s_table_counts_only_fields_that_a_comma_ends_and_the_first_line_of_a_key()
    {
        // The x in gate's position reads as 0. Its scale has no comma after it and stays at one,
        // while well's has one and counts. Well's position and rotation have too few numbers.
        var table = PositionReplacer.StageReplaceTypeDataList.Parse("""
            header,"(9, 9, 9)",
            gate,"(1, x, 3)",'(0, 1, 0, 0)',"(2, 2, 2)"
            gate,"(7, 7, 7)",
            well,"(1, 2)","(0, 1, 0)","(2, 2, 2)",
            """);
        Assert.Equal(["gate", "well"], table.Keys);
        Assert.Equal((new(1, 0, 3), new(0, 1, 0, 0), Vector3.One), (table["gate"].Position, table["gate"].Rotate, table["gate"].Scale));
        Assert.Equal((Vector3.Zero, Quaternion.Identity, new(2)), (table["well"].Position, table["well"].Rotate, table["well"].Scale));
    }
}
