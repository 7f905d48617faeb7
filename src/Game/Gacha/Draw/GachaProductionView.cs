using Nerith.UI;

namespace Nerith.Gacha;

/// <summary>
/// The interface over the stage of a draw. The presentation and its timelines show, hide and fill its parts.
/// </summary>
public sealed class GachaProductionView : Component
{
    [Authored] readonly List<Scenode> stars = [];

    /// <summary>The last picture of the former piece, on <see cref="BackgroundWhite"/>.</summary>
    [Authored] readonly RawImage lastPicture = null!;

    Texture? kept;

    [Authored] public Scenode NamePrefab { get; } = null!;

    /// <summary>Holds the name of the heroine.</summary>
    [Authored] public Scenode CharaName { get; } = null!;

    /// <summary>Holds the name of the prize: a card, or a character, who is one form of the heroine.</summary>
    [Authored] public Scenode CardName { get; } = null!;

    /// <summary>PatternA for a card, PatternB for a character.</summary>
    [Authored] public UISwitch CardChara { get; } = null!;

    [Authored] public UISwitch Rarity { get; } = null!;
    [Authored] public Scenode IconNew { get; } = null!;
    [Authored] public ButtonEx FullScreen { get; } = null!;
    [Authored] public ButtonEx SkipButton { get; } = null!;

    /// <summary>Behind the loading animation.</summary>
    [Authored] public Scenode Background { get; } = null!;

    /// <summary>Covers the stage between two pieces with the night sky. Only its name is white.</summary>
    [Authored] public Scenode BackgroundWhite { get; } = null!;

    /// <summary>The veil that timelines fade in and out.</summary>
    [Authored] public Scenode WhiteOut { get; } = null!;

    [Authored] public Scenode VoiceLetters { get; } = null!;
    [Authored] public Scenode CardImage { get; } = null!;
    [Authored] public Scenode SkeletalObject { get; } = null!;
    [Authored] public Scenode LoadingObject { get; } = null!;
    [Authored] public Scenode OpenTap { get; } = null!;

    /// <summary>Whether the player has asked to skip.</summary>
    public bool Skip { get; set; }

    /// <summary>The parent of a moving card picture's background. It is shown together with the picture.</summary>
    public Scenode? CardBack { get; set; }

    public void Init(Action? touched) => FullScreen.Clicked.Subscribe(_ => touched?.Invoke()).AddTo(this);

    /// <summary>
    /// Covers the stage with a picture, which the view disposes of later, or with the night sky for null.
    /// </summary>
    public void Cover(Texture? picture)
    {
        lastPicture.Texture = picture;
        lastPicture.Node.ActiveSelf = picture is not null;
        BackgroundWhite.ActiveSelf = true;
        kept?.Dispose();
        kept = picture;
    }

    public void ShowRarity(int rarity)
    {
        Rarity.SetMode(GachaProduction.GetSwitchMode(rarity));
        foreach (var (index, star) in stars.Index())
            star.ActiveSelf = index < rarity;
    }

    /// <summary>Shows the picture of a card, or hides it for null.</summary>
    public void ShowStill(GachaProduction.CardData? card)
    {
        SkeletalObject.ActiveSelf = card is { HasMovingStill: true };
        CardBack?.ActiveSelf = SkeletalObject.ActiveSelf;
        CardImage.ActiveSelf = card is { HasMovingStill: false };
    }

    protected override void OnDestroy() => kept?.Dispose();
}
