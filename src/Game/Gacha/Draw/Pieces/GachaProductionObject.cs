using Nerith.Timeline;
using static Nerith.Gacha.GachaProduction;
using static Nerith.Rules.DrawNames;

namespace Nerith.Gacha;

/// <summary>Plays one piece of a draw, and turns the player's touches into jumps, stops and ends.</summary>
public sealed class GachaProductionObject : Component, IGachaObject
{
    public enum STATE_TIMELINE { Init, Start, CubeFloat, StillStart, StillEnd, Finish }

    public enum STATE_USER_TIMELINE { Init, StartWait, CubeTapWait, FinishCubeTapWait, Start, StillWait, Still, FinishWait, Finish }

    /// <summary>The last seconds of a reveal, in which the prize and its name are seen. No touch cuts them short.</summary>
    const double Tail = 0.75;

    const string VolumeName = "LumoPostProcessVolume";

    bool touch;
    Action? awaitsTouch;

    [Authored] public Director Director { get; private set; } = null!;

    /// <summary>Its own binder, or those of its parts in their order.</summary>
    [Authored] public List<ResolveReferenceGacha> ResolveReferences { get; private set; } = [];

    public GachaProductionView View { get; set; } = null!;

    /// <summary>The last tag that the timeline has passed.</summary>
    public STATE_TIMELINE State { get; private set; }

    /// <summary>How far the player has come with the tap that opens the shards.</summary>
    public STATE_USER_TIMELINE UserState { get; private set; }

    /// <summary>The colour that the shard has, as far as the timeline has told.</summary>
    public ProductionType Color { get; private set; }

    public bool ShowsNewCostume { get; private set; }

    bool IsOver => Director.Time >= Director.Duration;

    public void TouchScreen()
    {
        touch = awaitsTouch is null;
        awaitsTouch?.Invoke();
        awaitsTouch = null;
    }

    /// <summary>Stands still until the next touch, which also kicks the effect's trigger.</summary>
    public void WaitTouch(ParticleEffect? triggerEffect, int trigger)
    {
        Director.Speed = 0;
        awaitsTouch = () =>
        {
            Director.Speed = 1;
            if (trigger > 0)
                triggerEffect.Alive()?.Kick(trigger);
        };
    }

    public void ReceiveNotice(STATE_TIMELINE tag) => State = tag;

    public void ChangeCard(ProductionType color) => Color = color;

    public void NewCostume(bool isShown) => ShowsNewCostume = isShown;

    public void SetVoiceIds(IReadOnlyList<int> ids)
    {
        foreach (var receiver in Node.AllBelow<GachaVoiceMarkerReceiver>(inactive: true))
            receiver.VoiceIds = ids;
    }

    public Track Track(string name) => Director.Asset!.Find(name) ?? throw new InvalidDataException($"{Node} has no track \"{name}\".");

    /// <summary>Has a control clip play another piece, for as long as that lasts.</summary>
    public ControlClip Hold(string track, string clipName, GachaProductionObject part)
    {
        var clip = Track(track).Clips.OfType<ControlClip>().First(clip => clip.Name == clipName);
        Director.SetReference(clip.Source.Name, part.Node);
        clip.Duration = part.Director.Duration;
        return clip;
    }

    /// <summary>Gives up all that stands in it, and plays a copy of another piece in its first control clip.</summary>
    public void Become(Scenode template)
    {
        DestroyChildren(Node);
        var part = template.Instantiate(Node).Get<GachaProductionObject>()!;
        ResolveReferences = [.. part.ResolveReferences];
        Hold(Tracks.Rankup, Clips.Rankup, part);
    }

