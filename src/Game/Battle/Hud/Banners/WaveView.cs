namespace Nerith.Battle.UI;

/// <summary>
/// The banner of a wave, a victory or a defeat. It can have a first phase, in which one of its panels shows a text for some
/// seconds or until a tap.
/// </summary>
public sealed class WaveView : Banner, IUpdate
{
    public const string BattleMission = "PNL_BattleMission", MissionAccomplished = "PNL_MissionAccomplished",
        MissionNotAccomplished = "PNL_MissionNotAccomplished", PvPResultWin = "UIEF_PVPResultWin", BattleEnd = "UIEF_BattleEnd";

    /// <summary>The longest duration of the first phase, in seconds.</summary>
    public const float TweenFirsDispTime = 1.8f;

    [Authored] readonly Text? number = null;

    /// <summary>Whether the banner is shown after its first phase. Otherwise the panel of that phase stays.</summary>
    [Authored] readonly bool followsPanel = false;

    Scenode? panel;
    float eTime;
    bool isSkipped;
    Action? onClose;

    [Authored] public Button FullScreen { get; } = null!;

    /// <summary>Whether the banner is in its first phase.</summary>
    public bool IsUseUpdate { get; private set; }

    /// <param name="wave">The index of the wave, from 0.</param>
    public void Show(int wave)
    {
        Prepare(wave, takesTaps: !followsPanel);
        Open();
    }

    /// <summary>Shows the banner. If there is a text, a first phase shows it on the panel of this name.</summary>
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

    /// <summary>Plays the animation that makes room for the next panel.</summary>
    public void Next() => Play("Next");

    public override void Hide()
    {
        IsUseUpdate = FullScreen.Node.ActiveSelf = false;
        panel?.ActiveSelf = false;
        base.Hide();
    }

    /// <summary>Makes the next tap dispose a subscription, run an action and hide the banner.</summary>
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
        if (!IsUseUpdate)
            return;
        eTime += Time.Delta;
        if (eTime <= TweenFirsDispTime && !isSkipped)
            return;
        IsUseUpdate = false;
        if (!followsPanel)
            return;
        panel!.ActiveSelf = FullScreen.Node.ActiveSelf = false;
        Open();
    }

    protected override void OnCreate() => FullScreen.Clicked.Subscribe(_ =>
    {
        isSkipped = true;
        onClose?.Invoke();
    }).AddTo(this);

    void Prepare(int wave, bool takesTaps)
    {
        number?.Value = $"{wave + 1}";
        panel?.ActiveSelf = false;
        isSkipped = IsUseUpdate = false;
        FullScreen.Node.ActiveSelf = takesTaps;
    }
}
