using System.Numerics;
using Nerith.Effect;
using Nerith.Makers.Effects;
using Nerith.UI;
using static Nerith.Effect.EffHandle.Status;

namespace Nerith.Game.Tests;

public sealed class EffectManagerTests
{
    const string Hit = "CMN_0000_Hit", Snow = "EV_0006_Snow", Loader = "UI_00_CMN03_Loading";

    readonly List<string> told = [];

    static EffectManager Manager => EffectManager.CreateInstance();

    static EffectResourcesManager Resources => EffectResourcesManager.Instance;

    EffHandle Play(string name, Transform? parent = null) => Manager.Play(
        name, new(1, 2, 3), Quaternion.Identity, new(2), parent, handle => told.Add($"{handle.playID} {handle.status}"),
        () => told.Add("failed"), () => told.Add("ended"))!;

    static Task Begun(TestPlayer player, EffHandle handle) => player.WaitFor(() => handle.status != EffHandle.Status.Loading, "the effect");

    static ParticleEffect EffectOf(EffHandle handle) => handle.effectObject!.Get<ParticleEffect>()!;

    [Fact]
    public async Task The_game_knows_every_effect_that_is_made()
    {
        await using var player = await Session.LoggedIn();
        var recipes = new EffectLibrary(ContentFolder.Path).Recipes.ToLookup(recipe => recipe.IsBuiltIn);
        Assert.Empty(EffectResourcesManager.InAppResourceNames.Except(recipes[true].Select(recipe => recipe.Name)));
        Assert.Equal(
            recipes[false].Select(recipe => $"{recipe.Name} {recipe.Address} Fyrex/{recipe.Address}.vfxb").Order(),
            MasterData.GetMEffectAll().Select(row => $"{row.Name} {row.Address} {row.Path}").Order());
    }

    [Fact]
    public async Task Two_plays_share_one_download_which_is_given_back_when_both_have_ended()
    {
        await using var player = await Session.LoggedIn();
        var loads = new List<string>();
        ResourceLoader.OnStart += loads.Add;
        var (first, second) = (Play(Hit), Play(Hit));
        await Begun(player, second);
        ResourceLoader.OnStart -= loads.Add;
        Assert.Equal([$"{Hit}.vfxb.bytes", $"{Hit}.mobile.vfxt.bytes", $"{Hit}.prefab"], loads.Select(Path.GetFileName));
        Assert.Equal((new Vector3(1, 2, 3), new Vector3(2)), (first.effectObject!.Transform.Position, first.effectObject.Transform.Scale));
        Assert.Equal(2, Resources.FindResourceData(Hit)!.ReferenceCount.GetCount());

        await player.WaitFor(Resources.WaitPlayEffects(), "the end");
        await player.Frames(2);
        Assert.Equal(["0 Playing", "1 Playing", "ended", "ended"], told);
        Assert.Equal((Stopped, false), (first.status, first.effectObject.IsAlive));
        Assert.Empty(LoadedAsset.Held);
    }

    [Theory]
    [InlineData("unknown")]
    [InlineData("stopped")]
    [InlineData("parent gone")]
    [InlineData("manager gone")]
    public async Task A_play_that_cannot_begin_says_so_once_and_leaves_no_object(string why)
    {
        await using var player = await Session.Offline();
        var parent = new Scenode("parent");
        var handle = Play(why == "unknown" ? "nothing" : Loader, parent.Transform);
        if (why == "stopped")
            Manager.Stop(handle);
        (why switch { "parent gone" => parent, "manager gone" => Manager.Node, _ => null })?.DestroyNow();
        await player.WaitFor(() => told.Count > 0, "the outcome");
        await player.Wait(1);
        Assert.Equal(["0 Stopped"], told);
        Assert.Null(handle.effectObject);
        Assert.Empty(Scenes.FindAll<ParticleEffect>());
    }

    [Fact]
    public async Task A_play_whose_files_never_come_gives_up_after_ten_seconds()
    {
        await using var player = await Session.Offline();
        await player.WaitFor(Resources.LoadPrefab(Loader));
        EffectLoader.Current = new(static (_, _) => null, static (_, _, _) => { });
        Play(Loader);
        await player.Wait(9.5);
        Assert.Empty(told);
        await player.Wait(1);
        Assert.Equal(["0 Stopped"], told);
        Assert.Empty(Scenes.FindAll<ParticleEffect>());
    }

    [Fact]
    public async Task Ids_begin_again_at_the_top_and_pass_over_those_that_are_held()
    {
        await using var player = await Session.Offline();
        var manager = Manager;
        await Begun(player, Play(Loader));
        for (var id = 1; id < short.MaxValue; id++)
            manager.Stop(manager.Play("nothing", default, Quaternion.Identity, Vector3.One));
        Assert.Equal(1, Play(Loader).playID);
    }

