using static Nerith.General.SoundDefine;
using static Nerith.General.TutorialVoiceDefine;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests;

public sealed class SoundRowTests
{
    [Fact]
    public async Task Every_row_names_a_cue_that_exists()
    {
        await using var player = await Session.LoggedIn();
        var names = CueNames.Read(File.ReadAllBytes(Listening.BankFile("Master.strings")));
        var rows = Enum.GetValues<SoundKinds>().SelectMany(kind => SoundUtility.GetKindSounds(kind) ?? [])
            .Concat(MasterData.GetMHeartScopeVoiceAll())
            .Concat(Enum.GetValues<TutorialVoiceTag>().Select(tag => MasterData.GetMTutorialVoiceFromTag(tag)!));
        var sheets = rows.Where(row => row.VoiceName.Length > 0).GroupBy(row => names.FileOf(row.CueSheet)).ToList();
        Assert.Contains(sheets, sheet => sheet.Key == "Voice_08");
        Assert.All(sheets, sheet =>
            Assert.Empty(sheet.Select(row => names.CueOf(row.VoiceName)).Except(Listening.Bank(sheet.Key).Select(clip => clip.Name))));
    }

    [Fact]
    public async Task Every_heroine_has_a_line_for_every_occasion_that_the_game_asks_for()
    {
        await using var player = await Session.LoggedIn();
        (SoundKinds Kind, eSoundTags First, eSoundTags Last)[] asked =
        [
            (SoundKinds.Battle, eSoundTags.BATTLE_START, eSoundTags.BATTLE_UNIQUE07),
            (SoundKinds.Dating, eSoundTags.DATE_SELECTING_SPOT, eSoundTags.DATE_MEMORABILIA_RARE),
            (SoundKinds.Lesson, eSoundTags.LESSON_PRESENT, eSoundTags.LESSON_COMPLETE),
            (SoundKinds.Home, eSoundTags.GROW_LEVELUP, eSoundTags.GROW_LIMITBREAK),
            (SoundKinds.Home, eSoundTags.HOME_TOUCH_1, eSoundTags.COMMUNICATE_NEGLECT),
            (SoundKinds.Home, eSoundTags.HOME_NEGLECT_1, eSoundTags.HOME_NEGLECT_3),
            (SoundKinds.Dressroom, eSoundTags.CHANGE_OF_CLOTHES, eSoundTags.CHANGE_OF_CLOTHES),
            (SoundKinds.Reward, eSoundTags.HEARTSCOPE_REWARD, eSoundTags.HEARTSCOPE_REWARD)
        ];
        Assert.Empty(from heroine in MasterData.GetMHeroineAll()
                     from range in asked
                     from tag in Enum.GetValues<eSoundTags>()
                     where tag >= range.First && tag <= range.Last && SoundUtility.RandomSoundData(range.Kind, tag, heroine.Id) is null
                     select (heroine.Id, tag));
        Assert.All(MasterData.GetMCharacterAll(),
            character => Assert.Contains(MasterData.GetMRewardVoiceAll(), row => row.Param == character.Id));
    }

    [Theory]
    [InlineData(1, "", "", 0)]
    [InlineData(1001, "bgm_0001_bt_ex01", "bgm_0001", 0)]
    [InlineData(10496, "se_0495_ev_curtain_open", "EventSE", 495)]
    [InlineData(20311, "se_0310_lesson_end", "TitleSE", 10310)]
    [InlineData(10454, null, null, null)]
    public void A_cue_is_found_by_its_id(int id, string? cue, string? sheet, int? index)
    {
        var row = MasterData.GetMSound(id);
        Assert.Equal((cue, sheet, index), (row?.VoiceName, row?.CueSheet, row?.CueSheetId));
    }

    [Fact]
    public void The_effects_lie_in_their_four_banks() => Assert.Equal(
        [("BattleSE", 178), ("TitleSE", 76), ("GachaSE", 68), ("EventSE", 208)],
        MasterData.GetMSoundAllDatas().Where(row => row.Id > 10000).CountBy(row => row.CueSheet).Select(sheet => (sheet.Key, sheet.Value)));

    [Theory]
    [InlineData(1, "v_503771")]
    [InlineData(10, "")]
    [InlineData(57, null)]
    [InlineData(145, "v_503788")]
    public void A_line_of_the_guide_is_found_by_its_tag(int tag, string? voice) =>
        Assert.Equal(voice, MasterData.GetMTutorialVoiceFromTag((TutorialVoiceTag)tag)?.VoiceName);

    [Theory]
    [InlineData(1, 101, 2)]
    [InlineData(1, 102, 1)]       // her simple line stands in
    [InlineData(2, 202, null)]    // she has no simple line
    [InlineData(3, 301, null)]    // nobody speaks for her
    public void A_heroine_speaks_only_her_own_lines(int heroine, int param, int? expected)
    {
        const int tag = (int)eSoundTags.CHANGE_OF_CLOTHES;
        MSoundData[] rows =
        [
            new() { Id = 1, HeroineId = 1, Tag = tag }, new() { Id = 2, HeroineId = 1, Tag = tag, Param = 101 },
            new() { Id = 3, HeroineId = 2, Tag = tag, Param = 201 }, new() { Id = 4, HeroineId = 3, Tag = tag + 1 }
        ];
        Assert.Equal(expected, SoundUtility.RandomSoundData(rows, eSoundTags.CHANGE_OF_CLOTHES, heroine, param)?.Id);
    }
}
