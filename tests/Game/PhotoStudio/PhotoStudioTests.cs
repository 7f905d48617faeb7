using System.Numerics;
using Nerith.Game.Tests.Heroine;
using Nerith.Photo;
using SkiaSharp;
using static Nerith.Server.Inventory;
using LoadStatus = Nerith.Photo.LoadStatus;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.PhotoStudio;

public sealed class PhotoStudioTests
{
    const int Dawn = 49;

    static PhotoData Data => Scenes.FindFirst<PhotoData>()!;

    static PhotoCacheData Cache => Data.CacheData;

    [Fact]
    public async Task Three_heroines_are_arranged_saved_loaded_after_a_restart_and_photographed()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(Stock);
        await GoToStudio(player);
        await player.Tap("slot0/charaScenode");
        await Choose(player, "btnDress", "item-15");
        await Choose(player, "btnPose", "item-416");
        await Choose(player, "btnFacial", "item-18");
        await Join(player, 1, "heroine-2");
        await Choose(player, "btnPose", "item-418");
        await Join(player, 2, "heroine-3");
        await Choose(player, "btnPose", "item-417");

        // The heroine is moved and turned; her camera looks down on her, comes nearer and leans.
        await player.Tap("cameraModeButton");
        var position = Data.CharacterDatas[2].Position;
        await player.DragAt(667, 400, 60, 0);
        Assert.InRange(Data.CharacterDatas[2].Position.X - position.X, 0.1, 0.4);
        await player.Tap("rotation");
        var turn = Angles.From(Data.CharacterDatas[2].Rotate).Y;
        await player.DragAt(667, 400, 40, 100);
        Assert.NotEqual(turn, Angles.From(Data.CharacterDatas[2].Rotate).Y);
        await player.Tap("cameraModeButton");
        await player.DragAt(667, 400, 0, 60);
        Assert.NotEqual(Quaternion.Identity, Data.CharacterDatas[2].CameraRotate);
        await player.WheelAt(667, 300, -2);
        await player.Tap("slot2/charaScenode");

        await Choose(player, "btnStage", "item-3");
        await player.Tap("btnWeather");
        await player.Tap("item-3");
        await Choose(player, "btnFrame", "item-3");
        await Choose(player, "btnEffect", "item-1");
        await player.WaitFor(IsComplete, "the layout");
        await player.Wait(1);
        await player.Picture("photo-studio/arranged");
        var layout = Data.ToJson();

        await player.Tap("btnSaveLoad");
        await player.Tap("slot-3");
        await player.Tap("btnSave");
        await player.Confirm("No.3に設定データを保存します");
        await player.WaitUntilGone("btnSave");

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await GoToStudio(player);
        await player.Tap("btnSaveLoad");
        await player.Tap("slot-3");
        await player.Wait(0.5);
        await player.Picture("photo-studio/saved");
        await player.Tap("btnLoad");
        await player.Confirm("No.3の設定データを読み込みます");
        await player.WaitUntilGone("btnLoad");
        await player.WaitFor(IsComplete, "the layout");
        await player.Wait(1);
        Assert.Equal(layout, Data.ToJson());
        Assert.Equal([Dawn, 2, 3], Figures());

