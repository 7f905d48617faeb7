/*
 * Loads heroines into a logged-in session and checks how they behave as time passes: where they
 * look, which clips and faces they show, and how they react to an animator's parameters. A test
 * gives its orders, lets time pass with player.Wait and then reads bones, morph weights or the
 * names of current clips. The waits belong to the checks, since blends need time and a clip must
 * run out before the next state shows. One test only looks up addresses of the master data in the
 * catalogue.
 */
using Nerith.Figures;
using Nerith.UI;
using static Nerith.Motion.SimpleAnimatorController;

namespace Nerith.Game.Tests;

public sealed class LiveFigureTests
{
    [Fact]
    public async Task A_downloaded_heroine_turns_to_the_camera_waves_and_rests_again()
    {
        await using var player = await Session.LoggedIn();
        var camera = new Scenode("Camera") { Tag = Camera.MainTag }.Add<Camera>();
        (camera.FieldOfView, camera.Clear, camera.Background) = (26, ClearMode.Color, Color.Parse("#B4C6D8"));
        // Stands well to the side, so that a head turning towards it clearly changes the X of its
        // forward direction.
        camera.Transform.LocalPosition = new(1.2f, 1.4f, 1.8f);
        camera.Transform.LookAt(new(0, 1.22f, 0));
        new Scenode("Sun").Add<Light>().Transform.LocalAngles = new(30, 190, 0);
        var figure = await player.WaitFor(LiveFigure.Load(1));
        var (animator, head) = (figure.Node.Below<Animator>()!, figure.Node.FindBelow("SK_Head")!.Transform);

        figure.IsAttentive = false;
        await player.Wait(1);
        // Taken while she ignores the camera, as the base from which the turn is measured.
        var ahead = head.Forward.X;
        figure.IsAttentive = true;
        await player.Wait(1);
        Assert.True(head.Forward.X > ahead + 0.15f);

        figure.Face.Express("smile");
        figure.Play("wave");
        await player.Wait(1);
        await player.Picture("figures/alive");
        Assert.Equal("wave", animator.CurrentClips().Single().Name);
        await player.Wait(2.5);
        Assert.Equal("idle", animator.CurrentClips().Single().Name);

        // The wave gave way to idle by itself within 3.5; a clip that stays must still be playing
        // after 3.
        figure.Play("down", stays: true);
        await player.Wait(3);
        Assert.Equal("down", animator.CurrentClips().Single().Name);

        // The clip's own face holds while it plays, and no longer.
        Assert.Equal((1, 0), (Shown("closed"), Shown("eyes.smile")));
        figure.Play("idle");
        await player.Wait(1);
        // Nobody asks for the smile again: the one set before the wave was only covered by the
        // clip's face and returns with idle.
        Assert.Equal((0, 1), (Shown("closed"), Shown("eyes.smile")));

        // Finds the shape's index by name in the mesh and reads the weight at that index from the
        // renderer. Single throws if the name is missing or occurs twice. Rounding to two places
        // lets 0.996 count as 1 in the comparisons.
        float Shown(string shape)
        {
            var face = figure.Node.FindBelow("M_Face")!.Get<MeshRenderer>()!;
            return MathF.Round(face.Morphs[face.Mesh!.Morphs.Index().Single(morph => morph.Item.Name == shape).Index], 2);
        }
    }

    [Fact]
    public async Task Whoever_leaves_and_comes_back_looks_no_further_aside()
    {
        await using var player = await Session.LoggedIn();
        var figure = await player.WaitFor(LiveFigure.Load(2));
        var eye = figure.Node.FindBelow("F_L_EYE")!.Transform;
        figure.IsAttentive = false;
        figure.Face.LooksAt = new Scenode("Aside").Transform;
        // A fixed point to the side, so that the eye should come to the same angle after each
        // return.
        figure.Face.LooksAt.LocalPosition = new(2, 1.3f, 1);
        await player.Wait(1);
        var first = eye.LocalRotation.Y;
        // Without this, an eye that does not move at all would pass the last comparison.
        Assert.NotEqual(0, first, 0.03f);
        // Three rounds let a small error that adds up on each return grow beyond the tolerance of
        // 0.01.
        for (var time = 0; time < 3; time++)
        {
            figure.Node.ActiveSelf = false;
            await player.Wait(0.1);
            figure.Node.ActiveSelf = true;
            await player.Wait(1);
        }
        Assert.Equal(first, eye.LocalRotation.Y, 0.01f);
    }