    /// <summary>Plays the teasers and the shards. Each touch leads to the next of: the shards, the tap that opens them, the end.</summary>
    public IEnumerator<Wait> PlayAndWait(CardDatas cardDatas, GachaStage stage)
    {
        using var effects = new TimelineUtility(Director);
        yield return Wait.Until(() => effects.IsReady);
        var (warp, common, shards) = (StartOf(Tracks.Warp), StartOf(Tracks.Common), StartOf(Tracks.Fragment));
        var tap = shards + TapTime(cardDatas.IsTen);

        stage.Show(GachaStage.Home);
        Begin();
        View.Background.ActiveSelf = false;
        while (!IsOver && !View.Skip)
        {
            var isOpened = UserState == STATE_USER_TIMELINE.FinishCubeTapWait;
            if (TakeTouch())
            {
                if (isOpened)
                    break;
                JumpTo(Director.Time < shards ? shards : tap);
            }
            // The stage changes before the frame in which the next part is first seen.
            var next = Director.Time + Time.Delta;
            stage.Show(next >= shards ? GachaStage.Garden : next >= common ? GachaStage.Center : next >= warp ? null : GachaStage.Home);
            if (!isOpened && Director.Time >= tap)
            {
                UserState = STATE_USER_TIMELINE.CubeTapWait;
                View.OpenTap.ActiveSelf = true;
                Director.Speed = 0;
                yield return Wait.Until(() => TakeTouch() || View.Skip);
                UserState = STATE_USER_TIMELINE.FinishCubeTapWait;
                View.OpenTap.ActiveSelf = false;
                Director.Speed = 1;
            }
            yield return Wait.Frame;
        }
        stage.Show(GachaStage.Garden);
        Director.Speed = 0;
    }

    /// <summary>
    /// Plays the reveal of a prize, and holds its last picture until a touch. What the player owned already, but for the rarest,
    /// only shows its name.
    /// </summary>
    /// <param name="start">When the prize's own piece begins.</param>
    public IEnumerator<Wait> PlayAndWaitOpen(CardData unit, double start)
    {
        using var effects = new TimelineUtility(Director);
        yield return Wait.Until(() => effects.IsReady);
        var card = unit.Type == GachaItemType.Card ? unit : null;
        var volume = Scenes.FindNode(VolumeName)?.Get<Volume>();
        var weight = volume?.Weight ?? 0;
        using var restore = Disposable.Create(() => volume.Alive()?.Weight = weight);
        if (card is not null)
            volume?.Weight = 0;

        var skips = View.Skip;
        var tail = Director.Duration - Tail;
        View.Skip = false;
        Begin();
        if (!unit.NewCard && !unit.IsRainbow)
            JumpTo(tail);
        View.BackgroundWhite.ActiveSelf = false;
        while (!IsOver)
        {
            if (View.Skip && !unit.NewCard)
                yield break;
            // A new prize is seen even so, and the skip goes on after it.
            skips |= View.Skip;
            if (Director.Time < tail && TakeTouch())
                JumpTo(unit.IsRainbow && !View.Skip && Director.Time < start ? start : tail);
            touch &= !View.Skip;
            View.Skip = false;
            View.ShowStill(Director.Time + Time.Delta >= start ? card : null);
            yield return Wait.Frame;
        }
        View.Skip |= skips;
        // A touch within the tail counts, but nobody taps past the rarest by haste.
        touch &= !unit.IsRainbow;
        yield return Wait.Until(TakeTouch);
    }

    protected override void OnCreate()
    {
        Director.StartsByItself = false;
        Director.Clock = DirectorClock.Game;
        Director.AtEnd = DirectorEnd.Hold;
        foreach (var receiver in Node.AllBelow<GachaMarkerReceiver>(inactive: true))
            receiver.GachaObject = this;
    }

    double StartOf(string track) => Track(track).Clips[0].Start;

    bool TakeTouch()
    {
        var was = touch;
        touch = false;
        return was;
    }

    void Begin()
    {
        Node.ActiveSelf = true;
        touch = false;
        Director.Play();
        JumpTo(0);
    }

    /// <summary>What is leapt over makes no sound.</summary>
    void JumpTo(double time)
    {
        Director.Time = time;
        Director.Evaluate();
    }
}

/// <summary>Can hold a draw until the screen is touched.</summary>
public interface IGachaObject
{
    void WaitTouch(ParticleEffect? triggerEffect, int trigger);
}
