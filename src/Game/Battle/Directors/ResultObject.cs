namespace Nerith.Battle;

/// <summary>
/// A timeline that films heroines outside their skills: while the battle waits, and when it is won. It is bound to one
/// heroine or to the whole party. After its end the last picture stays.
/// </summary>
public sealed class ResultObject : Component, IUpdate, IPrefabInstance
{
    const double LoopFrameRate = 60;

    /// <summary>The track of a heroine's own timeline that is muted while she is filmed together with the party.</summary>
    const string SoloTrack = "BTL";

    /// <summary>The frame to which the timeline goes back instead of ending. Not above 0 for one that ends.</summary>
    [Authored] readonly float loopStartFrame = -1;

    /// <summary>Whether it films a victory. The effects of states, such as poison, are removed before that.</summary>
    [Authored] readonly bool isVictory = false;

    readonly List<Scenode> members = [];
    bool skip, isCompleted;

    [Authored] public Director Director { get; } = null!;

    [Authored] public ReferenceBinder? ReferenceBinder { get; }

    /// <summary>Called once when a play has come to its end.</summary>
    public Action? OnComplete { get; set; }

    public DirectorState State => Director.State;

    public bool HasEnd => !Node.ActiveSelf || Director.Time >= Director.Duration;

    /// <summary>Binds the timeline to one character and shows its first moment.</summary>
    public void Play(IVirtualScenodeContainer container, IBattleCharacter character, BattleContext context)
    {
        container.Init();
        container.Set(VirtualScenode.MainCamera, context.Camera.Node);
        Cast(container, character, ReferenceBinder);
        foreach (var track in Director.Asset!.Outputs)
            track.IsMuted = false;
        Rewind(context);
    }

    /// <summary>
    /// Binds the timeline to the party and shows its first moment. Each control track puts one heroine in its position and
    /// plays her own timeline; the first track takes the heroine who acted last.
    /// </summary>
    public void Play(BattleContext context, IBattleCharacter? lastCharacter)
    {
        Director.Stop();
        members.ForEach(static member => member.DestroyNow());
        members.Clear();
        var container = new VirtualScenodeContainer();
        container.Set(VirtualScenode.Root, Node);
        container.Set(VirtualScenode.MainCamera, context.Camera.Node);
        container.Set(VirtualScenode.CameraEpicenter, context.BattleCamera.CollisionImpulse.Node);
        ReferenceBinder?.ResolveDynamicReferences(container);
        Director.FitField(context);
        var party = context.Friends.OrderBy(friend => friend != lastCharacter);
        foreach (var (index, (track, character)) in Director.Asset!.Outputs.OfType<ControlTrack>().Zip(party).Index())
            if (track.Clips is [var clip, ..] && Node.Find($"Resource/PC_{character.Status.Data.HeroineID:D2}") is { } original)
                Director.SetReference(clip.Source.Name, AddMember(original, character, index, container));
        Rewind(context);
    }

    public void Play() => Director.Play();

    public void Stop() => Director.Stop();

    public void Pause() => Director.Pause();

    public void Resume() => Director.Resume();

    public void Skip(bool skips) => skip = skips;

    /// <summary>Plays the timeline until its end, or until a tap skips to it.</summary>
    public IEnumerator<Wait> Wait()
    {
        Director.Play();
        while (!HasEnd && !skip)
            yield return Engine.Wait.Frame;
        Director.Time = Director.Duration;
    }

    public void Update()
    {
        skip |= Directing.IsTapped;
        if (!HasEnd || isCompleted)
            return;
        if (loopStartFrame > 0)
        {
            Director.Time = loopStartFrame / LoopFrameRate;
            return;
        }
        isCompleted = true;
        OnComplete?.Invoke();
    }

    protected override void OnCreate()
    {
        Director.StartsByItself = false;
        Director.Clock = DirectorClock.Unscaled;
        Director.AtEnd = DirectorEnd.Hold;
    }

    void Rewind(BattleContext context)
    {
        if (isVictory)
            context.Friends.ForEach(static friend => friend.ClearEffects());
        skip = isCompleted = false;
        Director.Rewind();
    }

    Scenode AddMember(Scenode original, IBattleCharacter character, int index, IVirtualScenodeContainer container)
    {
        var member = original.Clone();
        members.Add(member);
        foreach (var name in (ReadOnlySpan<string>)[SoloTrack, CameraTrack.DefaultName])
            member.Get<Director>()?.Asset?.Find(name)?.IsMuted = true;
        if (Node.Find($"RootPos/Positions/{index}")?.Transform is { } stand && character.Node.Parent?.Transform is { } slot)
            (slot.Position, slot.Rotation) = (stand.Position, stand.Rotation);
        Cast(container, character, member.Get<ReferenceBinder>());
        return member;
    }

    static void Cast(IVirtualScenodeContainer container, IBattleCharacter character, ReferenceBinder? binder)
    {
        container.SetProponent(character);
        binder?.ResolveDynamicReferences(container);
        character.Node.Below<SpringBones>()?.Reset();
    }
}
