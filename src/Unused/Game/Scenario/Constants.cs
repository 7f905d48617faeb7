/*
 * Holds adjustable settings and the offsets from which speech balloons are laid out.
 * SerifBalloonTraits picks a BalloonPositions for the kind of balloon and reads it by line count
 * and width type, and SerifBalloon and its view scale the result to canvas units. Instance gets
 * its object from Find.
 */
namespace Nerith.Scenario;

/// <summary>
/// Layout and motion settings for speech balloons and touches. The single instance survives changes of scenes.
/// </summary>
public sealed class Constants : Component
{
    static readonly PerGame<Constants> instance = new(Find);

    public static Constants Instance => instance.Value;

    [Authored] public bool loadAnimeFromRes { get; set; }
    [Authored] public bool LimitedShopOpen { get; set; } = true;
    [Authored] public string nickName { get; set; } = "旅人";
    [Authored] public int focusDurationFrame { get; set; } = 12;
    [Authored] public Vector3 focusOffset { get; set; }
    [Authored] public int comeOnStageFrame { get; set; } = 30;
    [Authored] public int chatAutoBreakLineLength { get; set; } = 15;
    [Authored] public float flickDistance { get; set; } = 30;
    [Authored] public float DashDistance { get; set; } = 0.2f;
    [Authored] public float WalkSpeed { get; set; } = 10;
    [Authored] public float CallOverRunSpeed { get; set; } = 30;
    [Authored] public bool RealshopEventDisplay { get; set; }
    [Authored] public string RealshopEventTag { get; set; } = "";
    [Authored] public string RealshopEventName { get; set; } = "";

    /// <summary>
    /// In balloon positions X is a share of the balloon's width and Y counts units of 150. The
    /// Think default (0.03, 0.4) at width 192 gives a shift of (5.76, 60).
    /// </summary>
    [Authored] public BalloonPositions TalkBalloonPosition { get; set; } = new(new(0, 0.4f));
    /// <summary>
    /// Name plate positions use 150 for both axes, unlike balloon positions: (-0.03, 0.05) becomes
    /// (-4.5, 7.5).
    /// </summary>
    [Authored] public BalloonPositions TalkNameplatePosition { get; set; } = new(new(-0.03f, 0.05f));
    [Authored] public BalloonPositions ThinkBalloonPosition { get; set; } = new(new(0.03f, 0.4f));
    [Authored] public BalloonPositions ThinkNameplatePosition { get; set; } = new(new(0, 0.04f));
    /// <summary>
    /// The sign of Y also picks the side of the head: SerifBalloon adds half the balloon's height
    /// in the same direction, so -0.4 puts it 60 units plus half its height below.
    /// </summary>
    [Authored] public BalloonPositions HomeBalloonPosition { get; set; } = new(new(0, -0.4f));
    [Authored] public BalloonPositions SpiritualBalloonPosition { get; set; } = new(new(0, -0.4f));

    static Constants Find()
    {
        // An instance placed in a scene wins, so its authored values apply; otherwise the prefab
        // named after this class is instantiated, and it must exist and carry this component.
        var found = Scenes.FindFirst<Constants>()
            ?? ResourceLoader.Load<Scenode>(nameof(Constants))!.Instantiate().Get<Constants>()!;
        Scenes.Keep(found.Node);
        return found;
    }
}

/// <summary>The position of one part of a speech balloon, for each size of balloon.</summary>
[AuthoredRecord]
public sealed class BalloonPositions(Vector2 everywhere)
{
    public BalloonPositions() : this(default) { }

    /// <summary>
    /// All nine sizes start with the constructor's value and can be set one by one. The indexer
    /// treats fewer than one line as one and more than three as three, so 5 lines at width 12 read
    /// Line3Width12.
    /// </summary>
    [Authored] public Vector2 Line1Width4 { get; set; } = everywhere;
    [Authored] public Vector2 Line2Width4 { get; set; } = everywhere;
    [Authored] public Vector2 Line3Width4 { get; set; } = everywhere;
    [Authored] public Vector2 Line1Width8 { get; set; } = everywhere;
    [Authored] public Vector2 Line2Width8 { get; set; } = everywhere;
    [Authored] public Vector2 Line3Width8 { get; set; } = everywhere;
    [Authored] public Vector2 Line1Width12 { get; set; } = everywhere;
    [Authored] public Vector2 Line2Width12 { get; set; } = everywhere;
    [Authored] public Vector2 Line3Width12 { get; set; } = everywhere;

    /// <summary>The position for one to three lines with a width of 4, 8 or 12 characters.</summary>
    public Vector2 this[int lines, int width] => (lines, width) switch
    {
        (<= 1, <= 4) => Line1Width4,
        (2, <= 4) => Line2Width4,
        (_, <= 4) => Line3Width4,
        (<= 1, <= 8) => Line1Width8,
        (2, <= 8) => Line2Width8,
        (_, <= 8) => Line3Width8,
        (<= 1, _) => Line1Width12,
        (2, _) => Line2Width12,
        _ => Line3Width12,
    };
}
