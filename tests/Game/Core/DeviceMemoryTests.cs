using System.Text.Json;
using Nerith.Battle;
using Nerith.Quests;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests;

/// <summary>What the device keeps from one start to the next.</summary>
public sealed class DeviceMemoryTests
{
    sealed record Interrupted(int Wave)
    {
        public int Turn;
    }

    sealed record Other(int Wave);

    static ResumeSettings Resume => ResumeSettings.Instance;

    [Fact]
    public async Task The_resume_record_outlives_a_restart_and_the_next_login()
    {
        await using var player = await Session.LoggedIn();
        (Resume.DeckId.Value, Resume.BattleData.Value, Resume.IsLimitedPvP.Value) = (3, "{波}", true);
        (Resume.questType.Value, Resume.WorldMapChapterID.Value) = (ResumeSettings.QuestType.Tower, 2);
        Resume.SaveToPlayerPrefs();

        player.Restart();
        await player.WaitFor(Environment.GetURL());
        Assert.Equal((3, "{波}", true), (Resume.DeckId.Value, Resume.BattleData.Value, Resume.IsLimitedPvP.Value));
        Assert.Equal((ResumeSettings.QuestType.Tower, 0), (Resume.questType.Value, Resume.WorldMapChapterID.Value));
    }

    [Theory]
    [InlineData(true, true, 3)]
    [InlineData(true, false, 1)]
    [InlineData(false, true, 1)]
    public async Task The_resume_record_goes_only_when_a_review_begins_or_ends(bool wasReview, bool isReview, int deck)
    {
        await using var player = await Session.Offline();
        Environment.Examination = wasReview;
        Resume.DeckId.Value = 3;
        Resume.SaveToPlayerPrefs();

        player.Restart();
        Assert.False(Environment.Examination);
        Environment.Examination = isReview;
        Assert.Equal(deck, Resume.DeckId.Value);
    }

    [Fact]
    public async Task A_record_file_is_read_whole_or_not_at_all()
    {
        await using var player = await Session.Offline();
        FileIO.Save("battle.bin", new Interrupted(2) { Turn = 7 });
        Assert.Equal(new Interrupted(2) { Turn = 7 }, FileIO.Load<Interrupted>("battle.bin"));
        Assert.Null(FileIO.Load<Other>("battle.bin"));

        var file = DataFolder.At("battle.bin");
        File.WriteAllBytes(file, File.ReadAllBytes(file)[..^1]);
        Assert.Null(FileIO.Load<Interrupted>("battle.bin"));
    }

    [Theory]
    [InlineData(LocalUser.PrologueType.Once, 86400, false)]
    [InlineData(LocalUser.PrologueType.EveryDay, 59, false)]
    [InlineData(LocalUser.PrologueType.EveryDay, 60, true)]
    [InlineData(LocalUser.PrologueType.EveryTime, 0, true)]
    public async Task A_prologue_comes_again_as_its_kind_says(LocalUser.PrologueType kind, int secondsLater, bool isDue)
    {
        // A minute before midnight on the game's calendar, and later than 32 bits can count.
        var seenAt = new DateTimeOffset(2040, 5, 1, 23, 59, 0, TimeSpan.FromHours(9)).ToUnixTimeSeconds();
        MEvent[] events = [new() { Id = 77, LoopType = (int)kind, PrologueScenarioId = 5 }];
        await using var player = await Session.Offline();
        Session.StopClockAt(seenAt);
        LocalUser.Instance.Enqueue(events);
        LocalUser.Instance.Dequeue();

        player.Restart();
        Session.StopClockAt(seenAt + secondsLater);
        LocalUser.Instance.Enqueue(events);
        Assert.Equal(isDue ? 1 : 0, LocalUser.Instance.QueueCount);
        TimeEx.Restart();
    }

    [Fact]
    public async Task A_prologue_that_was_broken_off_is_offered_once_more_and_not_twice()
    {
        MEvent[] events = [new() { Id = 77, LoopType = (int)LocalUser.PrologueType.EveryTime, PrologueScenarioId = 5 }];
        await using var player = await Session.Offline();
        LocalUser.Instance.Enqueue(events);
        LocalUser.Instance.Dequeue();
        new ADV.StoryBookmark(5, "script").Reach();

        player.Restart();
        LocalUser.Instance.Enqueue(events);
        Assert.Equal(1, LocalUser.Instance.QueueCount);
        LocalUser.Instance.Dequeue();
        ADV.StoryBookmark.Remove(5);
        LocalUser.Instance.Enqueue(events);
        Assert.Equal(0, LocalUser.Instance.QueueCount);
    }

    static readonly Dictionary<string, Func<TestPlayer, Task>> farewells = new()
    {
        ["the server does not know it"] = static async player =>
        {
            Registrant.Doubt();
            Registrant.AskIfDoubted().Subscribe();
            await player.Confirm("新しいアカウントで、はじめから遊びますか");
        },
        ["the player deletes it"] = static player =>
        {
            Nerith.Title.TitlePresenter.DeletePlayerSettings();
            return Task.CompletedTask;
        },
        ["another one is moved here"] = static player =>
        {
            Prefs.ReplaceAccount("the next", Guid.NewGuid().ToString(), "its password");
            return Task.CompletedTask;
        }
    };

    static GamePlayerPrefs Prefs => GamePlayerPrefs.Instance;

    [Theory]
    [InlineData("the server does not know it", "BGMVolume BundleBuildOvraEditorVersion")]
    [InlineData("the player deletes it", "BundleBuildOvraEditorVersion")]
    [InlineData("another one is moved here", "BundleBuildOvraEditorVersion USER_CODE")]
    public async Task Nothing_of_an_account_meets_the_next_player(string farewell, string left)
    {
        await using var player = await Session.Offline();
        Prefs.SetString("BundleBuildOvraEditorVersion", "1.0");
        Prefs.SetInt(GamePlayerPrefs.ePlayerPrefsType.BGMVolume, 3);
        Prefs.SetString(GamePlayerPrefs.ePlayerPrefsType.UserCode, "the former");
        UnseenVictory.Keep(QuestKind.MainStory, questId: 101, new Api.Story.ResponseSkip());
        var story = new ADV.StoryBookmark(10001, "script");
        story.Reach();
        Prefs.SetInt("SuggestedNonForced_WeaponCreate", 1);
        Resume.DeckId.Value = 3;
        StoredMoves.Save(new BattleJournal { Seed = 1 });
        File.WriteAllText(DataFolder.At(Interrupt.Filename), "");

        await farewells[farewell](player);
        player.Restart();
        var preferences = JsonSerializer.Deserialize<Dictionary<string, object>>(File.ReadAllText(DataFolder.At("preferences.json")))!;
        Assert.Equal(left.Split(' '), preferences.Keys);
        Assert.DoesNotContain(Directory.GetFiles(DataFolder.Path), static file => Path.GetFileName(file).StartsWith("Battle", StringComparison.Ordinal));
        Assert.Equal(1, Resume.DeckId.Value);
    }
}
