using Nerith.Battle;
using AppContext = Nerith.Battle.AppContext;
using AssetPath = Nerith.Battle.AssetPath;

namespace Nerith.Game.Tests.Battle;

public sealed class AssetStorageTests
{
    static readonly AssetPath Template = new(AssetStorageID.Resources, "Prefabs/MovieScreen");

    static IAssetManager Storages => AppContext.Active.Assets;

    [Fact]
    public void Ids_are_used_again_from_the_lowest()
    {
        var list = new IndexedList<string>();
        Assert.Equal([0, 1, 2, 3, 4], "abcde".Select(letter => list.Add($"{letter}")).ToList());
        list.Remove(3);
        list.Remove(1);
        list.Remove(1);
        Assert.Equal(["a", "c", "e"], list);
        Assert.Equal([1, 3, 5], "fgh".Select(letter => list.Add($"{letter}")).ToList());
        list.EnsureCapacity(4);
        Assert.Equal((6, 10), (list.Count, list.Capacity));
        list.Clear();
        Assert.Equal(0, list.Add("i"));
    }

    [Fact]
    public async Task Paths_are_those_under_which_the_content_is_offered()
    {
        await using var player = await Session.Offline();
        var path = AssetPathProvider.GetInstance();
        Assert.All<(AssetPath Made, string Wanted)>(
        [
            (path.ToNormalAttackPrefab(3, 2, 1), "Graphics/Prefabs/Skill/PC03_WEPSP_01100_1.prefab"),
            (path.ToNormalAttackPrefab(123, 6, 2), "Graphics/Prefabs/Skill/PC123_WEP_01100_2.prefab"),
            (path.ToWaitDirectorAllPrefab(1, 3, 2), "Graphics/Prefabs/BattleWait/PC_ALL_B/PC_ALL_WAIT_1_3_B.prefab"),
            (path.ToCharacterIconFaceTexture(12, Team.Enemy), "UI/Character/MOBs/MOB_12/MOB_12.png"),
            (path.ToStartWaveDirectorPrefab(5), "Scenario/StartWave/StartWavePC05/StartWavePC05.prefab")
        ], pair => Assert.Equal("Assets/AssetBundle/" + pair.Wanted, pair.Made.Path));
    }

    [Fact]
    public async Task A_path_has_one_handle_of_one_type_until_the_battle_ends()
    {
        await using var player = await Session.Offline();
        var handle = Storages.FindAsset<Scenode>(Template);
        Assert.Null(Storages.FindAsset<Texture>(Template));
        Assert.Same(handle, Storages.FindAsset<Scenode>(Template));
        AppContext.Dispose();
        Assert.NotSame(handle, Storages.FindAsset<Scenode>(Template));
    }

    [Fact]
    public async Task An_asset_stays_while_it_is_held_and_tells_those_who_still_wait()
    {
        await using var player = await Session.Offline();
        var handle = Storages.FindAsset<Scenode>(Template)!;
        var told = new List<string>();
        var kept = handle.HoldReferenceAsync(_ => told.Add("kept"));
        handle.HoldReferenceAsync(_ => told.Add("withdrawn")).Release();
        await player.WaitFor(() => handle.Status.State == AssetState.Loaded, "the load");
        Assert.Equal(["kept"], told);

        handle.Unload(force: false);
        Assert.NotNull(kept.Value);
        kept.Release();
        handle.Unload(force: false);
        Assert.Null(kept.Value);
    }

    [Fact]
    public async Task A_pool_hands_out_what_was_given_back_before_it_makes_more()
    {
        await using var player = await Session.Offline();
        var (pool, parent) = (Storages.FindPrefab(Template), new Scenode("parent"));
        var first = pool.GetCloneAsync(static _ => { }, parent.Transform);
        pool.GetCloneAsync(static _ => Assert.Fail("It was withdrawn."), parent.Transform).Release();
        await player.WaitFor(() => first.Value is not null, "the copy");
        var copy = Assert.Single(parent.Children);

        pool.Release(copy);
        Assert.False(copy.ActiveSelf);
        Assert.Same(copy, pool.GetClone(parent.Transform).Value);
        Assert.NotSame(copy, pool.GetClone(parent.Transform).Value);

        pool.Unload(force: false);
        Assert.NotNull(pool.GetPrefab());
        pool.Unload(force: true);
        await player.Frames();
        Assert.Empty(parent.Children);
    }
}
