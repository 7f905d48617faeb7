using Nerith.Auralis;
using Nerith.Notification;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.General;

/// <summary>
/// The player's settings. Volumes change at once, and Cancel restores them. All other settings change with OK.
/// </summary>
public sealed class GameSettingView : UIView
{
    const int DEFAULT_VOLUME = SoundSettings.Steps;

    [Authored] readonly Button initializeButton = null!, OKButton = null!, CancelButton = null!;
    [Authored] readonly Slider BGMSlider = null!, SESlider = null!, VoiceSlider = null!;
    [Authored] readonly QualitySettingToggle[] performanceToggles = [];
    [Authored] readonly Text qualityNote = null!;

    /// <summary>The toggles for off and on of the stamina notice. The title's settings have none.</summary>
    [Authored] readonly Toggle[] staminaToggles = [];

    /// <summary>Whether the view is part of a dialog, which then opens and closes it.</summary>
    [Authored] readonly bool isEmbedded = false;

    readonly ActionObservable<GameSettingView> onOK = new(), onClose = new();
    bool isDecided;

    public Observable<GameSettingView> OnOK => onOK.TakeUntilDestroy(this);

    public Observable<GameSettingView> OnClose => onClose.TakeUntilDestroy(this);

    static SoundSettings Volumes => SoundSettings.Instance;

    public override void OnAwake()
    {
        Bind(BGMSlider, Volumes.BGMVolume, static volume => Volumes.BGMVolume = volume);
        Bind(SESlider, Volumes.SEVolume, static volume => Volumes.SEVolume = volume);
        Bind(VoiceSlider, Volumes.VoiceVolume, static volume => Volumes.VoiceVolume = volume);
        var level = GameQualitySettings.Instance.GetQualityLevel();
        foreach (var toggle in performanceToggles.Where(toggle => toggle.QualityLevel == level))
            toggle.IsOn = true;
        if (RenderQuality.Affordable < 1)
            qualityNote.Value = $"動きを優先し、3D画面の解像度を{RenderQuality.Affordable * 100:0}%に下げています";
        if (staminaToggles is [var off, var on])
            (GamePlayerPrefs.Instance.GetInt(ePlayerPrefsType.Notification) == 1 ? on : off).IsOn = true;

        initializeButton.Clicked.Subscribe(_ => BGMSlider.Value = SESlider.Value = VoiceSlider.Value = DEFAULT_VOLUME)
            .AddTo(this);
        OKButton.Clicked.Subscribe(_ => Confirm()).AddTo(this);
        CancelButton.Clicked.Subscribe(_ => Cancel()).AddTo(this);
    }

    public void Cancel()
    {
        if (isDecided)
            return;
        isDecided = true;
        Volumes.LoadVolume();
        onClose.Invoke(this);
    }

    protected override void OnCreate()
    {
        if (!isEmbedded)
            base.OnCreate();
    }

    /// <summary>
    /// Connects a slider with a volume setting, and shows its value beside it. Playing sounds follow the setting.
    /// </summary>
    void Bind(Slider slider, float volume, Action<float> set)
    {
        slider.Value = volume * SoundSettings.Steps;
        var figure = slider.Node.Parent!.FindBelow("figure")!.Get<Text>()!;
        slider.Changed.Prepend(slider.Value).Subscribe(step => figure.Value = $"{step:0}").AddTo(this);
        slider.Changed.Subscribe(step => set(step / SoundSettings.Steps)).AddTo(this);
    }

    void Confirm()
    {
        if (isDecided)
            return;
        isDecided = true;
        if (performanceToggles.FirstOrDefault(static toggle => toggle.IsOn) is { } selectedPerformance)
            GameQualitySettings.Instance.SetQuality(selectedPerformance.QualityLevel);
        if (staminaToggles is [_, { IsOn: var selectedNotification }])
        {
            GamePlayerPrefs.Instance.SetInt(ePlayerPrefsType.Notification, selectedNotification ? 1 : 0);
            LocalNotification.RemindOfFullStamina(selectedNotification
                ? LocalUser.Instance.StaminaRecoveryMaxTime.CurrentValue : 0);
        }
        Volumes.SaveVolume();
        onOK.Invoke(this);
    }
}
