namespace Nerith.Battle.UI;

/// <summary>
/// The banner of a wave, a victory or a defeat. It can be given a first phase, in which one of its panels shows a text for a
/// moment, or until the player taps.
/// </summary>
public sealed class WaveView : Banner, IUpdate
{
    public const string BattleMission = "PNL_BattleMission", MissionAccomplished = "PNL_MissionAccomplished",
        MissionNotAccomplished = "PNL_MissionNotAccomplished", PvPResultWin = "UIEF_PVPResultWin", BattleEnd = "UIEF_BattleEnd";

    /// <summary>The longest that a first phase lasts, in seconds: enough to read a line.</summary>
    public const float TweenFirsDispTime = 1.8f;

    [Authored] readonly Text? number = null;

    /// <summary>Whether the banner itself follows its first phase. Otherwise the panel is its last word, and stays.</summary>
    [Authored] readonly bool followsPanel = false;

    Scenode? panel;
    float eTime;
    Action? onClose;

    [Authored] public Button FullScreen { get; } = null!;

    public bool IsAnimEnd { get; private set; }

    /// <summary>Whether the first phase is running.</summary>
    public bool IsUseUpdate { get; private set; }

    /// <param name="wave">Counted from 0.</param>
    public void Show(int wave)
    {
        Prepare(wave, takesTaps: !followsPanel);
        Open();
    }

    /// <summary>Begins with the panel of this name, unless there is no text for it.</summary>
    public void Show(int wave, string? mission, string? prefabName)
    {
        if (string.IsNullOrEmpty(mission) || string.IsNullOrEmpty(prefabName))
        {
            Show(wave);
            return;
        }
        if (!Node.ActiveSelf)
            Play("Idle");
        Prepare(wave, takesTaps: true);
        panel = Node.Find(prefabName) ?? throw new ArgumentException($"{this} has no panel \"{prefabName}\".", nameof(prefabName));
        panel.FindBelow("missionTxt")!.Get<Text>()!.Value = mission;
        panel.ActiveSelf = true;
        panel.Get<Animator>()?.Play("Show");
        eTime = 0;
        IsUseUpdate = true;
    }

    /// <summary>Steps back for the panel that follows.</summary>
    public void Next() => Play("Next");

    public override void Hide()
    {
        IsUseUpdate = FullScreen.Node.ActiveSelf = false;
        panel?.ActiveSelf = false;
        base.Hide();
    }

    /// <summary>The next tap ends a subscription, runs an action and hides the banner.</summary>
    public void SetAction(Action? action, IDisposable? dispose = null)
    {
        FullScreen.Node.ActiveSelf = true;
        onClose = () =>
        {
            onClose = null;
            dispose?.Dispose();
            action?.Invoke();
            Hide();
        };
    }

    public void Update()
    {
        if (!IsUseUpdate || (eTime += Time.Delta) <= TweenFirsDispTime && !IsAnimEnd)
            return;
        IsUseUpdate = false;
        if (!followsPanel)
            return;
        panel!.ActiveSelf = FullScreen.Node.ActiveSelf = false;
        Open();
    }

    protected override void OnCreate() => FullScreen.Clicked.Subscribe(_ =>
    {
        IsAnimEnd = true;
        onClose?.Invoke();
    }).AddTo(this);

    void Prepare(int wave, bool takesTaps)
    {
        number?.Value = $"{wave + 1}";
        panel?.ActiveSelf = false;
        IsAnimEnd = IsUseUpdate = false;
        FullScreen.Node.ActiveSelf = takesTaps;
    }
}