    [Fact]
    public async Task Whoever_comes_back_in_another_mood_has_left_her_tears_behind()
    {
        await using var player = await Session.LoggedIn();
        var figure = await player.WaitFor(LiveFigure.Load(2));
        figure.Face.Express("cry");
        await player.Wait(0.5);
        figure.Node.ActiveSelf = false;
        // Set while she is switched off, so no frame passes in which crying could fade into the
        // smile.
        figure.Face.Express("smile");
        figure.Node.ActiveSelf = true;
        await player.Wait(0.5);

        var face = figure.Node.FindBelow("M_Face")!.Get<MeshRenderer>()!;
        // Weights up to 0.01 count as not shown. Names without a dot are dropped before the
        // comparison, and sorting makes it independent of the order in the mesh.
        var shown = face.Mesh!.Morphs.Index().Where(morph => face.Morphs[morph.Index] > 0.01f).Select(static morph => morph.Item.Name);
        Assert.Equal(["brows.smile", "eyes.smile", "mouth.smile"], shown.Where(static name => name.Contains('.')).Order());
    }

    [Fact]
    public async Task Sitting_down_takes_longer_than_raising_a_hand()
    {
        await using var player = await Session.LoggedIn();
        var figure = await player.WaitFor(LiveFigure.Load(1));
        figure.Play("hip");
        await player.Wait(0.5);
        // No next state means that the blend has ended, so the height taken now is that of the
        // finished pose.
        Assert.Null(figure.Animator.Next());
        var standing = Height();

        figure.Play("sit");
        await player.Wait(0.5);
        var halfway = Height();
        await player.Wait(1);
        Assert.Null(figure.Animator.Next());
        // The last height is read here, when she is seated. Halfway must be at least 6 cm from
        // both ends: hips that sink from 0.9 to 0.5 would have to be between 0.56 and 0.84 after
        // 0.5.
        Assert.InRange(halfway, Height() + 0.06f, standing - 0.06f);

        float Height() => figure.Node.FindBelow("SK_Hips")!.Transform.Position.Y;
    }

    [Fact]
    public async Task Clips_that_are_handed_in_move_body_eyes_and_mouth_each_by_itself()
    {
        await using var player = await Session.LoggedIn();
        var figure = await player.WaitFor(LiveFigure.Load(2));
        var (walk, nod) = (await Clip("PCFs/PCF_02001"), await Clip("PCFs/PCF_02320"));

        figure.Motion.CrossFade(LAYER_BODY, walk, 0.1f);
        figure.Motion.SetFace(await Clip("PCs/PC_02/PC_02_Face_Expression_anger"), await Clip("PCs/PC_02/PC_02_Face_o"));
        figure.Motion.CrossFadeOnce(LAYER_BODY, nod, 0.1f, 0.2f);
        // The second nod is asked for while the first has hardly begun. Afterwards she must return
        // to the walk and not to the nod that was interrupted.
        figure.Motion.CrossFadeOnce(LAYER_BODY, nod, 0.1f, 0.2f);
        await player.Wait(0.5);
        Assert.Equal(("nod", "angry", Vowel.O), (Playing(), figure.Face.Eyes, figure.Face.Says));

        // The default expression reads back as null, and null for the mouth closes it. The body is
        // left alone and finishes its nod.
        figure.Motion.SetFace(await Clip("PCs/PC_02/PC_02_Face_Expression_default"), null);
        await player.Wait(3);
        Assert.Equal(("walk", null, Vowel.Closed), (Playing(), figure.Face.Eyes, figure.Face.Says));

        string Playing() => figure.Animator.CurrentClips().Single().Name;

        async Task<AnimationClip> Clip(string name) => (await player.WaitFor(
            ResourceLoader.AssetBundleLoadAsync<AnimationClip>($"Assets/AssetBundle/Graphics/Animations/{name}.anim")))!;
    }

    [Fact]
    public async Task A_heroine_has_at_least_three_ways_to_wait_each_a_loop_of_her_own_model()
    {
        await using var player = await Session.LoggedIn();
        for (var heroine = 1; heroine <= 8; heroine++)
        {
            var figure = await player.WaitFor(LiveFigure.Load(heroine));
            // The photo studio is left out here because its pose comes from the master data, which
            // is checked below.
            var waits = Enum.GetValues<IdlePlace>().Where(static place => place != IdlePlace.PhotoStudio)
                .Select(place => figure.IdleClip(place)).ToList();
            Assert.All(waits, static clip => Assert.True(clip.Loops, clip.Name));
            // Places may share a clip, so different clips are counted, not places.
            Assert.True(waits.Distinct().Count() >= 3, $"Heroine {heroine}");
            Assert.NotEqual(0, MasterData.GetPhotoPose(IdlePoses.Of(heroine, IdlePlace.PhotoStudio)));
            // Removed before the next one is loaded, so that eight figures do not pile up in the
            // scene.
            figure.Node.Destroy();
        }
    }

