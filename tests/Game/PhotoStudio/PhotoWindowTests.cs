/*
 * Drives the photo studio scene as a player would, by taps, drags and the back key, and checks
 * what the windows leave in the scene's PhotoData. Each test opens a session of its own, which is
 * disposed when the test ends, and reaches the data through Data and Riese once the scene is
 * there. Choices are read from the data straight after a tap, while models, pictures and closing
 * windows take time and are waited for.
 */
using Nerith.Photo;
using static Nerith.General.FacialDefine;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.PhotoStudio;

public sealed class PhotoWindowTests
{
    /// <summary>
    /// Searched anew at each access, so it follows the scene that is loaded now. Before a session
    /// is open there is nothing to find.
    /// </summary>
    static PhotoData Data => Scenes.FindFirst<PhotoData>()!;

    static PhotoCharaData Riese => Data.CharacterDatas[0];

    [Fact]
    public async Task Every_window_shows_its_choices_and_the_back_key_closes_it()
    {
        await using var player = await Session.In(SceneType.PhotoStudio);
        // Only a move, without a press: btnDress must still refuse taps afterwards. The tap at the
        // same point further down selects the heroine, and the loop relies on that when it opens
        // her windows.
        Input.Feed(new(DeviceEventKind.PointerMoved, Position: new(667, 350)));
        await player.Frames(2);
        await player.Picture("photo-studio/entrance");
        Assert.Contains("リーゼ", player.Texts());
        Assert.False(player.CanTap("btnDress"));
        await player.TapAt(667, 350);
        await player.Wait(0.5);
        await player.Picture("photo-studio/selected");
        foreach (var (button, name) in new[]
                 {
                     ("btnDress", "costumes"), ("btnFacial", "faces"), ("btnPose", "poses"), ("btnFrame", "frames"), ("btnEffect", "effects"),
                     ("btnStage", "stages"), ("btnWeather", "weather"), ("btnLens", "lens"), ("btnSaveLoad", "saves")
                 })
        {
            await player.Tap($"controls/{button}");
            await player.Wait(0.5);
            // Each round takes a look and lets four frames pass, until no RawImage under the
            // sitting lacks its texture. Where no sitting is found, the pattern fails and the loop
            // ends at once.
            while (Scenes.FindFirst<PhotoSitting>() is { } sitting && sitting.Node.AllBelow<RawImage>().Any(static image => image.Texture is null))
            {
                using var drawn = await player.Look();
                await player.Frames(4);
            }
            await player.WaitFor(static () => !PendingWork.Any, "the pictures");
            await player.Picture($"photo-studio/{name}");
            Assert.Empty(Legibility.Faults());
            // The shutter is out of reach while a window is open, and its return is the sign that
            // the back key has closed it. The next button is tapped only after that.
            Assert.False(player.CanTap("btnShutter"));
            await player.Back();
            await player.WaitFor("btnShutter");
        }
    }

    [Fact]
    public async Task With_the_menu_closed_a_tap_on_a_heroine_brings_her_own_buttons()
    {
        await using var player = await Session.In(SceneType.PhotoStudio);
        await player.Tap("menuToggle");
        await player.WaitUntilGone("btnFrame");
        await player.TapAt(667, 350);
        await player.Wait(0.5);
        await player.Picture("photo-studio/menu-closed");
        await player.Tap("bodyMotionButton");
        await player.Tap("btnOk");
        // The second tap takes them away again.
        await player.TapAt(667, 350);
        await player.WaitUntilGone("bodyMotionButton");
    }

    [Fact]
    public async Task A_stage_that_cannot_be_had_gives_way_to_the_last_one_and_blocks_no_other()
    {
        await using var player = await Session.In(SceneType.PhotoStudio);
        // The stage shown at the start is noted before anything changes. The master row is edited
        // in place, so its path is handed to AtEnd for restoring before the first step that can
        // fail.
        var (terrace, market) = (Data.StageData.StageID, MasterData.GetMStage(4)!);
        var path = market.ScenePath;
        market.ScenePath = "";
        player.AtEnd(() =>
        {
            market.ScenePath = path;
            return ValueTask.CompletedTask;
        });
        await player.Tap("btnStage");
        await player.Tap("item-3");
        await player.Read("背景を読み込めませんでした");
        // The message alone doesn't prove that the old stage stands again, so its model is waited
        // for before the id and the loading cover are checked.
        await player.WaitFor(() => Data.CacheData.StageModelData.StageModelObject is not null, "the terrace");
        Assert.Equal((terrace, false), (Data.StageData.StageID, Loading.IsShown));
        await player.Tap("item-4");
        // Items count from zero and stage ids from one: item-3 was stage 4, and item-4 is stage 5.
        // Both id and model are asked for, as an id without a model shows nothing.
        await player.WaitFor(static () => Data.CacheData.StageModelData is { StageID: 5, StageModelObject: not null }, "the library");
    }

