using Nerith.DressRoom;
using Nerith.Figures;
using Nerith.Game.Tests.Heroine;
using Nerith.Game.Tests.Home;
using Nerith.Game.Tests.Picture;
using Nerith.UI;
using static Nerith.Master.MasterData2.Types;
using static Nerith.Server.Inventory;

namespace Nerith.Game.Tests.DressRoom;

public sealed class DressRoomTests
{
    const int Patrol = 41, Dawn = 49, Stars = 50, Ball = 170;

    static DressRoomPhotoScripts Room => Scenes.FindFirst<DressRoomPhotoScripts>()!;

    static DressRoomCharacterManager Turntable => Room.DressRoomCharacterManager;

    static int Shown => Turntable.CharacterController is { Figure: not null } controller ? controller.CharacterId : 0;

    [Fact]
    public async Task A_costume_is_worn_on_the_terrace_and_a_card_shown_at_home_also_after_a_restart()
    {
        await using var player = await Session.ThroughTitle();
        await player.Become(static account =>
        {
            Stock(account);
            account.Give(eRewardTypes.Card, Ball, 1);
        });
        await player.Visit(1);
        await player.Tap("dressRoomButton");
        await player.WaitForScene("DressRoom");
        await TryOn(player, 2);
        await player.Tap("decideButton");
        await player.Read("衣装を変更しました");
        Assert.Equal(Dawn, HeroineUtility.GetWornCostume(1)!.CharacterId);
        await player.Back();
        await player.WaitForHeroine(1);
        await player.Back();
        await player.WaitForHome();
        Assert.Equal(Dawn, AtHome.Cast[0]);
        await player.Wait(1);
        await player.Picture("dress-room/on-the-terrace");

        await player.ChooseCards(1001, Ball);
        await player.SwitchDisplay();
        await player.TurnStill("rightArrowButton");

        await player.RestartGame();
        await player.Tap("btnTapStart");
        await player.WaitForHome();
        await player.WaitFor(static () => AtHome.Still is { IsSkeletal: true }, "the second card");
        await player.SwitchDisplay();
        Assert.Equal((Dawn, null), (AtHome.Cast[0], AtHome.Still));
        Assert.True(AtHome.Heroines.Get(Dawn)!.Figure!.IsActive);
        await player.TapHeroine(0);
        Assert.Equal(Dawn, AtHome.Heroines.FocusedCharaId);
    }

    [Fact]
    public async Task The_costumes_answer_while_she_changes()
    {
        await using var player = await Session.AtHome(Stock);
        await player.Visit(1);
        await player.Tap("dressRoomButton");
        await player.WaitFor(static () => Scenes.Active.Name == "DressRoom" && !Loading.IsShown, "the dress room");
        await player.Wait(1);
        await player.Tap("costume1");
        await player.Wait(0.6);
        Assert.True(Loading.IsShown && player.CanTap("decideButton"));
        await player.Picture("dress-room/curtain");
        await player.Tap("costume2");
        await player.Tap("decideButton");
        await player.Read("衣装を変更しました");
        Assert.Equal(Dawn, HeroineUtility.GetWornCostume(1)!.CharacterId);
        await player.WaitFor(static () => !Loading.IsShown, "the curtain to open");
        Assert.Equal(Dawn, Shown);
    }

    [Fact]
    public async Task She_answers_a_change_but_not_her_entrance_and_trying_on_changes_nothing()
    {
        await using var player = await Session.AtHome(Stock);
        await player.Visit(1);
        await player.Tap("dressRoomButton");
        await player.WaitFor(static () => Scenes.Active.Name == "DressRoom" && !Loading.IsShown, "the dress room");
        await player.Wait(1.5);
        Assert.Equal((1, "Default", null), (Shown, Turntable.CharacterController.Animator!.Current().Name, Said(player)));
        await player.Picture("dress-room/room");
        Assert.Empty(Legibility.Faults());
        await player.Tap("costume0");
        Assert.False(Loading.IsShown);

        using var strip = new PictureGrid(8, columns: 4, width: 500, height: 281);
        await player.Tap("costume2");
        await player.Back();
        foreach (var seconds in (double[])[0.1, 0.5, 0.75, 0.2, 0.5, 0.8, 0.9])
        {
            await player.Wait(seconds);
            await Photograph();
        }
        Assert.Equal((Dawn, 1), (Shown, Said(player)?.HeroineId));
        await player.WaitUntilGone("commentText");
        await Photograph();
        strip.Save("dress-room/change");

        await player.Back();
        await player.Read("変更を破棄して交流に戻りますか");
        await player.Tap("btnCancel");
        await player.WaitUntilGone("btnCancel");
        await player.Tap("homeToggle");
        await player.Read("変更を破棄して移動しますか");
        await player.Tap("btnCancel");
        await player.WaitUntilGone("btnCancel");
        Assert.Equal((Dawn, "ヒロイン"), (Shown, HeaderParts.Marked));

        // Another heroine, and back: each comes in what she wears, without a word.
        foreach (var heroine in (int[])[2, 1])
        {
            await player.Tap("showToggle");
            await player.Wait(0.4);
            await player.Tap($"{heroine}/button");
            if (heroine == 2)
                await player.Confirm("変更を破棄してヒロインを切り替えますか");
            await player.WaitFor(() => Shown == heroine && !Loading.IsShown, "her entrance");
            await player.Wait(1);
            Assert.Null(Said(player));
            await player.Picture($"dress-room/heroine-{heroine}");
        }

        await TryOn(player, 1);
        await player.Back();
        await player.Confirm("変更を破棄して");
        await player.WaitForHeroine(1);
        Assert.Equal(1, HeroineUtility.GetDefaultHeroineCharacter(1)!.Id);

        async Task Photograph()
        {
            using var frame = await player.Look();
            strip.Add(frame);
        }
    }