    /// <summary>
    /// Each row names a controller, the parameter and value that set off a reaction, and the clip
    /// that must then play.
    /// </summary>
    [Theory]
    [InlineData("Home", "4", 1, "giggle")]
    [InlineData("DressRoom", "Reaction", 2, "akimbo")]
    [InlineData("Communicate", "Reaction", 2, "nod")]
    [InlineData("Outing", "Normal", 1, "giftLiked")]
    public async Task A_place_keeps_the_heroine_asked_for_last_who_reacts_once(string scene, string parameter, int value, string clip)
    {
        await using var player = await Session.LoggedIn();
        var place = new Scenode("Place").Add<Nerith.Home.CharacterController>();
        // Both changes are asked for before either is awaited. Whichever loads first, only heroine
        // 5 may remain as a child.
        await player.WaitFor(Observable.Zip(place.Change(3), place.Change(5)));
        Assert.Equal(5, Assert.Single(place.Node.Children).Get<LiveFigure>()!.HeroineId);
        // Sits on the animator's own node, where the events of its clips arrive.
        var (animator, listener) = (place.Animator!, place.Animator!.Node.Add<Listener>());
        place.ChangeAnimator(await player.WaitFor(
            ResourceLoader.AssetBundleLoadAsync<AnimatorController>($"Assets/AssetBundle/Graphics/Controllers/{scene}")));

        animator.SetInt(parameter, value);
        await player.Wait(0.6);
        Assert.Equal(clip, animator.CurrentClips().Single().Name);
        // The parameter is set just once and not reset by the test; the animator must still be
        // back in Default with nothing to follow.
        await player.Wait(3.5);
        Assert.Equal(("Default", null), (animator.Current().Name, animator.Next()));
        // Of the four controllers only Outing's reaction reports its end, and it does so once.
        Assert.Equal(scene == "Outing" ? 1 : 0, listener.Calls);
    }

    [Fact]
    public async Task Every_character_card_and_enemy_of_the_master_data_has_its_pictures_and_model()
    {
        await using var player = await Session.LoggedIn();
        // Collects addresses by the same path rules as the game. D2 pads an enemy's number to two
        // digits: 7 becomes MOB_07/MOB_07.png.
        string[] addresses =
        [
            .. MasterData.GetMCharacterAll().SelectMany(character => (string[])
            [
                AssetPath.ToCharacterTexturePath(character.Id, character.Id),
                AssetPath.ToEditCharacterTexturePath(character.Id, character.Id),
                AssetPath.ToCharacterFtTexturePath(character.Id),
                AssetPath.ToCharacterFaceIconTexturePath(character.HeroineId),
                AssetPath.ToCharacterNameTexturePath(character.HeroineId),
                AssetPath.ToAssetBundlePath($"Graphics/Prefabs/{character.PrefabName}.prefab"),
            ]),
            .. MasterData.GetMCardAll().SelectMany(card => (string[])
            [
                AssetPath.ToEditCardTexturePath(card.Id, card.Id),
                AssetPath.ToResultCardTexturePath(card.Id, card.Id),
                AssetPath.ToFullCardTexturePath(card.Id, true),
            ]),
            .. MasterData.GetMBattleEnemyViewAll().SelectMany(enemy => (string[])
            [
                AssetPath.ToAssetBundlePath($"UI/Character/MOBs/MOB_{enemy.Id:D2}/MOB_{enemy.Id:D2}.png"),
                AssetPath.ToAssetBundlePath($"Graphics/Prefabs/{enemy.BattlePrefabPath}.prefab"),
            ]),
        ];
        // Assert.All passes on an empty list, so missing master data has to be caught first.
        Assert.NotEmpty(addresses);
        // Only looks the address up in the catalogue; nothing is loaded.
        Assert.All(addresses, address => Assert.NotEmpty(ResourceLoader.CatalogLocater!.Find(address, typeof(object))));
    }

    /// <summary>
    /// Counts the events that reach its node. No test calls Event directly, the playing animation
    /// does, so its name and its Timing parameter have to stay as they are.
    /// </summary>
    sealed class Listener : Component
    {
        public enum Timing { Finish }

        public int Calls { get; private set; }

        public void Event(Timing timing) => Calls++;
    }
}
