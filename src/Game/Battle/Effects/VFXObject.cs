namespace Nerith.Battle;

/// <summary>Plays the particle effects below its node on a character, for example while a state lasts.</summary>
public sealed class VFXObject : VFXObjectBase, IVFXObjectSharable
{
    public enum VFXObjectPath { None, Root, SK_ALL, SK_Skeleton, SK_Head }

    [Authored] readonly TrackTarget trackTarget = new();

    [Authored] readonly TimeBasedDuration duration = new();

    MeshRenderer[] renderers = [];
    ParticleEffect[] particles = [];

    /// <summary>The part of the character that the effect follows.</summary>
    [Authored] public VFXObjectPath Path { get; set; } = VFXObjectPath.SK_ALL;

    /// <summary>The sound that is played when the effect begins.</summary>
    [Authored] public SoundDefine.eSoundIDs? Sound { get; set; }

    protected override bool IsFading => Array.Exists(particles, static effect => effect.IsPlaying && effect.IsLoaded);

    /// <summary>Attaches the effect to a body and scales it to the body's size.</summary>
    public VFXObject On(BattleCharacter body)
    {
        var locator = body.Locator;
        Transform.LocalScale *= body.Size;
        Init(Path switch
        {
            VFXObjectPath.None => null,
            VFXObjectPath.SK_ALL => locator.TALL ?? locator.TRoot,
            VFXObjectPath.SK_Skeleton => locator.TSkeleton,
            VFXObjectPath.SK_Head => locator.THead,
            _ => locator.TRoot
        });
        return this;
    }

    public void Init(Transform? target)
    {
        trackTarget.Init(Transform, target);
        SetVisibility(true);
    }

    /// <summary>Shows or hides the effect. Hidden particles go on moving.</summary>
    public override void SetVisibility(bool isVisible)
    {
        foreach (var renderer in renderers)
            renderer.Enabled = isVisible;
        foreach (var effect in particles)
            effect.ShowAll(isVisible);
    }

    protected override void OnCreate()
    {
        renderers = [.. Node.AllBelow<MeshRenderer>(inactive: true)];
        particles = [.. Node.AllBelow<ParticleEffect>(inactive: true)];
        AddFunction(trackTarget);
        AddFunction(duration);
    }

    protected override void OnInit(IVFXContext context)
    {
        trackTarget.OnTick(context);
        foreach (var effect in particles)
            effect.Play();
        if (Sound is { } sound)
            SoundUtility.PlaySE(sound);
    }

    protected override void OnStop()
    {
        foreach (var effect in particles)
            effect.Stop(hide: false);
    }
}
