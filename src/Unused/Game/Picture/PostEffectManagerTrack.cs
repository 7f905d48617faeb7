/*
 * Swaps the set of the targeted PostEffectManager in Enter and puts the former one back in Exit.
 * The field before carries the state between the two.
 */
namespace Qel.Graphics.PostEffect;

/// <summary>Has a manager show another set for as long as a clip lasts.</summary>
public sealed class PostEffectManagerTrack : Track<PostEffectManagerClip>
{
    public override Type TargetType => typeof(PostEffectManager);
}

public sealed class PostEffectManagerClip : TrackClip
{
    (PostEffectManager Manager, PostEffectSet? Set)? before;

    [Authored] public Exposed<PostEffectSet> ShowPostEffectSet { get; set; } = new("");

    protected internal override void Enter()
    {
        if (Target<PostEffectManager>() is not { } manager)
            Log.Error("PostEffectManagerTrackにPostEffectManagerが挿入されていません。");
        else if (ShowPostEffectSet.In(Director) is not { } set)
            Log.Error("PostEffectManagerTrackのクリップにPostEffectSetが設定されていません。");
        else if (manager.ShowPostEffectSet != set)
        {
            // Stays null if the set was already showing or a check failed, so Exit then leaves the
            // manager alone.
            before = (manager, manager.ShowPostEffectSet);
            manager.ShowPostEffectSet = set;
        }
    }

    protected internal override void Exit()
    {
        // Matches only if Enter made a swap; the remembered set may itself be null.
        if (before is var (manager, set))
            manager.ShowPostEffectSet = set;
        before = null;
    }
}
