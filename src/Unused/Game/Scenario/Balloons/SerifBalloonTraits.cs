using Nerith.Scenario;

namespace Nerith.CommonWindow;

/// <summary>The layout of one kind of speech balloon, in canvas units.</summary>
/// <param name="Widths">Widths for texts of 4, 8 and 12 characters.</param>
/// <param name="Heights">Heights for one, two, and more lines.</param>
/// <param name="Tail">Name of the tail. A balloon without a tail has a caption instead of a name plate.</param>
public sealed record SerifBalloonTraits(
    int[] Widths, int[] Heights, Func<Constants, BalloonPositions> Positions, string? Tail = null,
    Func<Constants, BalloonPositions>? NamePlatePositions = null)
{
    /// <summary>Canvas units per unit of the positions in <see cref="Constants"/>.</summary>
    public const float Unit = 150;

    static readonly SerifBalloonTraits talk = new(
        [172, 275, 385], [84, 124, 165], static all => all.TalkBalloonPosition, "talkTail", static all => all.TalkNameplatePosition);

    static readonly SerifBalloonTraits think = new(
        [192, 330, 461], [111, 169, 207], static all => all.ThinkBalloonPosition, "thinkTail", static all => all.ThinkNameplatePosition);

    static readonly SerifBalloonTraits home = new([167, 275, 381], [107, 145, 185], static all => all.HomeBalloonPosition);

    static readonly SerifBalloonTraits spiritual = home with { Positions = static all => all.SpiritualBalloonPosition };

    public static SerifBalloonTraits Of(BalloonKind kind) => kind switch
    {
        BalloonKind.Normal => talk,
        BalloonKind.Think => think,
        BalloonKind.Home => home,
        _ => spiritual
    };

    public static int GetBalloonWidthType(int longestLine) => longestLine switch { <= 4 => 4, <= 8 => 8, _ => 12 };

    public Vector2 GetBalloonSize(int lines, int widthType) =>
        new(Widths[widthType / 4 - 1], Heights[Math.Min(lines, 3) - 1]);

    public Vector2 Position(int lines, int widthType) => Positions(Constants.Instance)[lines, widthType];

    public Vector2 GetNamePlateDiffPosition(int lines, int widthType) =>
        NamePlatePositions?.Invoke(Constants.Instance)[lines, widthType] ?? Vector2.Zero;
}

public enum BalloonKind { Normal, Think, Home, Spiritual }

public sealed record BalloonParameter(BalloonKind Kind, int FontSize, Color Color);
