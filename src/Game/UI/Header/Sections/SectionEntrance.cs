using static Nerith.General.LevelManager;

namespace Nerith.UI;

/// <summary>
/// Opens the first screen of a section. Each feature has its own class, which the header's template puts on the button
/// of the section. The header knows nothing else of the features.
/// </summary>
public abstract class SectionEntrance : Component
{
    public abstract Section Section { get; }

    /// <summary>Whether the section's first screen is in front already, so that its button has nothing to do.</summary>
    public abstract bool IsAtTop { get; }

    protected GrandMenu Menu => Node.Above<GrandMenu>()!;

    /// <summary>Whether the scene arguments open more than the first screen.</summary>
    public virtual bool LeadsFurther(Arguments? wish) => wish.GetIsExistFromCampaignTransit(false);

    /// <summary>Whether the section is still locked. If so, the player is told why.</summary>
    public virtual bool IsRefused() => false;

    /// <summary>Called when the player has tapped the section's button.</summary>
    public virtual void Chosen() { }

    /// <summary>Updates the marks on the button. Called every second, and when the player's record changes.</summary>
    public virtual void ShowNews(SectionButton button) { }

    /// <summary>
    /// Opens the section's first screen, or its scene if another one is loaded. False if that is impossible. Otherwise
    /// the end of the change is reported by <see cref="GrandMenu.ClearChangeToFunctionArgumentData"/>.
    /// </summary>
    public abstract bool Enter(Arguments? wish);

    protected static bool IsIn(SceneType scene) => LevelManager.Instance.CurrentSceneType == scene;

    protected static void HideTips() => Loading.Instance.Hide(LoadingType.Tips);

    /// <summary>Changes to a scene. False while another change is running.</summary>
    protected bool ChangeScene(SceneType scene, Arguments? arguments, Action? arrived = null)
    {
        if (!LevelManager.Instance.ChangeTo(scene, arrived, arguments))
            return false;
        // This event is raised however the change ends.
        LevelManager.Instance.OnComplete.AsObservable().Take(1)
            .Subscribe(_ => Menu.ClearChangeToFunctionArgumentData()).AddTo(this);
        MainCanvas.Instance.DeleteAllView();
        return true;
    }

    /// <summary>Closes all screens and opens the section's first one. False if it has no template.</summary>
    protected bool Replace(Func<UIView?> open, bool hidesTips = true)
    {
        MainCanvas.Instance.DeleteAllView();
        if (open() is not { } top)
            return false;
        top.AfterOpen += Menu.ClearChangeToFunctionArgumentData;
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
