using Nerith.Auralis;
using Nerith.OvraSound;
using static Nerith.General.SoundDefine;
using static Nerith.General.SoundDefine.eSoundIDs;

namespace Nerith.Game.Tests;

/// <summary>What the players do, judged by what leaves the mixer.</summary>
public sealed class SoundPlayerTests
{
    static SoundManager Sounds => SoundManager.Instance;

    static async Task<float[]> Prepare(TestPlayer player, eSoundIDs music, bool isBuiltIn = false)
    {
        Sounds.IsFeatureLoad = isBuiltIn;
        var loading = Routine.Start(Sounds.LoadBank(music.CueSheet()));
        await player.WaitFor(() => loading.IsDone, "the bank");
        return Listening.Decode(Listening.Bank(music.CueSheet()).Single());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task Music_that_is_asked_for_again_goes_on_and_loops_exactly(bool isBuiltIn)
    {
        await using var player = await Session.LoggedIn();
        var original = await Prepare(player, bgm_0006_ev_02, isBuiltIn);
        var clip = Listening.Bank("bgm_0006").Single();
        var heard = Listening.Record();
        var music = SoundUtility.PlayBGM(bgm_0006_ev_02);
        await player.Wait(1);
        Assert.Same(music, SoundUtility.PlayBGM(bgm_0006_ev_02, fade: 1));
        player.Patience = clip.Length + 1;
        await player.Wait(clip.Length);

        float[] expected = [.. original[..(clip.LoopEnd * 2)], .. original.AsSpan(clip.LoopStart * 2, Mixer.Rate)];
        Assert.Equal(expected.Length, heard.ToArray().AsSpan().CommonPrefixLength(expected));
    }

    [Fact]
    public async Task A_fade_leads_from_silence_to_the_wanted_volume_and_back()
    {
        await using var player = await Session.LoggedIn();
        var original = await Prepare(player, bgm_0013_ev_10);
        var heard = Listening.Record();
        var sound = Sounds.SePlayer.Play(MasterData.GetMSound(bgm_0013_ev_10), volume: 0.8f, fade_sec: 2)!;
        var ends = 0;
        sound.OnStop += () => ends++;
        Assert.Equal(SoundStatus.Fadein, sound.Status);
        await player.Wait(3);
        sound.Stop(2);
        // The settings screen does this, and must not bring the sound back.
        Sounds.SePlayer.SetVolume(1);
        Assert.True(sound.IsStopping() && sound.IsPlaying());
        await player.Wait(2.5);

        foreach (var (seconds, gain) in ((double, double)[])[(0.1, 0.04), (1, 0.4), (2.5, 0.8), (4, 0.4), (5.2, 0)])
            Assert.Equal(gain, heard.GainAt(original, seconds), 0.04);
        Assert.Equal((1, 0), (ends, Sounds.SePlayer.Sounds.Count));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_volume_setting_is_heard_at_once_and_a_pause_loses_nothing(bool isBuiltIn)
    {
        await using var player = await Session.LoggedIn();
        var original = await Prepare(player, bgm_0006_ev_02, isBuiltIn);
        var heard = Listening.Record();
        var music = Sounds.AudioPlayer.Play(MasterData.GetMSound(bgm_0006_ev_02), volume: 0.5f)!;
        await player.Wait(1);
        (SoundSettings.Instance.BGMVolume, SoundSettings.Instance.SEVolume) = (0.8f, 0);
        await player.Wait(0.5);
        Assert.Equal(0.5, heard.GainAt(original, 0.9), 0.001);
        Assert.Equal(0.4, heard.GainAt(original, 1.12), 0.001);

        Sounds.Pause(true);
        await player.Wait(0.5);
        Assert.True(music.IsPlaying() && heard[^4800..].TrueForAll(sample => sample == 0));
        Sounds.Pause(false);
        await player.Wait(0.2);
        Assert.Contains(heard[^4800..], sample => sample != 0);
    }

    [Fact]
    public async Task Another_piece_takes_over_and_the_old_bank_is_given_up()
    {
        await using var player = await Session.LoggedIn();
        var first = SoundUtility.PlayBGM(bgm_0020_fm_school01)!;
        await player.WaitFor(first.IsPlaying, "the first piece");
        Assert.Equal(["bgm_0020", "Master.strings", "Master"], Sounds.Banks);

        var skipped = SoundUtility.PlayBGM(bgm_0017_ev_21)!;
        // This cue has no file of its own.
        var last = SoundUtility.PlayBGM(bgm_0002_bt_normal03)!;
        await player.WaitFor(() => last.IsPlaying() && Sounds.AudioPlayer.Sounds.Count == 1, "the last piece alone");
        Assert.Equal((SoundStatus.Stop, SoundStatus.Stop), (first.Status, skipped.Status));
        Assert.Equal((true, true), (Sounds.IsNeedLoadBank("bgm_0020"), Sounds.IsLoadedBank("bgm_0002")));

        // A scene ends its music, and the next one wants the same.
        Sounds.AudioPlayer.Stop(0.3f);
        var again = SoundUtility.PlayBGM(bgm_0002_bt_normal03)!;
        await player.Wait(1);
        Assert.Equal([again], Sounds.AudioPlayer.Sounds);
        Assert.True(again.IsPlaying() && Sounds.IsLoadedBank("bgm_0002"));
    }

    [Fact]
    public async Task Standby_holds_sounds_and_a_change_of_the_back_end_ends_them()
    {
        await using var player = await Session.LoggedIn();
        await Prepare(player, bgm_0006_ev_02);
        Sounds.AudioPlayer.SetStandbyMode(true);
        var music = SoundUtility.PlayBGM(bgm_0006_ev_02)!;
        await player.Wait(0.5);
        Assert.True(music.IsGettingReady());
        Sounds.AudioPlayer.SetStandbyMode(false);
        await player.Frames(2);
        Sounds.IsFeatureLoad = false;
        Assert.Equal(SoundStatus.Play, music.Status);

        Sounds.IsFeatureLoad = true;
        Assert.Equal((SoundStatus.Fadeout, false), (music.Status, Sounds.AudioPlayer.IsPlaying()));
        Assert.True(SoundUtility.PlaySE(se_0266_sys_tap)!.IsPlaying());
        await player.Wait(1.5);
        Assert.Equal((SoundStatus.Stop, 0), (music.Status, Sounds.SePlayer.Sounds.Count));
    }

    [Fact]
    public async Task Built_in_music_that_has_ended_does_not_keep_its_file_in_memory()
    {
        await using var player = await Session.LoggedIn();
        await Prepare(player, bgm_0006_ev_02, isBuiltIn: true);
        var music = SoundUtility.PlayBGM(bgm_0006_ev_02)!;
        var holder = Assert.IsType<InAppSoundBGMPlayer>(music.SoundPlayer);
        await player.Wait(0.5);
        Assert.Same(music, holder.Sound);
        music.Stop();
        await player.Wait(0.5);
        Assert.Null(holder.Sound);
    }

    [Fact]
    public async Task What_is_missing_is_quiet_and_harmless()
    {
        await using var player = await Session.LoggedIn();
        var heard = Listening.Record();
        var noBank = SoundUtility.PlayVoice(new() { CueSheet = "Nobody", VoiceName = "laugh" })!;
        var noCue = SoundUtility.PlayVoice(new() { CueSheet = "Voice_01", VoiceName = "nothing" })!;
        Assert.Null(SoundUtility.PlayVoice(null) ?? SoundUtility.PlayVoice(MasterData.GetMSound(1)));
        await player.WaitFor(() => noCue.Status == SoundStatus.Stop, "the unknown cue to end");
        await player.Wait(6);
        Assert.True(noBank.IsGettingReady() && Sounds.IsNeedLoadBank("Nobody") && !Sounds.IsLoadedBank("Nobody"));

        Sounds.IsFeatureLoad = true;
        Assert.Null(SoundUtility.PlaySE(se_0001_btl_hit));
        Assert.DoesNotContain(heard, sample => sample != 0);
    }

    [Fact]
    public async Task A_scene_takes_the_banks_with_it_that_it_has_brought()
    {
        await using var player = await Session.LoggedIn();
        await Prepare(player, bgm_0006_ev_02);
        var scene = ManageTemporaryBank.Create();
        var loaded = 0;
        Routine.Start(Sounds.LoadBank("Voice_02", () => loaded++));
        Routine.Start(Sounds.LoadBank("Voice_02", () => loaded++));
        await player.WaitFor(() => loaded == 2, "both to hear of the bank");
        Assert.True(Sounds.IsLoadedBank("Voice_02"));
        scene.Node.DestroyNow();
        Routine.Start(Sounds.UnloadBank("Master"));
        Assert.Equal(["bgm_0006", "Master.strings", "Master"], Sounds.Banks.Where(Sounds.IsLoadedBank));

        SoundManager.Release();
        Assert.DoesNotContain(Sounds.Banks, Sounds.IsLoadedBank);
    }
}
