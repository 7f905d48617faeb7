using System.Numerics;
using Nerith.Photo;
using static Nerith.General.FacialDefine;
using static Nerith.Photo.PhotoCacheData;

namespace Nerith.Game.Tests.PhotoStudio;

public sealed class PhotoLayoutTests
{
    [Fact]
    public async Task A_layout_is_written_as_rows_and_read_again_to_the_same()
    {
        await using var player = await Session.Offline();
        var data = Make(slots: 1, saves: 2);
        Assert.Equal("[{\"cl\":\"pcd\",\"i\":0,\"cid\":-1,\"baid\":-1,\"faid\":-1,\"avid\":-1,\"px\":0,\"py\":0,\"pz\":-7,"
            + "\"rx\":0,\"ry\":1,\"rz\":0,\"rw\":-4.371139E-08,\"cpx\":0,\"cpy\":1.2,\"cpz\":-1,\"crx\":0,\"cry\":0,\"crz\":0,\"crw\":1,"
            + "\"fov\":60,\"crk\":0},{\"cl\":\"psd\",\"i\":0,\"sid\":-1,\"wid\":-1,\"fid\":0,\"px\":0,\"py\":0,\"pz\":0,"
            + "\"rx\":0,\"ry\":0,\"rz\":0,\"rw\":1,\"eid\":0}]", data.ToJson());

        var slot = data.CharacterDatas[0];
        (slot.CharacterID, slot.FaceAnimationID, slot.Position, slot.Crooked) = (49, eFacialTags.Smile, new(0.1f, 0, -6.3f), -12.5f);
        slot.Rotate = Angles.ToRotation(new(3, 171, 5));
        (data.StageData.StageID, data.StageData.FrameID) = (3, 2);
        var text = data.ToJson();
        var other = Make(slots: 1, saves: 2);
        Assert.True(other.ParseFromJson(text));
        Assert.Equal((text, slot.ToString()), (other.ToJson(), other.CharacterDatas[0].ToString()));

        data.SaveLoadHeaderDatas[0].CharacterIDs[0] = 1;
        (data.SaveLoadHeaderDatas[0].StageID, data.SaveLoadHeaderDatas[0].FrameID) = (3, 0);
        Assert.StartsWith("[{\"cl\":\"slh\",\"i\":0,\"cn\":1,\"c0\":1,\"sid\":3,\"fid\":0},", data.ToJsonSaveLoadHeader());
    }

    [Fact]
    public async Task What_a_damaged_row_tells_wrongly_stays_as_in_a_new_slot()
    {
        await using var player = await Session.Offline();
        var data = Make(slots: 1, saves: 1);
        data.StageData.StageID = 4;
        Assert.True(data.ParseFromJson("""
            [{"cl":"pcd","cid":"x","px":1e60,"py":0.5,"rx":0,"ry":0,"rz":0,"rw":0,"fov":900},{"cl":"pcd","cid":2},{"cl":"other"},{"cid":7}]
            """));
        Assert.Equal([-1, 2], data.CharacterDatas.Select(static slot => slot.CharacterID));
        var slot = data.CharacterDatas[0];
        Assert.Equal((new Vector3(0, 0.5f, -7), PhotoEvent.WidestView), (slot.Position, slot.FieldOfView));
        Assert.Equal(1, slot.Rotate.Length(), 0.001f);
        Assert.Equal(4, data.StageData.StageID);

        // A count beyond all reason must not keep the game busy.
        Assert.True(data.ParseSaveLoadHeaderFromJson("""[{"cl":"slh","cn":2000000000,"c0":1}]"""));
        Assert.InRange(data.SaveLoadHeaderDatas[0].CharacterIDs.Count, 1, 100);
    }

    [Fact]
    public async Task Slots_are_made_and_never_taken_away()
    {
        await using var player = await Session.Offline();
        var data = Make(slots: 3, saves: 2);
        Assert.Equal((3, 3, 2), (data.CharacterDatas.Count, data.CacheData.CharaModelDatas.Count, data.SaveLoadHeaderDatas.Count));
        Assert.All(data.SaveLoadHeaderDatas, static header => Assert.Equal([-1, -1, -1], header.CharacterIDs));
        data.LimitLocateCharaNum = 2;
        data.ResizeSlots();
        Assert.Equal(3, data.CharacterDatas.Count);

        data.CacheData.SelectCharaButtonOrder = 1;
        Assert.Equal((true, false), (data.IsSelecting, data.IsSelectingChara));
        data.CacheData.SetDisplayed(SelectMode.Frame, true);
        data.CacheData.SetDisplayed(SelectMode.Stage, false);
        Assert.True(data.CacheData.IsDisplayed(SelectMode.Frame));
    }

    [Fact]
    public void Who_leaves_while_a_value_is_sent_still_hears_it()
    {
        var stream = new PhotoTimingObservable<int>();
        List<string> heard = [];
        IDisposable? second = null;
        stream.Subscribe(new Listener(value =>
        {
            heard.Add($"a{value}");
            second!.Dispose();
        }, () => heard.Add("end")));
        second = stream.Subscribe(new Listener(value => heard.Add($"b{value}"), static () => { }));
        stream.Send(1);
        stream.Send(2);
        stream.Complete(0);
        Assert.Equal(["a1", "b1", "a2", "end"], heard);
        Assert.Single(stream.Observers);
    }

    static PhotoData Make(int slots, int saves)
    {
        var data = new Scenode("data").Add<PhotoData>();
        (data.LimitLocateCharaNum, data.LimitSaveSlotNum) = (slots, saves);
        data.ResizeSlots();
        return data;
    }

    sealed class Listener(Action<int> next, Action completed) : Observer<int>
    {
        protected override void OnNextCore(int value) => next(value);

        protected override void OnErrorResumeCore(Exception error) { }

        protected override void OnCompletedCore(Result result) => completed();
    }
}
