namespace Nerith.UiTools;

/// <summary>Plays numbered groups of tweeners, one group at a time, starting with group 0.</summary>
public sealed class UiTweenControl : Component, IUpdate
{
    const int None = -1;

    [Authored] readonly List<UiTweener> tws = [];

    /// <summary>The group that is playing, the one that was requested, and the one whose end is awaited.</summary>
    int curGN = None, plyGN = None, chkGN = None;
    Action<UiTweenControl>? act;

    public void PlayGroup(int group) => plyGN = group;

    public void PlayNext() => plyGN = curGN + 1;

    public void Stop(int group)
    {
        curGN = None;
        plyGN = None;
        foreach (var tweener in Of(group))
            tweener.Enabled = false;
    }

    /// <summary>Sets an action that is called once when the last requested group has ended.</summary>
    public void SetEndCB(Action<UiTweenControl> ended)
    {
        act = ended;
        chkGN = plyGN;
    }

    public void SetDuration(int group, float seconds)
    {
        foreach (var tweener in Of(group))
            tweener.Duration = seconds;
    }

    /// <summary>Whether a group is requested or still playing. Loops do not count.</summary>
    public bool IsExec(int group) => (group == None || group == plyGN || group == curGN)
        && (plyGN != curGN || tws.Exists(static tweener => tweener is { IsAlive: true, Style: LoopStyle.Once, Enabled: true }));

    public void Dest()
    {
        act?.Invoke(this);
        Node.Destroy();
    }

    public void Init()
    {
        foreach (var tweener in Of(0))
            tweener.ResetRT();
        tws.ForEach(static tweener => tweener.Enabled = false);
    }

    public void Update()
    {
        if (curGN != plyGN)
            Switch();
        if (act is not { } ended || IsExec(chkGN))
            return;
        act = null;
        ended(this);
    }

    protected override void OnCreate() => Init();

    protected override void OnStart()
    {
        if (plyGN == None)
            PlayGroup(0);
    }

    IEnumerable<UiTweener> Of(int group) => tws.Where(tweener => tweener.IsAlive && tweener.Group == group);

    void Switch()
    {
        curGN = plyGN;
        tws.ForEach(static tweener => tweener.Enabled = false);
        foreach (var tweener in Of(curGN))
        {
            tweener.ResetRT();
            tweener.Play(PlayDirection.Forward);
        }
    }
}