    [Fact]
    public async Task What_begins_during_a_pause_waits_with_the_others()
    {
        await using var player = await Session.Offline();
        var early = Play(Loader);
        await Begun(player, early);
        Manager.Pause();
        var (late, frame) = (Play(Loader), EffectOf(early).Frame);
        await player.Wait(1);
        Assert.Equal((frame, 0), (EffectOf(early).Frame, EffectOf(late).Frame));
        Manager.Resume();
        await player.Frames(2);
        Assert.True(EffectOf(early).Frame > frame && EffectOf(late).Frame > 0);
        Manager.StopAll();
        await player.Frames(2);
        Assert.Equal(["0 Playing", "1 Playing"], told);
        Assert.Empty(Scenes.FindAll<ParticleEffect>());
    }

    [Fact]
    public async Task A_name_stands_for_one_play_even_while_that_loads()
    {
        await using var player = await Session.Offline();
        for (var layer = 11; layer <= 12; layer++)
            Manager.PlayEvent("rain", Loader, layer, default, Quaternion.Identity, Vector3.One);
        await player.WaitFor(() => Manager.GetScenode("rain") is not null, "the effect");
        Assert.Equal(12, Assert.Single(Scenes.FindAll<ParticleEffect>()).Node.Layer);
        Manager.StopEvent("rain");
        await player.Frames();
        Assert.Empty(Scenes.FindAll<ParticleEffect>());
    }

    [Fact]
    public async Task A_preload_holds_one_reference_until_its_scene_goes()
    {
        await using var player = await Session.LoggedIn();
        await EnterScene();
        Resources.Preload([Snow, Snow, Hit], told.Add);
        Resources.Reference(Hit);
        await player.WaitFor(() => told.Count == 3, "the preloads");
        await EnterScene();
        Assert.Null(Resources.FindResourceData(Snow));
        // A second scene of the same name has nothing to give back.
        await EnterScene();
        Assert.Same(
            Resources.FindResourceData(Hit)!.Vfxt,
            Resources.OnLoadResource(Manager.Node, $"Assets/AssetBundle/Graphics/Fyrex/Battle/{Hit}.mobile.vfxt.bytes"));

        EffectResourcesManager.Release();
        await player.Frames(2);
        Assert.Empty(LoadedAsset.Held);

        Task EnterScene()
        {
            Scenes.Source = new EmptyScenes();
            return player.WaitFor(Scenes.Load("Field").AsObservable());
        }
    }

    [Fact]
    public async Task An_effect_in_a_template_fetches_its_own_files_and_gives_them_back()
    {
        await using var player = await Session.LoggedIn();
        _ = Resources;
        var path = EffectPathManager.Instance.GetFyrexAdddress(Snow);
        var effect = Snippet.Read($"""<ParticleEffect path="{path}" playsOnCreate="true"/>""").Instantiate().Get<ParticleEffect>()!;
        await player.WaitFor(() => effect.Frame > 0, "the snow");
        effect.Node.DestroyNow();
        Assert.Empty(LoadedAsset.Held);
    }

    [Fact]
    public async Task A_screens_effect_shows_only_while_nothing_covers_the_screen()
    {
        await using var player = await Session.Offline();
        var screen = Open("A");
        var handle = UIManager.Instance.PlayEffect(Loader, default, playView: screen)!;
        await Begun(player, handle);
        await Expect(true);

        Open("B");
        Assert.Null(UIManager.Instance.PlayEffect(Loader, default, playView: screen));
        await Expect(false);
        await Notice();
        await Expect(false);
        MainCanvas.Instance.CloseView(CanvasLayer.Content);
        await Expect(true);
        await Notice();
        await Expect(true);
        Header.Instance.OnOpenHeader.Invoke(true);
        await Expect(false);

        async Task Notice()
        {
            Dialog.Instance.AddConfirmDialog("お知らせ", "ごきげんよう。").Subscribe();
            await Expect(false);
            await player.Back();
        }

        async Task Expect(bool isShown)
        {
            await player.Wait(1);
            Assert.Equal(isShown, EffectOf(handle).IsSeen);
        }

        static UIView Open(string name) => MainCanvas.Instance.AddView(CanvasLayer.Content, Snippet.Read($"""<Screen name="{name}"/>"""))!;
    }

    [Fact]
    public async Task Confetti_and_a_touch_show_over_a_dialog()
    {
        await using var player = await Session.Offline();
        UIManager.Instance.BackGround.Node.ActiveSelf = true;
        Dialog.Instance.AddConfirmDialog("ランクアップ", "おめでとうございます！").Subscribe();
        await player.WaitFor(Resources.LoadPrefab(TapEffect.Effect));
        await Begun(player, UIManager.Instance.PlayEffect("UI_00_CMN04_Confetti", default)!);
        await player.Wait(0.6);
        var before = (await player.Picture("effects/over-dialog")).GetPixel(520, 350);
        await player.TapAt(520, 350);
        await player.Frames(2);
        Assert.NotEqual(before, (await player.Picture("effects/over-dialog")).GetPixel(520, 350));
    }
}
