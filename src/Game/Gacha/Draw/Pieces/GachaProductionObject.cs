using Nerith.Timeline;
using static Nerith.Gacha.GachaProduction;
using static Nerith.Rules.DrawNames;

namespace Nerith.Gacha;

/// <summary>Plays one piece of a draw's presentation. Taps make it jump ahead, go on after a stop, or end.</summary>
public sealed class GachaProductionObject : Component, IGachaObject
{
    public enum STATE_TIMELINE { Init, Start, CubeFloat, StillStart, StillEnd, Finish }

    public enum STATE_USER_TIMELINE { Init, StartWait, CubeTapWait, FinishCubeTapWait, Start, StillWait, Still,
        FinishWait, Finish }

    /// <summary>
    /// Seconds at the end of a reveal in which the prize and its name are shown. No tap can skip them.
    /// </summary>
    const double Tail = 0.75, RainbowTail = 1.5;

    /// <summary>
    /// Seconds for which a rainbow prize doesn't heed taps. A player who is passing over lesser prizes means those.
    /// </summary>
    const double Grace = 1;

    const string VolumeName = "LumoPostProcessVolume";

    bool touch;
    Action? awaitsTouch;

    [Authored] public Director Director { get; private set; } = null!;

    /// <summary>The binders of its timeline: its own one, or those of its parts in their order.</summary>
    [Authored] public List<ResolveReferenceGacha> ResolveReferences { get; private set; } = [];

    public GachaProductionView View { get; set; } = null!;

    /// <summary>The last <see cref="GachaTagMarker"/> that the timeline has passed.</summary>
    public STATE_TIMELINE State { get; private set; }

    /// <summary>Whether the piece waits for the tap that opens the shards, or has got it.</summary>
    public STATE_USER_TIMELINE UserState { get; private set; }

    /// <summary>The shard's present colour, as set by the last <see cref="ChangeCardMarker"/>.</summary>
    public ProductionType Color { get; private set; }

    public bool ShowsNewCostume { get; private set; }

    bool IsOver => Director.Time >= Director.Duration;

    public void TouchScreen()
    {
        touch = awaitsTouch is null;
        awaitsTouch?.Invoke();
        awaitsTouch = null;
    }

    /// <summary>Stops the piece until the next tap, which also fires a trigger of the effect.</summary>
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

    /// <summary>Nothing calls this.</summary>
    public void SetVoiceIds(IReadOnlyList<int> ids)
    {
        foreach (var receiver in Node.AllBelow<GachaVoiceMarkerReceiver>(inactive: true))
            receiver.VoiceIds = ids;
    }

    public Track Track(string name) =>
        Director.Asset!.Find(name) ?? throw new InvalidDataException($"{Node} has no track \"{name}\".");

    /// <summary>Makes a control clip play another piece, and gives it that piece's duration.</summary>
    public ControlClip Hold(string track, string clipName, GachaProductionObject part)
    {
        var clip = Track(track).Clips.OfType<ControlClip>().First(clip => clip.Name == clipName);
        Director.SetReference(clip.Source.Name, part.Node);
        clip.Duration = part.Director.Duration;
        return clip;
    }

    /// <summary>
    /// Removes all of its child nodes, and plays a copy of another piece in its first control clip instead.
    /// </summary>
    public void Become(Scenode template)
    {
        DestroyChildren(Node);
        var part = template.Instantiate(Node).Get<GachaProductionObject>()!;
        ResolveReferences = [.. part.ResolveReferences];
        Hold(Tracks.Rankup, Clips.Rankup, part);
    }

    /// <summary>
    /// Plays the teasers and the shards. Each tap jumps to the next of these: the shards, their opening, the end.
    /// </summary>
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
            // The stage must have changed before the first frame of the next part is drawn.
            var next = Director.Time + Time.Delta;
            stage.Show(PlaceAt(next));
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

        // During the warp no place is shown.
        string? PlaceAt(double time)
        {
            if (time >= shards)
                return GachaStage.Garden;
            if (time >= common)
                return GachaStage.Center;
            return time >= warp ? null : GachaStage.Home;
        }
    }

    /// <summary>
    /// Plays the reveal of a prize, and keeps its last picture until a tap. For a prize that the player had before,
    /// unless it is a rainbow one, only the end with the name is played. Skipping ends it at once; a rainbow prize heeds
    /// only a skip that was meant for it, not the one that has led there.
    /// </summary>
    /// <param name="start">The second at which the prize's own piece begins.</param>
    public IEnumerator<Wait> PlayAndWaitOpen(CardData unit, double start)
    {
        using var effects = new TimelineUtility(Director);
        yield return Wait.Until(() => effects.IsReady);
        if (View.Skip && !unit.IsRainbow)
            yield break;
        var card = unit.Type == GachaItemType.Card ? unit : null;
        var volume = Scenes.FindNode(VolumeName)?.Get<Volume>();
        var weight = volume?.Weight ?? 0;
        using var restore = Disposable.Create(() => volume.Alive()?.Weight = weight);
        if (card is not null)
            volume?.Weight = 0;

        var skips = View.Skip;
        var tail = Director.Duration - (unit.IsRainbow ? RainbowTail : Tail);
        var heedsSkip = unit.IsRainbow ? Grace : 0;
        var heeds = heedsSkip;
        View.Skip = false;
        Begin();
        if (!unit.NewCard && !unit.IsRainbow)
            JumpTo(tail);
        View.BackgroundWhite.ActiveSelf = false;
        while (!IsOver)
        {
            if (View.Skip && Director.Time >= heedsSkip)
                yield break;
            skips |= View.Skip;
            touch &= Director.Time >= heeds;
            if (Director.Time < tail && TakeTouch())
            {
                var isHidden = unit.IsRainbow && Director.Time < start;
                JumpTo(isHidden ? start : tail);
                if (isHidden)
                    heeds = start + Grace;
            }
            touch &= !View.Skip;
            View.Skip = false;
            View.ShowStill(Director.Time + Time.Delta >= start ? card : null);
            yield return Wait.Frame;
        }
        View.Skip |= skips;
        // A tap during the last part already counts as the one that leads on, except for rainbow prizes.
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

    /// <summary>Jumps to a time. Sounds between the two times are not played.</summary>
    void JumpTo(double time)
    {
        Director.Time = time;
        Director.Evaluate();
    }
}

/// <summary>Can stop a presentation until the player taps the screen.</summary>
public interface IGachaObject
{
    void WaitTouch(ParticleEffect? triggerEffect, int trigger);
}
