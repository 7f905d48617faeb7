namespace Nerith.HeartScope;

/// <summary>A board as rows of hexagons. The screen doesn't need it: master data says where each node lies.</summary>
public static class Hex
{
    public const int BOARD_NODE_NUM = Utility.MAX_NODE_NUM;

    public const int LENGTH = 14, HEIGHT = 11, NODE_WIDTH = 292, NODE_HEIGHT = 326, NODE_MIN_DISTANCE = 438;
    public const float COS_30_EULER = 0.8660254f;

    public readonly record struct LineInfo(int NodeNum, int EmptyNode, int IndentNode);

    public static IEnumerable<int> LineLoop() => Enumerable.Range(0, HEIGHT - 1);

    public static LineInfo CreateLineInfo(int line)
    {
        var fromMiddle = Math.Abs(line - HEIGHT / 2);
        return new(LENGTH + HEIGHT / 2 - fromMiddle, fromMiddle, fromMiddle / 2);
    }

    public static float NodeVerticalSpacing(float distance) => distance * COS_30_EULER - NODE_HEIGHT;

    public static float NodeHorizontalSpacing(float distance) => distance - NODE_WIDTH;
}
