using Nerith.Photo;
using SkiaSharp;
using static Nerith.Server.Inventory;
using LoadStatus = Nerith.Photo.LoadStatus;
using SceneType = Nerith.General.LevelManager.SceneType;

namespace Nerith.Game.Tests.PhotoStudio;

/// <summary>Photographs as a player would take them, to be looked at.</summary>
public sealed class Album
{
    static PhotoData Data => Scenes.FindFirst<PhotoData>()!;

    static PhotoEvent Hub => Scenes.FindFirst<PhotoEvent>()!;

    [Fact]
    public async Task Every_photograph_is_one_to_keep()
    {
        await using var player = await Session.In(SceneType.PhotoStudio, static account =>
        {
            for (var heroine = 1; heroine <= 8; heroine++)
                account.Give(eRewardTypes.Character, heroine, 1);
        });
        await Take(player, "terrace", "館のテラス", "朝", "晶の光", 0, selected: -1, (1, 1, "やあ", "微笑み"), (2, 1, "祈り", "喜"), (3, 1, "ファイト", "喜"));
        await Take(player, "seated", "館のテラス", "昼", "なし", 0, selected: -1, (1, 1, "座る", "微笑み"), (2, 1, "うたた寝", "目閉じ"), (3, 1, "座って考える", "微笑み"));
        await Take(player, "lake", "鏡の湖", "夕方", "花びら", 2, selected: 0, (2, 3, "祈り", "微笑み"));
        await Take(player, "forest", "琥珀の森", "昼", "なし", 0, selected: 0, (3, 3, "髪をかきあげる", "微笑み"));
        await Take(player, "market", "灯り市場", "夜", "なし", 3, selected: -1, (4, 2, "腰に手", "微笑み"), (6, 2, "拍手", "喜"), (8, 2, "おいで", "ウインク"));
        await Take(player, "library", "晶書庫", "昼", "晶の光", 0, selected: 0, (7, 2, "ひらめき", "喜"));
        await Take(player, "aurora", "風見の草原", "オーロラ", "雪", 0, selected: -1, (5, 3, "後ろ手", "微笑み"), (1, 3, "ハート", "喜"), (2, 3, "舞い", "微笑み"));
    }

    [Fact]
    public async Task Every_stage_has_a_good_place_for_the_cast()
    {
        await using var player = await Session.In(SceneType.PhotoStudio);
        var stages = MasterData.GetMPhotoStageAll();
        using var sheet = new PictureGrid(stages.Count, columns: 3, width: 640, height: 360);
        foreach (var (order, heroine) in new[] { (1, 2), (2, 3) })
        {
            Hub.ChangeCharacterID(heroine, order);
            Hub.SetDefaultCostume(heroine, order);
        }
        foreach (var stage in stages)
        {
            Hub.SetStageData(stage.StageId);
            await player.WaitFor(() => IsReady(3), MasterData.GetMStage(stage.StageId)!.Name);
            await player.Wait(0.5);
            Scenes.FindFirst<PhotoScreenShot>()!.Hides();
            using var picture = await player.Look();
            sheet.Add(picture);
            Scenes.FindFirst<PhotoScreenShot>()!.ReturnHides();
        }
        sheet.Save("photo-studio/stages-all");
    }

    static bool IsReady(int cast) => Data.CacheData.StageModelData is { LoadModelStatus: LoadStatus.Loaded } stage
        && stage.StageID == Data.StageData.StageID
        && Data.CacheData.CharaModelDatas.Take(cast).All(static model => model.LoadModelStatus == LoadStatus.Loaded);

    static async Task Take(TestPlayer player, string name, string stage, string time, string effect, int frame, int selected,
        params (int Heroine, int Look, string Pose, string Face)[] cast)
    {
        for (var order = 0; order < Data.CharacterDatas.Count; order++)
            Hub.ClearSelectCharaButton(order);
        Hub.SetStageData(MasterData.GetMStageAll().First(row => row.Name == stage).Id);
        Hub.SetWeatherData(MasterData.GetMPhotoWeatherAllDatas().First(row => row.name == time).id);
        Hub.SetEffectID(MasterData.GetMPhotoEffectAllDatas().First(row => row.name == effect).id);
        Hub.SetFrameID(frame);
        foreach (var (order, (heroine, look, pose, face)) in cast.Index())
        {
            var character = MasterData.GetMCharacterAll().First(row => row.HeroineId == heroine && row.Rare == look);
            Hub.ChangeCharacterID(character.Id, order);
            Hub.SetDefaultCostume(character.Id, order);
            Hub.SetBodyMotionData(order, MasterData.GetMPhotoBodyMotionAllDatas().Last(row => row.name == pose).animation_id);
            Hub.SetFaceMotionData(order, MasterData.GetPhotoFacialTag(MasterData.GetMPhotoFaceMotionAllDatas().First(row => row.name == face)));
        }
        Hub.SetSelectCharaButtonOrder(selected);
        await player.WaitFor(() => IsReady(cast.Length), name);
        await player.Wait(2);
        await player.Tap("btnShutter");
        await player.Read("写真を保存しました");
        using (var photograph = SKImage.FromEncodedData(Scenes.FindFirst<PhotoScreenShot>()!.FilePath))
            Studio.Save(photograph, $"photo-studio/album/{name}");
        await player.Confirm("写真を保存しました");
        await player.WaitFor("btnShutter");
    }
}
