/*
 * Checks which nodes of a growth board come within reach when one is released, on a board of five
 * nodes whose links are listed in neighbours.
 */
namespace Nerith.Rules.Tests;

public sealed class GrowthBoardTests
{
    // 1 - 2 - 3 - 5, and 1 - 4 - 3
    static readonly int[][] neighbours = [[2, 4], [1, 3], [2, 4, 5], [1, 3], [3]];

    /// <summary>
    /// The numeral is read from the right: 1011 means that 1, 2 and 4 are released.
    /// </summary>
    [Theory]
    [InlineData("11", 2, new[] { 3 })]
    [InlineData("1011", 2, new int[0])]    // 3 was within reach of 4 already
    [InlineData("111", 3, new[] { 5 })]    // and 4 of the start
    [InlineData("10111", 5, new int[0])]
    public void Only_nodes_that_were_out_of_reach_wake(string numeral, int released, int[] woken) =>
        Assert.Equal(woken, GrowthBoard.NewlyReachable(GrowthBoard.Flags(numeral), NodeAt(released), NodeAt));

    static MHeartScope NodeAt(int number) =>
        new() { NodeId = number, RelationSphereBoardIdArray = { neighbours[number - 1] } };
}
