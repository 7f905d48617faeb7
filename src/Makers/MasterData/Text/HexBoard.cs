/*
 * Walks the drawn board outwards from its start, breadth first, and derives a row for each letter
 * reached. Workbook.Rows calls it when the nodes are asked for and no authored sheet has their
 * name. The order of discovery becomes the ids, so the start is 1 and nearer letters have lower
 * ids than farther ones.
 */
namespace Nerith.Makers.MasterData.Text;

/// <summary>
/// Reads the drawing in "board" as the sheet "board_nodes": a row for each letter, numbered outwards from the start.
/// </summary>
static class HexBoard
{
    public const string Nodes = "board_nodes";

    const char Start = '*';

    // Columns are doubled: neighbours in a line lie two apart, those above and below one.
    static readonly (int X, int Y)[] directions = [(2, 0), (1, 1), (-1, 1), (-2, 0), (-1, -1), (1, -1)];

    public static Row[] Read(Workbook book)
    {
        var lines = book.Rows("board");
        // Cells arrive trimmed, so an indented line must begin with dots; leading spaces would
        // shift its letters to the left.
        var marks = (from line in lines.Index()
                     from mark in line.Item["drawing"].Index()
                     where mark.Item is not ('.' or ' ')
                     select KeyValuePair.Create((X: mark.Index, Y: line.Index), mark.Item)).ToDictionary();
        if (marks.Values.Count(mark => mark == Start) != 1)
            throw lines[0].Fault($"the board needs one start, drawn as {Start}");

        var start = marks.First(mark => mark.Value == Start).Key;
        List<(int X, int Y)> order = [start];
        var steps = new Dictionary<(int X, int Y), int> { [start] = 0 };
        // TryAdd admits each letter once, at its smallest number of steps. Among letters equally
        // far away the order of the directions decides the ids, so changing it renumbers the
        // nodes.
        for (var i = 0; i < order.Count; i++)
            order.AddRange(Neighbours(order[i]).Where(next => steps.TryAdd(next, steps[order[i]] + 1)).ToList());
        if (marks.Keys.Except(order).ToList() is [var lost, ..])
            throw lines[lost.Y].Fault($"no way leads from the start to the {marks[lost]} in column {lost.X + 1}");
        return [.. order.Select(Node)];

        IEnumerable<(int X, int Y)> Neighbours((int X, int Y) at) =>
            directions.Select(step => (at.X + step.X, at.Y + step.Y)).Where(marks.ContainsKey);

        // Lines count downwards but y grows upwards, hence the swapped subtraction. In "*.a" the
        // letter a gets id 2, x 2, y 0 and steps 1.
        Row Node((int X, int Y) at, int index) => lines[at.Y].Derive(index + 1, new()
        {
            ["mark"] = marks[at].ToString(),
            ["x"] = $"{at.X - start.X}",
            ["y"] = $"{start.Y - at.Y}",
            ["steps"] = $"{steps[at]}",
            ["neighbours"] = string.Join(' ', Neighbours(at).Select(node => order.IndexOf(node) + 1).Order())
        });
    }
}