    [Fact]
    public async Task A_locked_save_slot_cannot_be_chosen()
    {
        await using var player = await Session.In(SceneType.PhotoStudio);
        // With a limit of eight, slot-9 is the first one locked and slot-8 the last one open. The
        // order in the cache counts from zero, so slot-8 gives 7.
        Data.LimitSaveSlotNum = 8;
        await player.Tap("btnSaveLoad");
        await player.Tap("slot-9");
        await player.Tap("slot-8");
        Assert.Equal(7, Data.CacheData.SaveSlotOrder);
        await player.Tap("btnLoad");
        // Loading an empty slot brings a notice that names the slot by its order plus one: 7
        // becomes No.8.
        await player.Confirm("No.8の設定データは存在しません");
        await player.Picture("photo-studio/locked");
        await player.Tap("btnClose");
        await player.Tap("btnSaveLoad");
        await player.WaitFor("btnSave");
    }

    [Fact]
    public async Task A_single_save_item_keeps_one_slot()
    {
        await using var player = await Session.In(SceneType.PhotoStudio);
        var item = Snippet.Read("""
            <Canvas>
              <PhotoSaveLoadItem orderID="5" iconRoot="icons" loadButton="load">
                <Node name="icons"><Shape name="icon" style="card" size="40"/></Node><Button name="load" size="40"/>
              </PhotoSaveLoadItem>
            </Canvas>
            """).Instantiate().Below<PhotoSaveLoadItem>()!;
        // The item stands alone here, without its window, so the test itself hands it the data and
        // the events. Until something is saved the item counts as not existing and its load button
        // is dead.
        item.SetPhotoBase(Data, Scenes.FindFirst<PhotoEvent>()!);
        await player.Frames(2);
        Assert.False(item.IsExist || item.Node.FindBelow("load")!.Get<Button>()!.Interactable);
        item.Save();
        // The whole JSON is the yardstick: the character is changed after saving, and Load has to
        // bring back the same text, not just the id.
        var saved = Data.ToJson();
        Riese.CharacterID = 2;
        item.Load();
        Assert.Equal((true, saved), (item.IsExist, Data.ToJson()));
    }

    [Fact]
    public async Task A_tap_shows_the_choice_at_once_and_Cancel_takes_it_back()
    {
        await using var player = await Session.In(SceneType.PhotoStudio);
        await player.Tap("slot0/charaScenode");
        await player.Tap("btnFacial");
        foreach (var (item, face) in new[] { ("item-10", eFacialTags.Joy), ("item-3", eFacialTags.Anger) })
        {
            await player.Tap(item);
            Assert.Equal(face, Riese.FaceAnimationID);
        }
        // Joy was replaced by Anger in the same window. Cancel goes back to the face from before
        // the window was opened, not to the choice before the last.
        await player.Tap("btnCancel");
        Assert.Equal(eFacialTags.Default, Riese.FaceAnimationID);

        // The back key keeps the last choice.
        await player.Tap("btnDress");
        await player.Tap("item-15");
        await player.Back();
        await player.WaitUntilGone("btnCancel");
        Assert.Equal(5401003, Riese.ArmorViewID);

        await player.Tap("btnLens");
        // The view starts at 28, outside the range asked for, so the check passes only if the drag
        // has reached the data. Cancel must then restore exactly 28.
        await player.Drag("fovSlider/handle", 120, 0);
        Assert.InRange(Riese.FieldOfView, 40, 80);
        await player.Tap("btnCancel");
        Assert.Equal(28, Riese.FieldOfView);

        await player.Tap("slot0/closeScenode");
        // Her model has to be gone before camera mode is tried, since the notice expected next is
        // the one for an empty studio.
        await player.WaitFor(static () => Data.CacheData.CharaModelDatas[0].CharaModelObject is null, "her to leave");
        await player.Tap("cameraModeButton");
        await player.Confirm("キャラクターが選択されていません。");
    }
}
