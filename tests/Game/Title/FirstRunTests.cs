using System.Reflection;
using Nerith.Download;
using Nerith.Game.Tests.Battle;
using Nerith.Game.Tests.Quests;
using Nerith.Makers.MasterData;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.GamePlayerPrefs;
using static Nerith.General.TutorialDefine;
using static Nerith.Master.MasterData0.Types;
using static Nerith.Master.MasterData2.Types;

namespace Nerith.Game.Tests.Title;

public sealed class FirstRunTests
{
    static AssetBundleDownloadManager Downloads => AssetBundleDownloadManager.Instance;

    [Fact]
    public async Task A_device_whose_account_the_server_does_not_know_begins_anew_only_when_the_player_agrees()
    {
        await using var player = await Session.Connected();
        Road.Agree();
        Instance.SetString(ePlayerPrefsType.UserCode, "1234-5678-1234-5678");
        Instance.SetString(ePlayerPrefsType.PaxoraCode, "of the old account");
        var device = Networking.UID.GetUID();
        await player.StartGame();
        await player.Tap("btnTapStart");
        await player.Confirm("存在しないアカウントです");
        await player.WaitForTitle();
        await player.Tap("btnTapStart");
        await player.Read("1234-5678-1234-5678");
        await player.Tap("btnCancel");
        await player.Confirm("存在しないアカウントです");
        await player.WaitForTitle();
        Assert.Equal("of the old account", Instance.GetString(ePlayerPrefsType.PaxoraCode));

        await player.Tap("btnTapStart");
        await player.Read("1234-5678-1234-5678");
        await player.Screenshot("title/unknown-account");
        await player.Tap("btnOk");
        await player.Read("チュートリアルに使用する");
        Assert.False(Instance.HasKey(ePlayerPrefsType.UserCode) || Instance.HasKey(ePlayerPrefsType.PaxoraCode));
        Assert.Equal(device, Networking.UID.GetUID());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_player_whose_files_are_damaged_is_told_and_goes_on_with_the_same_account(bool areCopiesDamaged)
    {
        await using var player = await Session.ThroughTitle();
        var account = Instance.GetString(ePlayerPrefsType.UserCode);
        var followCode = LocalUser.Instance.FollowCode.CurrentValue;
        foreach (var name in new[] { "secrets", "secrets.copy", "preferences.json" })
            if (areCopiesDamaged || !name.EndsWith("copy", StringComparison.Ordinal))
                File.WriteAllText(DataFolder.At(name), "{");
        // What the program does at its start. Only another folder makes it read the files again in this process.
        player.Restart();
        var copy = DataFolder.Path + "-restarted";
        Directory.Move(DataFolder.Path, copy);
        Directory.CreateDirectory(DataFolder.Path);
        player.AtEnd(() => new(Task.Run(() => Directory.Delete(copy, recursive: true))));
        DataFolder.Use(copy);
        await player.WaitFor(Observable.Defer(static () =>
        {
            Registrant.Recall(Session.Server.Recognise);
            return Observable.ReturnUnit();
        }));
        await player.StartGame();
        await player.Tap("btnTapStart");
        await player.Read(areCopiesDamaged ? "作り直しました" : "アカウント情報のファイルが壊れていたため");
        await player.Screenshot(areCopiesDamaged ? "title/remade-identity" : "title/mended-files");
        await player.Confirm("設定ファイルが壊れていたため");
        await player.WaitForHome();
        Assert.Equal((account, followCode),
            (Instance.GetString(ePlayerPrefsType.UserCode), LocalUser.Instance.FollowCode.CurrentValue));
        if (areCopiesDamaged)
            Robot.Logged.TakeErrors();
    }

    /// <summary>Its pictures are in build/pictures/road. The line waits for the photographer.</summary>
    [Fact]
    public async Task A_stranger_plays_the_whole_prologue_with_its_tutorials_and_is_known_after_a_restart()
    {
        var line = new TestLine { HoldsAfter = 6_000_000 };
        await using var player = await Session.AtTitle(options: new(ContentFolder.Public, Throttle: line,
            HasResidents: true));
        await Look("01-title", 2);
        await player.Tap("btnTapStart");
        await player.WaitFor("btnRead");
        await Look("02-terms");
        await player.AcceptTerms();
        await player.Tap("ULTRA");
        await Look("03-quality");
        await player.Tap("btnOk");
        await player.Read("チュートリアルに使用する");
        await Look("04-first-download");
        await player.Tap("btnYes");
        await Download(() => line.IsHolding && Scenes.FindFirst<VideoPlayer>() is { IsPrepared: true });
        await Look("05-movie", 3.4);
        // On a busy machine the movie would end before the download does, and then there is nothing to skip.
        var movie = Scenes.FindFirst<VideoPlayer>()!;
        movie.Pause();
        line.HoldsAfter = long.MaxValue;
        await Download(static () => !Downloads.IsDownloading);
        movie.Play();
        await Look("06-movie-can-be-skipped", 1);
        var fetched = new System.Collections.Concurrent.ConcurrentBag<string>();
        line.Meddle = (context, _) => fetched.Add(context.Request.Path);
        await player.Tap("movieSkipButton");
        await player.Read("チュートリアル突破後");
        await Look("07-second-download");
        await player.Tap("btnNo");
        await Read(Nerith.Title.TitlePresenter.FIRST_SCENARIO_ID);
        await player.Type("ミナト😀", "inputField");
        await Look("08-name");
        await player.Tap("buttonOk");
        await Read(Nerith.Title.TitlePresenter.SECOND_SCENARIO_ID);
        await Read(10101);
        await player.WaitFor(static () => Fighting.Manager is not null && !Loading.IsShown, "the first battle");
        await Look("09-battle-begins-without-the-second-download");
        Assert.True(fetched.IsEmpty,
            $"content/Bundles.txt must label these inApp: {string.Join(' ', fetched.Distinct().Order())}");
        await player.FollowTutorials();
        await player.LeaveBattle();
        var pointed = await player.ObeyGuide(until: eTutorialIds.ASSETBUNDLE_DOWNLOADED_8);
        Assert.Superset(
            new HashSet<string> { "drawTen", "charaButton", "growButton", "formationToggle", "autoFormationButton",
                "homeToggle" },
            pointed.ToHashSet());
        await player.WaitForHome();
        await Look("10-home", 1);

        await player.Tap("questToggle");
        await player.Tap("mainQuestButton");
        await Enter(103);
        await player.Tap("confirmButton");
        await Read(10103);
        await Enter(104);
        await player.Tap("battleButton");
        await player.ObeyGuide(static () => Fighting.Manager is not null);
        await player.FollowTutorials();
        await player.ObeyGuide(static () => Fighting.Manager is null, tapsOn: true);
        await Enter(105);
        await player.Tap("confirmButton");
        await Read(10105);
        await player.Read("100.00");
        await player.Tap("buttonEx");
        await player.WaitForFront<QuestSelectView>();
        await Look("11-prologue-complete");
        await player.Tap("mapEnd");
        await player.Read("森からの便り");
        Assert.True(TutorialFlag.Instance.IsFlag(eTutorialIds.FRIEND_ASSIST_12)
            && TutorialFlag.Instance.IsFlag(eTutorialIds.FRIEND_FOLLOW_11));
        Assert.Equal(QualityLevels.ULTRA, GameQualitySettings.Instance.GetQualityLevel());

        var (account, sent) = (Instance.GetString(ePlayerPrefsType.UserCode), line.Sent);
        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await Look("12-home-after-restart", 1);
        Assert.Equal(("ミナト", account, sent),
            (LocalUser.Instance.UserName.CurrentValue, Instance.GetString(ePlayerPrefsType.UserCode), line.Sent));

        async Task Look(string name, double seconds = 0.5)
        {
            await player.Wait(seconds);
            await player.Picture("road/" + name);
        }

        async Task Read(int scenario) => Assert.Equal(scenario, (await player.ReadScenario()).id);

        async Task Enter(int questId)
        {
            await player.WaitFor(() => MainCanvas.Instance.CurrentView is QuestSelectView
                && player.CanTap($"strip/{questId}"), "the map");
            await player.WaitFor(() => Travel.LookOf(questId) == QuestNode.New, "the next place");
            await player.Tap($"strip/{questId}");
        }

        Task Download(Func<bool> until) => player.WaitFor(until, "the download");
    }

    [Fact]
    public async Task Refusing_the_terms_leads_back_to_the_title_which_asks_again()
    {
        await using var player = await Session.AtTitle();
        await Task.WhenAll(player.Tap("btnTapStart"), player.Tap("btnTapStart"));
        await player.WaitFor("btnDecline");
        Assert.Equal(1, Dialog.Instance.DialogCount);
        await player.Tap("btnDecline");
        await player.Confirm("利用規約に同意頂けない場合");
        await player.WaitForTitle();
        await player.Tap("btnTapStart");
        await player.WaitFor("btnDecline");
        Assert.False(Instance.HasKey(ePlayerPrefsType.TermsOfService));
    }

    [Fact]
    public async Task The_name_is_asked_until_it_is_sound_and_outlives_a_restart_before_the_account_exists()
    {
        await using var player = await Session.AtTitle();
        Road.Agree();
        await player.Fetch(eDownloadType.Initialized);
        await player.Tap("btnTapStart");
        await player.SkipScenario();
        await player.WaitFor("inputField");
        // Whoever ends the game here isn't told the whole story again.
        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitFor("inputField");
        await player.Wait(0.5);
        // The field can be written into without a click, and shows how long the name is.
        await player.Type("あおば");
        await player.Read("3 / 12");
        // The first press ends the writing, and the second asks for no other name.
        await player.Back();
        await player.Back();
        await player.Wait(1);
        Assert.Equal("あおば", Scenes.FindFirst<TextField>()!.Value);
        var forbidden = MasterData.GetMNgWordAll().First(static row => row.NgLevel == 2).Word;
        foreach (var (name, refusal) in new[] { (new string('あ', 13), "12文字以内で"), ($"a{forbidden}", "不適切なワード"),
            ("  ", "なにも入力") })
        {
            await player.Tap("inputField");
            Scenes.FindFirst<TextField>()!.Value = name;
            await player.Tap("buttonOk");
            await player.Confirm(refusal);
        }
        Scenes.FindFirst<TextField>()!.Value = new string('あ', 12);
        await player.Tap("buttonOk");
        await player.WaitFor(static () => Instance.HasKey(ePlayerPrefsType.UserName), "the name");
        Assert.False(Instance.HasKey(ePlayerPrefsType.UserCode));

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.SkipScenario();
        await player.WaitFor(static () => Instance.HasKey(ePlayerPrefsType.UserCode)
            && ADV.ADVCmds.Reference?.Share.ScenarioData?.id == 10101, "the account");
        Assert.Equal(new string('あ', 12), LocalUser.Instance.UserName.CurrentValue);
    }

    [Fact]
    public async Task After_a_return_to_the_title_nothing_keeps_a_row_of_the_old_master_data()
    {
        var files = Directory.CreateTempSubdirectory("server").FullName;
        foreach (var entry in new DirectoryInfo(ContentFolder.Public).GetFileSystemInfos())
            Copy(entry, files);
        var set = MasterPacker.Read();
        set.Write(Directory.CreateDirectory(Path.Combine(files, "masterdata")).FullName);
        await using var player = await Session.ThroughTitle(options: new ServerOptions(files));
        player.AtEnd(() => new(Task.Run(() => Directory.Delete(files, recursive: true))));
        var before = Rows();
        var exp = MasterData.GetExp(5, eExpType.Character);

        set.Rows<MItem>().ToList().ForEach(static item => item.Name += "・改");
        set.Rows<MCharacter>().ToList().ForEach(static character => character.Name += "・改");
        set.Rows<MGrowthExp>().ToList().ForEach(static stage => stage.Exp *= 2);
        set.Write(Path.Combine(files, "masterdata"));
        LevelManager.Instance.ResetToFirstScene();
        await player.WaitForTitle();
        await player.Tap("btnTapStart");
        await player.WaitForHome();

        // The tables that are built into the program are the only ones that may stay.
        var builtIn = typeof(MasterData).GetFields(BindingFlags.Static | BindingFlags.NonPublic)
            .Select(static field => field.FieldType)
            .Where(static type => type.Name.StartsWith("BuiltTable", StringComparison.Ordinal))
                .Select(static type => type.GenericTypeArguments[0]);
        Assert.Empty(Rows().Intersect(before, ReferenceEqualityComparer.Instance)
            .Select(static row => row!.GetType()).Except(builtIn));
        Assert.EndsWith("・改", MasterData.GetMCharacter(1)!.Name);
        Assert.Equal(exp * 2, MasterData.GetExp(5, eExpType.Character));

        // What the store answers to every question that takes nothing or a number, so that each cache it has is filled
        // and seen.
        static List<object> Rows() =>
            [.. from method in typeof(MasterData).GetMethods()
                where method.IsStatic && method.Name.StartsWith("Get", StringComparison.Ordinal) && !method.IsGenericMethod
                where method.GetParameters().All(static parameter => parameter.ParameterType == typeof(int)
                    || parameter.ParameterType.IsEnum)
                from id in new[] { 1, 101, 1001 }
                let answer = Ask(method, id)
                from row in answer as IEnumerable<object> ?? [answer]
                where row is Google.Protobuf.IMessage
                select row];

        static object? Ask(MethodInfo method, int id)
        {
            try
            {
                return method.Invoke(null, [.. method.GetParameters().Select(object (parameter) =>
                    parameter.ParameterType.IsEnum ? Enum.ToObject(parameter.ParameterType, 1) : id)]);
            }
            catch (TargetInvocationException)
            {
                return null;
            }
        }

        static void Copy(FileSystemInfo entry, string folder)
        {
            if (entry is DirectoryInfo directory)
                foreach (var inner in directory.GetFileSystemInfos())
                    Copy(inner, Directory.CreateDirectory(Path.Combine(folder, directory.Name)).FullName);
            else
                File.Copy(entry.FullName, Path.Combine(folder, entry.Name));
        }
    }
}
