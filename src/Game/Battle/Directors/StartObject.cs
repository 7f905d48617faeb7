using Nerith.Transition;

namespace Nerith.Battle;

/// <summary>
/// The timeline in which one heroine enters before the first wave. It ignores the battle's speed, and a tap ends it.
/// </summary>
public sealed class StartObject : Component, IUpdate, IPrefabInstance
{
    /// <summary>The screen begins to fade this many seconds before the timeline's end.</summary>
    const double Overlap = 0.25;

    public enum Tag
    {
        None, CharacterScenode, Rule, CharacterAnimator, MainCamera, WeaponRAnimator, WeaponLAnimator, CharacterTransform,
        WeaponRObject, WeaponLObject, WEPAnimator
    }

    /// <summary>Names the object to which the track of a name is bound.</summary>
    [AuthoredRecord]
    public sealed class TagTable
    {
        [Authored] public string Track { get; set; } = "";
        [Authored] public Tag Tag { get; set; }
    }

    [Authored] readonly Director director = null!;
    [Authored] readonly List<TagTable> tags = [];
    readonly List<Scenode> weapons = [];
    bool skip;

    public float Duration => (float)director.Duration;

    public float Time => (float)director.Time;

    public DirectorState State => director.State;

    /// <summary>Binds the timeline and shows its first moment; <see cref="Wait"/> plays it.</summary>
    public void Play(Scenode? camera, Scenode? transition, ICharacterLocator? locator)
    {
        skip = false;
        foreach (var row in tags)
            if (director.Asset?.Outputs.FirstOrDefault(track => track.Name == row.Track) is { } track)
                track.Bound = Find(row.Tag, camera, transition, locator);
        director.Clock = DirectorClock.Unscaled;
        director.Rewind();
        locator?.TRoot.Node.Below<SpringBones>()?.Reset();
    }

    public IEnumerator<Wait> Wait()
    {
        director.Play();
        yield return Engine.Wait.For(Fade.Instance.FadeOut());
        while (director.State == DirectorState.Playing && director.Time < director.Duration - Overlap && !skip)
            yield return Engine.Wait.Frame;
    }

    public void Update() => skip |= Directing.IsTapped;

    /// <summary>Gives the weapons their size back: the timeline may have been cut short while it was scaling them up.</summary>
    protected override void OnDestroy()
    {
        foreach (var weapon in weapons)
            weapon.Alive()?.Transform.LocalScale = Vector3.One;
    }

    IDestroyable? Find(Tag tag, Scenode? camera, Scenode? transition, ICharacterLocator? locator) => tag switch
    {
        Tag.CharacterScenode => locator?.TRoot.Node.Parent,
        Tag.Rule => transition?.Get<RuleTransitionImage>(),
        Tag.CharacterAnimator => locator?.CharacterAnimator.Animator,
        Tag.MainCamera => camera?.Get<CameraBrain>(),
        Tag.WeaponRAnimator => locator?.CharacterAnimator.WeaponRAnimator,
        Tag.WeaponLAnimator => locator?.CharacterAnimator.WeaponLAnimator,
        Tag.CharacterTransform => locator?.TRoot,
        Tag.WeaponRObject => Remember(locator?.WeaponR?.Node),
        Tag.WeaponLObject => Remember(locator?.WeaponL?.Node),
        Tag.WEPAnimator => locator?.CharacterAnimator.AltAnimator,
        _ => null
    };

    Scenode? Remember(Scenode? weapon)
    {
        if (weapon is not null)
            weapons.Add(weapon);
        return weapon;
    }
}
