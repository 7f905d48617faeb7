using Nerith.UI;

namespace Nerith.General;

/// <summary>The base of the screens of <see cref="Loading"/>. A screen is visible while its object is active.</summary>
public abstract class LoadingScreen : Component
{
    IDisposable? handle;

    public virtual bool IsShown => Node.ActiveSelf;

    public virtual void Hide()
    {
        Node.ActiveSelf = false;
        handle?.Dispose();
        handle = null;
    }

    /// <summary>
    /// Disables the back key until the screen is hidden, also for registrations that are made meanwhile.
    /// </summary>
    protected void StopBackKey() => handle ??= BackButtonManager.CreateStopBackKeyHandle();

    protected override void OnDestroy() => handle?.Dispose();
}

/// <summary>The loading screen that replaces all large ones until the forced tutorials are done.</summary>
public sealed class LoadingTutorial : LoadingScreen
{
    public void Show()
    {
        Node.ActiveSelf = true;
        StopBackKey();
    }
}

/// <summary>Shows illustrations above the screen with the heroine.</summary>
public sealed class LoadingLuxury : LoadingScreen
{
    [Authored] readonly LoadingIllust illust = null!;

    public void Show()
    {
        Node.ActiveSelf = true;
        illust.Play();
    }

    public override void Hide()
    {
        illust.Stop();
        base.Hide();
    }
}

/// <summary>Shows a heroine in front of a landscape, and the progress of loading.</summary>
public sealed class LoadingMovie : LoadingScreen
{
    [Authored] readonly LoadingIllust chara = null!;
    [Authored] readonly Scenode bg = null!;
    [Authored] readonly NowLoading nowLoading = null!;

    NowLoading.Parameters? parameters;

    public override bool IsShown => bg.ActiveSelf || chara.Node.ActiveSelf;

    public NowLoading.Parameters Show(bool isChara, bool isBg)
    {
        Node.ActiveSelf = true;
        bg.ActiveSelf = isBg;
        chara.Node.ActiveSelf = isChara;
        if (isChara)
            chara.Play();
        StopBackKey();
        return parameters = nowLoading.Show(LoadingMini.WordType.Loading);
    }

    public override void Hide()
    {
        chara.Stop();
        bg.ActiveSelf = chara.Node.ActiveSelf = false;
        nowLoading.Hide();
        base.Hide();
    }

    public void SetLoadProgress(int current, int total)
    {
        if (parameters is not null)
        {
            // Reset first: the new count with the old total would show a wrong progress.
            parameters.LoadNum = 0;
            parameters.Loaded = current;
            parameters.LoadNum = total;
        }
    }
}
