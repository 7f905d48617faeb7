using Nerith.UI;

namespace Nerith.General;

/// <summary>One of the screens of <see cref="Loading"/>; it is up while its object is on.</summary>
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

    /// <summary>Refuses the back key until the screen is hidden, whoever asks for it meanwhile.</summary>
    protected void StopBackKey() => handle ??= BackButtonManager.CreateStopBackKeyHandle();

    protected override void OnDestroy() => handle?.Dispose();
}

/// <summary>Stands in for all full screens until the first lessons are over.</summary>
public sealed class LoadingTutorial : LoadingScreen
{
    public void Show()
    {
        Node.ActiveSelf = true;
        StopBackKey();
    }
}

/// <summary>The slideshow of illustrations, over the movie screen.</summary>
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

/// <summary>A heroine before a landscape, and how far the loading has come.</summary>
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
            // A count that belongs to another total would show a progress that nobody has made.
            parameters.LoadNum = 0;
            parameters.Loaded = current;
            parameters.LoadNum = total;
        }
    }
}
