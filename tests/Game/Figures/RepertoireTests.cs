/*
 * Checks that models, controllers, clips, faces and weapons hold the names by which code and
 * master data look for them. Each test logs in a session and goes through rows of master data,
 * loading the live figure of each heroine and destroying it before the next. Names are kept as
 * lists parted by spaces, and the Assert helpers at the end split them and report what is missing.
 * AssertPlays is the broadest of these: it puts a controller on an animator and follows its
 * states, transitions, clips and faces. One test stands apart and watches the weights of the
 * eyelids over several frames.
 */
using Nerith.Figures;
using Nerith.Motion;
using static Nerith.General.FacialDefine;

namespace Nerith.Game.Tests;

/// <summary>Whatever code or master data names of a figure is there, for every one of them.</summary>
public sealed class RepertoireTests
{
    const string Graphics = "Assets/AssetBundle/Graphics/";

    /// <summary>
    /// These may lie at any depth, since AssertNodes searches with FindBelow. Monsters need just
    /// this list, heroines the next one as well.
    /// </summary>
    const string OfAll = "Top_Null SK_ALL SK_Skeleton SK_Head Face SK_L_Hand SK_R_Hand SK_L_Weapon SK_R_Weapon GaugeLocator CursorLocator";

    const string OfHeroines = "SK_Neck SK_Spine01 Offset_SK_Neck Offset_SK_Head F_L_EYE F_R_EYE Offset_F_L_EYE Offset_F_R_EYE "
        + "F_Snm_Target F_Attach_Effect_WING M_Face";

    [Fact]
    public async Task Every_model_has_the_nodes_that_scenes_look_for()
    {
        await using var player = await Session.LoggedIn();
        foreach (var character in MasterData.GetMCharacterAll())
        {
            var figure = await player.WaitFor(LiveFigure.Load(character.Id));
            AssertNodes(figure.Node, $"{OfAll} {OfHeroines}");
            // Find goes by path, as the long chain below shows, so these three must hang directly
            // under the root, and the face at the end of exactly that chain.
            Assert.All(["LookAtTarget", "GO_L_Weapon", "GO_R_Weapon"], name => Assert.NotNull(figure.Node.Find(name)));
            Assert.NotNull(figure.Animator.Node.Find("Top_Null/SK_ALL/SK_Skeleton/SK_Hips/SK_Spine01/SK_Spine02/SK_Neck/SK_Head/Face"));
            // The id has at least two digits: heroine 1 needs a name that ends with "_PC01_Face".
            Assert.EndsWith($"_PC{character.HeroineId:D2}_Face", figure.Properties!.FaceMaterial.Name);
            figure.Node.DestroyNow();
        }
        // Several enemies can share a prefab, so each path is loaded once.
        foreach (var path in MasterData.GetMBattleEnemyViewAll().Select(enemy => enemy.BattlePrefabPath).Distinct())
        {
            var monster = (await Load<Scenode>(player, $"Prefabs/{path}.prefab")).Instantiate();
            // The second part of the path names both the folder and the file of the controller, so
            // a path needs at least one slash.
            var name = path.Split('/')[1];
            Assert.Contains("MOB", monster.Name);
            AssertNodes(monster, OfAll);
            var controller = await Load<AnimatorController>(
                player, $"Animations/MOBs/{name}/BTL_{name}_AnimatorController.overrideController");
            AssertPlays(monster.Below<Animator>()!, controller, "Idle Damage Damage0", "Damage Dead");
        }
    }

    /// <summary>Lids that go further leave the face, which changes from closed eyes to open ones with a blink.</summary>
    [Fact]
    public async Task Lids_that_are_down_go_no_further_with_a_blink()
    {
        await using var player = await Session.LoggedIn();
        var figure = await player.WaitFor(LiveFigure.Load(MasterData.GetMCharacterAll()[0].Id));
        var face = figure.Node.Below<FigureFace>()!;
        // The shape "blinkLeft" is read from this same mesh and must exist there too.
        var skin = figure.Node.AllBelow<MeshRenderer>().First(static mesh => mesh.Mesh!.Morphs.Any(static morph => morph.Name == "eyes.closed"));
        // Half a second lets the lids close fully. The expression is then taken back and the blink
        // begun at once, so that opening and blinking overlap.
        face.Express("closed");
        await player.Wait(0.5);
        face.Express(null);
        face.BlinkNow();
        var down = new List<float>();
        for (var frame = 0; frame < 12; frame++)
        {
            await player.Frames(1);
            // Both shapes lower the lid, so their sum tells how far it is down: 0.8 and 0.8
            // together would be 1.6, well past closed.
            down.Add(Shown("eyes.closed") + Shown("blinkLeft"));
        }
        // The lower bound shows that the lids really were down while the frames were counted;
        // without it, a face that never closed its eyes would pass.
        Assert.InRange(down.Max(), 0.9f, 1.01f);

        float Shown(string shape) => skin.Morphs[skin.Mesh!.Morphs.ToList().FindIndex(morph => morph.Name == shape)];
    }

