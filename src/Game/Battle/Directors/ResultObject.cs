namespace Nerith.Battle;

/// <summary>
/// Films heroines outside their skills: while the battle waits, and when it is won. It is bound to one of them or to the
/// party, and holds its last picture.
/// </summary>
public sealed class ResultObject : Component, IUpdate, IPrefabInstance
{
    const double LoopFrameRate = 60;

    /// <summary>The track of a heroine's own timeline that rests while she is one of the party.</summary>
    const string SoloTrack = "BTL";

    /// <summary>Above 0, the frame to which it goes back in place of ending.</summary>
    [Authored] readonly float loopStartFrame = -1;

    /// <summary>The fight is over: nobody is poisoned or asleep in this picture.</summary>
    [Authored] readonly bool isVictory = false;

    readonly List<Scenode> members = [];
    bool skip, isCompleted;

    [Authored] public Director Director { get; } = null!;

    [Authored] public ReferenceBinder? ReferenceBinder { get; }

    /// <summary>Called once for each play that comes to its end.</summary>
    public Action? OnComplete { get; set; }

    public DirectorState State => Director.State;

    public bool HasEnd => !Node.ActiveSelf || Director.Time >= Director.Duration;

    /// <summary>Binds it to one character.</summary>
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
    /// Binds it to the party. Each control track takes one heroine to its place and plays her own timeline; the first takes
    /// her who acted last.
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
        foreach (var (place, (track, character)) in Director.Asset!.Outputs.OfType<ControlTrack>().Zip(party).Index())
            if (track.Clips is [var clip, ..] && Node.Find($"Resource/PC_{character.Status.Data.HeroineID:D2}") is { } original)
                Director.SetReference(clip.Source.Name, AddMember(original, character, place, container));
        Rewind(context);
    }

    public void Play() => Director.Play();

    public void Stop() => Director.Stop();

    public void Pause() => Director.Pause();

    public void Resume() => Director.Resume();

    public void Skip(bool skips) => skip = skips;

    /// <summary>Plays it until its end, or until a tap takes it there.</summary>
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

    Scenode AddMember(Scenode original, IBattleCharacter character, int place, IVirtualScenodeContainer container)
    {
        var member = original.Clone();
        members.Add(member);
        foreach (var name in (ReadOnlySpan<string>)[SoloTrack, CameraTrack.DefaultName])
            member.Get<Director>()?.Asset?.Find(name)?.IsMuted = true;
        if (Node.Find($"RootPos/Positions/{place}")?.Transform is { } stand && character.Node.Parent?.Transform is { } slot)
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
