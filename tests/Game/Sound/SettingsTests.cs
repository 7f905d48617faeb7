using Nerith.Auralis;
using Nerith.Game.Tests.Dialogs;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests;

public sealed class SettingsTests
{
    [Theory]
    [InlineData("OKButton", true)]
    [InlineData("CancelButton", false)]
    [InlineData("btnClose", false)]
    [InlineData(null, false)]    // the back key
    public async Task Volumes_change_at_once_but_only_OK_keeps_anything(string? button, bool isKept)
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        GamePlayerPrefs.Instance.SetInt(ePlayerPrefsType.SEVolume, 7);
        SoundSettings.Instance.LoadVolume();
        LocalUser.Instance.UpdateStamina(1, 60, 60, 600);
        var screen = MainCanvas.AddGameSetting()!;
        // A tap on a slider's middle is its fifth step.
        foreach (var control in (string[])["BGMSlider", "ultra", "staminaToggles/on"])
            await player.Tap(control);
        Assert.Equal((0.5f, 0.7f), (SoundSettings.Instance.BGMVolume, SoundSettings.Instance.SEVolume));
        if (isKept)
        {
            await player.Wait(0.5);
            await player.Picture("sound/settings");
        }
        await (button is null ? player.Back() : player.Tap(button));
        await player.WaitFor(() => screen.IsGone(), "the settings to close");

        Assert.Equal(isKept ? 0.5f : 1, SoundSettings.Instance.BGMVolume);
        Assert.Equal(isKept ? 5 : 10, GamePlayerPrefs.Instance.GetInt(ePlayerPrefsType.BGMVolume, 10));
        Assert.Equal(isKept ? QualityLevels.ULTRA : QualityLevels.MEDIUM, GameQualitySettings.Instance.GetQualityLevel());
        Assert.Equal(isKept, Reminders.StateOf(0) == ReminderState.Planned);
    }

    [Fact]
    public async Task The_settings_tell_when_a_slow_machine_gets_a_coarser_picture()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        RenderQuality.Affordable = 0.5f;
        try
        {
            MainCanvas.AddGameSetting();
            await player.Read("解像度を50%");
            await player.Picture("sound/settings on a slow machine");
        }
        finally
        {
            RenderQuality.Affordable = 1;
        }
    }

    [Fact]
    public async Task The_dialog_of_the_title_can_bring_all_volumes_back()
    {
        await using var player = await Session.Offline();
        GamePlayerPrefs.Instance.SetInt(ePlayerPrefsType.VoiceVolume, 2);
        var answer = player.WaitFor(SoundDialogSheet.Settings(Dialog.Instance));
        await player.Tap("initializeButton");
        await player.Tap("btnOk");
        Assert.Equal((DialogResponse.Yes, 10), (await answer, GamePlayerPrefs.Instance.GetInt(ePlayerPrefsType.VoiceVolume)));
    }

    [Fact]
    public async Task A_voice_begins_anew_with_every_tap_and_fades_with_its_dialog()
    {
        await using var player = await Session.LoggedIn();
        Loading.Instance.Hide();
        var voices = SoundManager.Instance.VoicePlayer;
        using var dialog = SoundDialogSheet.Voice(Dialog.Instance).Subscribe();
        await player.Tap("elementButton");
        await player.WaitFor(voices.IsPlaying, "the voice");
        var first = voices.Sounds.Single();
        await player.Tap("elementButton");
        await player.Frames(2);
        Assert.NotSame(first, voices.Sounds.Single());
        await player.Back();
        Assert.Equal(SoundStatus.Fadeout, voices.Sounds.Single().Status);
    }
}

public sealed class SoundDialogSheet() : DialogSheet("sound")
{
    protected override IEnumerable<Row> Table => [Show("settings", Settings), Show("voice", Voice, player => player.Tap("elementButton"))];

    public static Observable<DialogResponse> Settings(Dialog dialog) =>
        dialog.Ask<GameSettingDialogPresenter>(Dialog.PATH_DIALOG_GAME_SETTING, presenter => presenter.OnAwake());

    public static Observable<Unit> Voice(Dialog dialog) => dialog.AddVoicePlayDialog(403);
}