    [Fact]
    public async Task The_mouse_turns_her_and_the_wheel_goes_to_her_face_but_not_over_the_list()
    {
        await using var player = await Enter();
        var (camera, before) = (Room.DressRoomOperator, Turntable.Transform.LocalAngles.Y);
        await player.Wheel("costume1", -3);
        Assert.Equal(DressRoomOperator.MaxSize, camera.Size);

        await player.WheelAt(460, 300, -20);
        await player.Wait(0.6);
        Assert.Equal(DressRoomOperator.MinSize, camera.Size);
        var face = Camera.Main!.WorldToViewport(Turntable.Node.FindBelow("Face")!.Transform.Position);
        Assert.InRange(face.X, 0.28, 0.42);
        Assert.InRange(face.Y, 0.45, 0.75);
        await player.Picture("dress-room/near");

        await player.WheelAt(460, 300, 20);
        await player.DragAt(200, 400, 667, 0, seconds: 1);
        Assert.InRange(before - Turntable.Transform.LocalAngles.Y, 125, 136);
        await player.Picture("dress-room/turned");

        // The picture sinks to the heroine's shoes, the camera does not.
        for (var i = 0; i < 3; i++)
            await player.DragAt(460, 700, 0, -600);
        await player.Wait(0.6);
        Assert.Equal(DressRoomOperator.MinHeight, camera.Height);
        Assert.True(Camera.Main.Transform.Position.Y > 1);
        await player.Picture("dress-room/low");
    }

    [Theory]
    [InlineData(1, 1, 72)]
    [InlineData(Dawn, 2, 72)]
    [InlineData(Dawn, 3, 80)]
    public async Task The_third_reaction_has_the_words_of_the_costume(int costume, int reaction, int tag)
    {
        await using var player = await Enter();
        await Wear(player, costume);
        Turntable.CharacterController.Animator!.SetInt("Reaction", reaction);
        await player.Wait(1.2);
        Assert.Equal((1, tag, tag == 80 ? costume : 0), Said(player) is { } line ? (line.HeroineId, line.Tag, line.Param) : default);
        await player.Picture($"dress-room/reaction-{reaction}");
    }

    [Fact]
    public async Task Every_heroine_fits_the_picture_and_a_costume_may_bring_its_own_bearing()
    {
        await using var player = await Enter();
        var sheet = new ContactSheet(player, "dress-room/finery");
        foreach (var costume in MasterData.GetMCharacterAll().Where(static row => row.Rare == 3))
        {
            await Wear(player, costume.Id);
            await player.Wait(0.7);
            var pose = costume.DressroomMotion == "" ? IdlePoses.Of(costume.HeroineId, IdlePlace.DressRoom) : "fold";
            Assert.Equal(pose, Turntable.CharacterController.Animator!.CurrentClips().Single().Name);
            Assert.InRange(Camera.Main!.WorldToViewport(Turntable.Node.FindBelow("Face")!.Transform.Position).Y, 0.7, 0.85);
            await sheet.Take($"{costume.Id}");
        }
        sheet.SaveAndCompare();
    }

    [Fact]
    public async Task The_list_opens_at_the_page_of_the_marked_costume()
    {
        await using var player = await Enter();
        var page = MainCanvas.Instance.CurrentView!.Node.Below<DressRoomCharacterPage>()!;
        var many = LocalUser.Instance.GetTUserCharacterInventoryPossessAll();
        page.Show(many, many[6]);
        await player.Frames();
        Assert.Equal([many[6], null, null], page.ElementUIs.Select(static cell => cell.Data));
        Assert.False(player.CanTap("nextArrowButton"));
        await player.Tap("prevNumButton");
        Assert.Equal(many.Skip(3).Take(3), page.ElementUIs.Select(static cell => cell.Data));
    }

    [Fact]
    public async Task Back_leads_from_the_profile_to_the_dress_room()
    {
        await using var player = await Enter();
        await player.OpenFromMenu("playerButton");
        await player.WaitForFront<PlayerProfileView>();
        await player.Back();
        await player.WaitForFront<DressRoomSelectView>();
    }

    static void Stock(Account account)
    {
        foreach (var costume in (int[])[Patrol, Dawn, Stars])
            account.Give(eRewardTypes.Character, costume, 1);
    }

    static Arrival Enter() => Session.In(LevelManager.SceneType.DressRoom, Stock,
        static arguments => arguments[DressRoomSceneArgument.Key] = new DressRoomSceneArgument { HeroineID = 1 });

    static MDressroomVoice? Said(TestPlayer player) =>
        MasterData.GetMDressroomVoiceAll().FirstOrDefault(line => player.Texts().Contains(line.Text));

    static Task Wear(TestPlayer player, int costume)
    {
        var load = Routine.Start(Turntable.LoadStart(costume));
        return player.WaitFor(() => load.IsDone, "the costume");
    }

    static async Task TryOn(TestPlayer player, int row)
    {
        await player.Tap($"costume{row}");
        await player.WaitFor(static () => !Loading.IsShown, "the curtain to open");
    }
}