        await player.Tap("btnShutter");
        await player.Read("写真を保存しました");
        var file = Scenes.FindFirst<PhotoScreenShot>()!.FilePath;
        await player.Read(Path.GetFileName(file));
        List<string> opened = [];
        var browser = Device.Browser;
        Device.Browser = opened.Add;
        await player.Tap("btnOpen");
        await player.Tap("btnFolder");
        Device.Browser = browser;
        Assert.Equal([new Uri(file).AbsoluteUri, new Uri(Path.GetDirectoryName(file)!).AbsoluteUri], opened);
        using (var photograph = SKImage.FromEncodedData(file))
        {
            Assert.Equal((1334, 750), (photograph.Width, photograph.Height));
            Studio.Save(photograph, "photo-studio/photograph");
        }
        await player.Wait(0.5);
        await player.Picture("photo-studio/notice");
        await player.Confirm("写真を保存しました");
        await player.WaitFor("btnShutter");
    }

    [Theory]
    [InlineData("")]
    [InlineData("nonsense")]
    [InlineData("{\"cl\":\"pcd\"}")]
    [InlineData("[1,2]")]
    [InlineData("[{\"cl\":\"psd\",\"sid\":4}]")]
    public async Task A_damaged_layout_is_refused_and_the_present_one_stays(string text)
    {
        await using var player = await Enter();
        var layout = Data.ToJson();
        Preferences.Game.Set(PhotoSaveLoadSelect.SavePlayerPrefsKey(0), text);
        await player.Tap("btnSaveLoad");
        await player.Tap("btnLoad");
        await player.Confirm("No.1の設定データを読み込みます");
        await player.Read("壊れている");
        Logged.TakeErrors();
        await player.Confirm("壊れている");
        Assert.Equal(layout, Data.ToJson());
        Assert.Equal([1], Figures());
    }

    [Fact]
    public async Task Her_screen_leads_to_her_in_the_studio_and_the_back_key_returns_to_it()
    {
        await using var player = await Session.AtHome();
        await player.Visit(2);
        await player.Tap("photoButton");
        await player.WaitFor(IsOpen, "the studio");
        Assert.Equal([2], Figures());
        // The key first closes a window, and then leaves.
        await player.Tap("btnStage");
        await player.Back();
        await player.WaitFor("btnShutter");
        await player.Back();
        await player.WaitForHeroine(2);
        await player.Picture("photo-studio/returned");

        // What has been arranged and not saved is not lost without a question.
        await player.Tap("photoButton");
        await player.WaitFor(IsOpen, "the studio");
        await Choose(player, "btnFrame", "item-3");
        await player.Back();
        await player.Confirm("変更を破棄して撮影を終了しますか", "btnCancel");
        await player.WaitFor("btnShutter");
        await player.Back();
        await player.Confirm("変更を破棄して撮影を終了しますか");
        await player.WaitForHeroine(2);
    }

    [Fact]
    public async Task Drags_move_the_free_camera_and_hers_within_their_bounds_at_any_window_size()
    {
        await using var player = await Enter();
        Display.Current!.Resize(1000, 750);
        await player.Frames(2);
        var eye = Cache.CurrentCamera!.Transform;
        var position = eye.LocalPosition;
        await player.DragAt(500, 300, 200, 0);
        Assert.InRange(eye.LocalPosition.X - position.X, -0.9, -0.3);
        await player.DragAt(500, 500, 0, -400);
        Assert.InRange(eye.LocalPosition.Y, 0.5, 5);
        await player.Tap("rotation");
        await player.DragAt(500, 300, 200, 0);
        Assert.InRange(eye.LocalAngles.Y, 2, 15);
        for (var i = 0; i < 5; i++)
            await player.WheelAt(500, 300, -10);
        Assert.Equal(PhotoEvent.NarrowestView, Cache.CurrentCamera.FieldOfView);
        await player.PinchAt(500, 300, from: 400, to: 40);
        Assert.True(Cache.CurrentCamera.FieldOfView > PhotoEvent.NarrowestView);

        // The heroine's own camera comes nearer by a drag, and no nearer than its arm lets it.
        await player.Tap("slot0/charaScenode");
        await player.Tap("scaling");
        await player.DragAt(500, 500, 0, -450);
        Assert.InRange(Data.CharacterDatas[0].CameraPosition.Z, -2.3f, -0.75f);
        await player.Picture("photo-studio/narrow");
        Assert.Empty(Legibility.Faults());
        Display.Current.Resize(1920, 1080);
        await player.Frames(2);
        await player.Tap("btnShutter");
        await player.Read("写真を保存しました");
        using var photograph = SKImage.FromEncodedData(Scenes.FindFirst<PhotoScreenShot>()!.FilePath);
        Assert.Equal((1920, 1080), (photograph.Width, photograph.Height));
        Studio.Save(photograph, "photo-studio/large");
    }

    [Fact]
    public async Task Whoever_sits_has_something_to_sit_on_until_she_stands_up()
    {
        await using var player = await Enter();
        foreach (var (pose, isSeated) in new[] { ("座る", true), ("待機", false), ("うたた寝", true) })
        {
            Scenes.FindFirst<PhotoEvent>()!.SetBodyMotionData(0,
                MasterData.GetMPhotoBodyMotionAllDatas().Last(row => row.name == pose).animation_id);
            await player.WaitFor(static () => IsComplete() && Cache.CharaModelDatas[0].LoadBodyAnimStatus == LoadStatus.Loaded, pose);
            Assert.Equal(isSeated, Cache.CharaModelDatas[0].CharaModelObject!.Find("stool") is { ActiveSelf: true });
        }
    }

    [Fact]
    public async Task A_photograph_that_cannot_be_written_is_told_of_and_the_controls_come_back()
    {
        await using var player = await Enter();
        // Folders stand where the drafts of the next minute's photographs would be written.
        foreach (var second in Enumerable.Range(0, 60))
            Directory.CreateDirectory(DataFolder.At($"ScreenShot{Time.Clock.GetLocalNow().AddSeconds(second):yyyy_MM_dd_HH_mm_ss}.png.next"));
        await player.Tap("btnShutter");
        await player.Confirm("写真を保存できませんでした");
        await player.WaitFor("btnShutter");
        Assert.Equal("", Scenes.FindFirst<PhotoScreenShot>()!.FilePath);
    }

    [Fact]
    public async Task A_layout_that_cannot_be_written_is_told_of()
    {
        await using var player = await Enter();
        var obstacle = Directory.CreateDirectory(DataFolder.At("preferences.json.next"));
        await player.Tap("btnSaveLoad");
        await player.Tap("btnSave");
        await player.Confirm("No.1に設定データを保存します");
        await player.Confirm("保存できませんでした");
        obstacle.Delete();
        Logged.TakeErrors();
    }

    [Fact]
    public async Task Hasty_hands_break_nothing_and_the_studio_can_be_entered_again()
    {
        await using var player = await Session.AtHome();
        for (var visit = 0; visit < 2; visit++)
        {
            await player.Visit(1);
            await player.Tap("photoButton");
            await player.WaitFor(IsOpen, "the studio");
            // The heroine is exchanged while she is still on her way, and a photograph is asked for twice.
            Scenes.FindFirst<PhotoEvent>()!.ClearSelectCharaButton(0);
            Scenes.FindFirst<PhotoEvent>()!.ChangeCharacterID(2, 0);
            Scenes.FindFirst<PhotoEvent>()!.SetDefaultCostume(2, 0);
            await player.Frames(2);
            Scenes.FindFirst<PhotoEvent>()!.SetDefaultCostume(3, 0);
            Scenes.FindFirst<PhotoScreenShotCommand>()!.ScreenShot();
            await player.Frames(1);
            Scenes.FindFirst<PhotoScreenShotCommand>()!.ScreenShot();
            await player.Back();
            await player.Confirm("写真を保存しました");
            await player.WaitFor("btnShutter");
            await player.WaitFor(IsComplete, "Karin");
            Assert.Equal([3], Figures());
            // The way out is taken while a stage is on its way.
            Scenes.FindFirst<PhotoEvent>()!.SetStageData(4);
            await player.Frames(2);
            Scenes.FindFirst<PhotoStudioSceneManager>()!.ReturnHeroineScene();
            await player.WaitForHeroine(1);
            Assert.DoesNotContain(Path.GetFileNameWithoutExtension(MasterData.GetMStage(4)!.ScenePath),
                Scenes.All.Select(static scene => scene.Name));
            await player.Back();
            await player.WaitForHome();
        }
    }

    static void Stock(Account account) => account.Give(eRewardTypes.Character, Dawn, 1);

    static Arrival Enter() => Session.In(SceneType.PhotoStudio, Stock);

    static Task GoToStudio(TestPlayer player)
    {
        LevelManager.Instance.ChangeTo(SceneType.PhotoStudio);
        return player.WaitFor(IsOpen, "the studio");
    }

    static bool IsOpen() => LevelManager.Instance.CurrentSceneType == SceneType.PhotoStudio && !Loading.IsShown;

    /// <summary>The characters whose models stand in the studio, slot by slot.</summary>
    static IEnumerable<int> Figures() => Cache.CharaModelDatas.Where(static model => model.CharaModelObject is not null)
        .Select(static model => MasterData.GetPhotoModel(model.ArmorViewID)!.Id);

    /// <summary>Whether all that the layout wants stands in the studio.</summary>
    static bool IsComplete() => Cache.StageModelData is { LoadModelStatus: LoadStatus.Loaded } stage
        && stage.StageID == Data.StageData.StageID
        && Data.CharacterDatas.Zip(Cache.CharaModelDatas).All(static pair => Stands(pair.First, pair.Second));

    static bool Stands(PhotoCharaData slot, PhotoCharaModelData model) => slot.ArmorViewID == model.ArmorViewID
        && (slot.ArmorViewID < 0 || model.LoadModelStatus == LoadStatus.Loaded && slot.BodyAnimationID == model.BodyAnimationID);

    static async Task Choose(TestPlayer player, string menu, string entry)
    {
        await player.Tap(menu);
        await player.WaitFor("btnOk");
        while (!player.CanTap(entry))
            await player.WheelAt(1100, 400, 2);
        await player.Tap(entry);
        await player.Tap("btnOk");
        await player.WaitUntilGone("btnOk");
    }

    static async Task Join(TestPlayer player, int slot, string heroine)
    {
        await player.Tap($"slot{slot}/characterSelectButton");
        await player.Tap(heroine);
        await player.WaitFor(() => Cache.CharaModelDatas[slot].LoadModelStatus == LoadStatus.Loaded, heroine);
    }
}
