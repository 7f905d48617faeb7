using static Nerith.General.LevelManager;
using Arguments = System.Collections.Generic.Dictionary<string, object?>;

namespace Nerith.UI;

/// <summary>
/// The way into a section, behind the loading screen. Each feature has its own, which stands on the section's button in the template of the
/// header; the header knows nothing else of the features.
/// </summary>
public abstract class SectionEntrance : Component
{
    /// <summary>Whether the section's first screen is up, so that its button would change nothing.</summary>
    public abstract bool IsAtTop { get; }

    protected GrandMenu Menu => Node.Above<GrandMenu>()!;

    /// <summary>Whether these scene arguments lead on from the first screen.</summary>
    public virtual bool LeadsFurther(Arguments? wish) => wish.GetIsExistFromCampaignTransit(false);

    /// <summary>Tells the player why, if the section cannot be had yet.</summary>
    public virtual bool IsRefused() => false;

    /// <summary>The section was chosen by its button.</summary>
    public virtual void Chosen() { }

    /// <summary>Shows on the button what waits in the section. It is called each second, and when the player's record changes.</summary>
    public virtual void ShowNews(SectionButton button) { }

    /// <summary>
    /// Opens the first screen anew where its scene is the current one, else that scene. False when nothing could begin; what has begun ends
    /// with <see cref="GrandMenu.ClearChangeToFunctionArgumentData"/>.
    /// </summary>
    public abstract bool Enter(Arguments? wish);

    protected static bool IsIn(SceneType scene) => LevelManager.Instance.CurrentSceneType == scene;

    protected static void HideTips() => Loading.Instance.Hide(LoadingType.Tips);

    /// <summary>False while another change of scene runs.</summary>
    protected bool ChangeScene(SceneType scene, Arguments? arguments, Action? arrived = null)
    {
        if (!LevelManager.Instance.ChangeTo(scene, arrived, arguments))
            return false;
        // This is told however the change ends.
        LevelManager.Instance.OnComplete.AsObservable().Take(1)
            .Subscribe(_ => Menu.ClearChangeToFunctionArgumentData()).AddTo(this);
        MainCanvas.Instance.DeleteAllView();
        return true;
    }

    /// <summary>Opens the first screen in place of all that are open. False when it has no template.</summary>
    protected bool Replace(Func<UIView?> open, bool hidesTips = true)
    {
        MainCanvas.Instance.DeleteAllView();
        if (open() is not { } top)
            return false;
        top.AddOpenComplateCallback = Menu.ClearChangeToFunctionArgumentData;
        if (hidesTips)
            HideTips();
        return true;
    }
}

/// <typeparam name="TTop">The section's first screen.</typeparam>
public abstract class SectionEntrance<TTop> : SectionEntrance where TTop : UIView
{
    public override bool IsAtTop => IsTopInFront && MainCanvas.Instance.ContentViewCount == 1;

    protected static bool IsTopInFront => MainCanvas.Instance.GetTopContentView() is TTop;
}