    /// <summary>
    /// The heroine's id is put into the address: for 3, {0:D2} gives 03 and {0:000} gives 003. The
    /// last address has no place for it, so all heroines share that controller. The lists name the
    /// least a controller must have; more states and parameters are allowed.
    /// </summary>
    [Theory]
    [InlineData("Animations/PCs/PC_{0:D2}/BTL_PC_{0:D2}_AnimatorController.overrideController", "Idle Damage Damage0 DownLoop",
        "DamageNormal DamageCritical Damage Down Run Idle IdleFNT IdleBAD Face_Idle")]
    [InlineData("Animations/PCs/Home/PC_{0:D2}/PC_{0:D2}_HomeController.controller", "Default",
        "LookAt Default InteractMode IsEvenPosition Reaction IsAction BlinkAction Blink IdleWait IsLipSyncing 1 2 3")]
    [InlineData("Animations/PCs/DressRoom/PC_{0:D2}_DressRoomOverrideController.overrideController", "Default",
        "CharacterId HeroineId Reaction IsLipSyncing")]
    [InlineData("Animations/PCs/Communicate/PC_{0:000}.controller", "Default Auto1 Auto2",
        "AutoMouth BlinkTimer BlinkAction Heroine HeroineLV Reaction ReactionLowNum ReactionMiddleNum ReactionHighNum Reacting LongWait "
        + "LookAtBlend InteractMode VoiceID VoiceKind WaitTimer")]
    [InlineData("Animations/PCs/Dating/{0:000}.controller", "Default", "Low Normal Favorite")]
    [InlineData("Motions/SimpleAnimatorController.controller", "Clip0 Clip1 ClipBase", "use_clip_base")]
    public async Task Every_heroine_can_do_what_a_scenes_controller_asks(string address, string states, string parameters)
    {
        await using var player = await Session.LoggedIn();
        foreach (var heroine in MasterData.GetMHeroineAll())
        {
            var figure = await player.WaitFor(LiveFigure.Load(heroine.Id));
            AssertPlays(figure.Animator, await Load<AnimatorController>(player, string.Format(address, heroine.Id)), states, parameters);
            figure.Node.DestroyNow();
        }
    }

    [Fact]
    public async Task Every_motion_and_face_of_the_tables_is_one_that_every_heroine_has()
    {
        await using var player = await Session.LoggedIn();
        // Groups the addresses by the path of the clip that the catalog finds for them. Addresses
        // without a clip gather under the key null, which a lookup allows, and are named in the
        // message below. Faces whose names start with "Free" are left out.
        var addresses = MasterData.GetMAnimationAllDatas().Select(row => $"{Graphics}Animations/{row.filePath}")
            .Concat(from heroine in MasterData.GetMHeroineAll()
                    from face in MasterData.GetMScenarioFacialStatusAll().Where(face => !face.ClipName.StartsWith("Free"))
                    select $"{Graphics}Animations/PCs/PC_{heroine.Id:D2}/PC_{heroine.Id:D2}_Face_{face.ClipName}.anim")
            .ToLookup(address => RemoteAssets.Catalog!.Find(address, typeof(AnimationClip)).FirstOrDefault()?.Path);
        Assert.True(!addresses.Contains(null), $"Repertoire.txt lacks {string.Join(' ', addresses[null].Select(Path.GetFileName))}");
        var clips = new List<AnimationClip>();
        // One address stands for all that lead to the same clip, so each clip is loaded once and
        // then tried on every heroine.
        foreach (var same in addresses)
            clips.Add((await player.WaitFor(ResourceLoader.AssetBundleLoadAsync<AnimationClip>(same.First())))!);

        foreach (var heroine in MasterData.GetMHeroineAll())
        {
            var figure = await player.WaitFor(LiveFigure.Load(heroine.Id));
            var faces = new List<AnimationClip?>();
            // The faces arrive through callbacks in no set order, so the test waits for their
            // number. Nothing after this relies on which face belongs to which tag.
            foreach (var tag in Enum.GetValues<eFacialTags>())
                Routine.Start(FacialManager.Instance.LoadAnimationClip(heroine.Id, tag, faces.Add));
            await player.WaitFor(() => faces.Count == Enum.GetValues<eFacialTags>().Length, "her faces");
            Assert.All(clips.Concat(faces), clip =>
            {
                Assert.NotNull(figure.Animator.Resolve(clip!));
                AssertKnown(figure.Face, clip!.Expression);
            });
            figure.Node.DestroyNow();
        }
    }

