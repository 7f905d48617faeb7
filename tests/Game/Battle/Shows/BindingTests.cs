using Nerith.Battle;
using Nerith.SkillSystem;
using static Nerith.Battle.VirtualScenode;

namespace Nerith.Game.Tests.Battle;

public sealed class BindingTests
{
    const string Rehearsal = """
        <SceneTagBinder with="TagBinder" proponent="ours" opponent="theirs" universalNum="3">
          <Node name="MainCamera"/>
          <Node name="ours">
            <Node each="1..2" name="slot{each}">
              <Animator name="PC_0{each}"><AimConstraint name="SK_Head"/><Node name="SK_R_Weapon"/></Animator>
              <Node name="WEP_SW01_R"><ParentConstraint name="SK_ALL"/></Node>
            </Node>
            <Node name="center"/>
          </Node>
          <Node name="theirs">
            <Node name="thin"><Animator name="MOB_1"/></Node>
            <Node name="whole"><Animator name="MOB_2"/><Node name="plate"/><Node name="cursor"/></Node>
            <Node name="fix"/>
          </Node>
        </SceneTagBinder>
        """;

    [Fact]
    public async Task A_scene_without_a_battle_is_cast_by_its_names()
    {
        await using var player = await Session.Offline();
        var scene = Scan();

        var parts = scene.AsVirtualScenodeContainer(proponentIndex: 1, opponentIndex: 0);

        Assert.Equal(["PC_02", "slot2", "center", "MOB_2", "fix", "MainCamera"],
            new[] { ProponentCharacterMainAnimator, ProponentCharacterRoot, ProponentAllCenter, OpponentCharacterParent,
                    OpponentAllFix, MainCamera }
                .Select(tag => parts.Get<Scenode>(tag)!.Name));
        Assert.False(parts.Get<AimConstraint>(ProponentCharacterHead)!.Enabled);
        Assert.Same(scene.Node.Find("ours/slot2/PC_02/SK_R_Weapon")!.Transform,
            parts.Get<Scenode>(ProponentCharacterWeaponR)!.Below<ParentConstraint>()!.Sources.Single().Target);
        var (fix, thin) = (scene.Node.Find("theirs/fix"), scene.Node.Find("theirs/thin"));
        Assert.Equal([OpponentAllFix, Prefab, None], [scene.Get(fix, null), scene.Get(thin, scene.Node), scene.Get(thin, null)]);

        scene.Tags[^1] = (Universal, scene.Node);
        scene.ResetTag();
        Assert.Equal([scene.Node, null, null], scene.Tags.Where(row => row.Tag == Universal).Select(row => row.Node));
        Assert.Null(scene.Get(OpponentCharacterParent, 1));
        Assert.Contains("みつりません", Assert.Single(Logged.TakeErrors()));
    }

    [Fact]
    public async Task A_binding_that_fails_does_not_affect_the_others()
    {
        await using var player = await Session.Offline();
        var parts = Scan().AsVirtualScenodeContainer(0, 0);
        var show = Snippet.Read("""
            <ReferenceBinder with="Director">
              <asset><AnimationStateTrack name="states"/><TransformMoveTrack name="head"/><ActivationTrack name="own"/></asset>
              <trackBindings>
                <TrackBinding trackName="nothing" tag="Root"/>
                <TrackBinding trackName="states" tag="ProponentCharacterParts"/>
                <TrackBinding trackName="head" tag="ProponentCharacterParent" path="SK_Head"/>
                <TrackBinding trackName="own" tag="Prefab" path="lens"/>
              </trackBindings>
              <clipBindings>
                <ClipBinding exposedName="nobody" tag="TargetRoot"/>
                <ClipBinding exposedName="aim" tag="OpponentCharacterParent"/>
              </clipBindings>
              <bindings>
                <Binding path="lens" componentType="VirtualCamera" propertyName="LookAt" tag="OpponentCharacterParent"/>
                <Binding path="lens" componentType="VirtualCamera" propertyName="Follow" tag="TargetRoot"/>
              </bindings>
              <VirtualCamera name="lens" follow="."/>
            </ReferenceBinder>
            """).Instantiate();
        var (director, lens) = (show.Get<Director>()!, show.Below<VirtualCamera>()!);

        show.Get<ReferenceBinder>()!.ResolveDynamicReferences(parts);

        Assert.Equal([null, parts.Get<Transform>(ProponentCharacterHead), lens.Node], director.Asset!.Outputs.Select(track => track.Bound));
        Assert.Same(parts.Get<Scenode>(OpponentCharacterParent), director.Resolve("aim"));
        Assert.Equal((parts.Get<Transform>(OpponentCharacterParent), null), (lens.LookAt, lens.Follow));
    }

    [Theory]
    [InlineData("VirtualCamera", "LookAt", true)]
    [InlineData("VirtualCamera", "Path", false)]
    [InlineData("Transform", "LocalPosition", false)]
    [InlineData("System.IO.FileInfo", "FullPath", false)]
    [InlineData("ParentConstraint", "Source", false)]   // allowed, but not on that node
    public async Task A_download_can_set_only_the_fields_that_are_meant_for_it(string type, string field, bool isSet)
    {
        await using var player = await Session.Offline();
        var show = Snippet.Read("""<Node><VirtualCamera name="lens"/></Node>""").Instantiate();
        var binding = new Binding { Tag = Prefab, Path = "lens", ComponentType = type, PropertyName = field };

        Assert.Equal(isSet, binding.Resolve(show, new VirtualScenodeContainer()));
    }

    [Fact]
    public async Task Beginning_anew_forgets_the_parts_of_the_timeline_before()
    {
        await using var player = await Session.Offline();
        var (root, target) = (new Scenode("root"), new Scenode("target"));
        var parts = new VirtualScenodeContainer(fresh => fresh.Set(Root, root));
        parts.Set(OpponentCharacterParent, target);

        parts.Init();

        Assert.Equal((root, null), (parts.Get<Scenode>(Root), parts.Get<Scenode>(OpponentCharacterParent)));
    }

    [Theory]
    [InlineData("PC_WEPSW_01500", 2, "PC_WEPSP_01500")]
    [InlineData("PC_WEPSP_BI", 2, "PC_WEPSP_BI")]
    [InlineData("PC_WEPSW_01500", 0, "PC_WEPSW_01500")]
    public void An_opponents_motion_fits_the_weapon(string motion, int weapon, string played) =>
        Assert.Equal(played, ShowPaths.ForWeapon(motion, weapon));

    static SceneTagBinder Scan()
    {
        var scene = Snippet.Read(Rehearsal).Instantiate().Get<SceneTagBinder>()!;
        scene.ResetTag();
        return scene;
    }
}