    [Fact]
    public async Task Every_weapon_lies_in_the_hands_of_every_heroine_of_its_kind()
    {
        await using var player = await Session.LoggedIn();
        foreach (var heroine in MasterData.GetMHeroineAll())
        {
            var figure = await player.WaitFor(LiveFigure.Load(heroine.Id));
            figure.Transform.Position = new(10, 0, 0);
            // Only weapons of the heroine's own type are tried on her.
            foreach (var weapon in MasterData.GetMWeaponAll().Where(weapon => weapon.WeaponType == heroine.WeaponType))
            {
                await player.WaitFor(figure.Arm(weapon));
                await player.Frames(2);
                var shown = Assert.Single(figure.Node.Below<Wielded>()!.Node.AllBelow<MeshRenderer>());
                Assert.Equal(figure.Style, shown.Node.Name);
                // The weapon's mesh must be moved by bones of her own skeleton, and none of them
                // may lie under the Wielded node; otherwise it would not follow her hands.
                Assert.All(shown.Bones, bone => Assert.True(bone.IsBelow(figure.Animator.Node) && bone.Above<Wielded>() is null));
                // Hidden, the weapon must no longer be found below her at all. It is shown again
                // before the next one is handed over.
                figure.Properties!.ShowWeapon(false);
                Assert.Null(figure.Node.Below<Wielded>());
                figure.Properties.ShowWeapon(true);
                // Types numbered above Spear must also have a prefab ending in "_L"; for the
                // others nothing is asked.
                Assert.True(weapon.WeaponType <= (int)eWeaponType.Spear
                    || ResourceLoader.IsExistAddress<Scenode>($"{Graphics}Prefabs/WEPs/{weapon.PrefabName}_L.prefab"));
            }
            figure.Node.DestroyNow();
        }
    }

    static async Task<T> Load<T>(TestPlayer player, string path) where T : class =>
        (await player.WaitFor(ResourceLoader.AssetBundleLoadAsync<T>(Graphics + path)))!;

    static void AssertNodes(Scenode model, string names) =>
        Assert.All(names.Split(' '), name => Assert.True(model.FindBelow(name) is not null, $"{model} lacks {name}"));

    /// <summary>
    /// No expression at all is fine. Otherwise it must be the name of a vowel or one of this face's
    /// own expressions.
    /// </summary>
    static void AssertKnown(FigureFace face, string? expression) =>
        Assert.True(expression is null || Enum.TryParse<Vowel>(expression, out _) || face.Expressions.Contains(expression), expression);

    static void AssertPlays(Animator animator, AnimatorController controller, string states, string parameters)
    {
        // The controller must be in place before ClipOf is asked below, as the animator answers
        // for its current one.
        animator.Controller = controller;
        var known = controller.Parameters.ConvertAll(parameter => parameter.Name);
        Assert.Empty(parameters.Split(' ').Except(known));
        Assert.Empty(states.Split(' ').Except(controller.Layers.SelectMany(layer => layer.States).Select(state => state.Name)));
        // A transition must lead to a state of its own layer, so a state of that name in another
        // layer does not help. Conditions may use only parameters that the controller declares.
        foreach (var layer in controller.Layers)
            foreach (var way in layer.States.SelectMany(state => state.Transitions).Concat(layer.Anywhere))
            {
                Assert.NotNull(layer.Find(way.To));
                Assert.Empty(way.When.Select(condition => condition.Parameter).Except(known));
            }
        // The states Clip0 and Clip1 wait for clips that are handed in.
        foreach (var state in controller.Layers[0].States.Where(state => state.Name is not ("Clip0" or "Clip1")))
        {
            // A state with a blend is checked clip by clip at each of its points, any other by its
            // single clip. Only the first layer is checked in this way.
            Assert.All(state.Blend?.Points.Select(point => point.Clip) ?? [state.Clip!], clip => Assert.NotNull(animator.ClipOf(clip)));
            foreach (var face in state.Behaviours.OfType<ShowFace>())
                AssertKnown(animator.Node.Get<FigureFace>()!, face.Expression);
        }
    }
}
