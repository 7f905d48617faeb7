/*
 * Walks the growth board of a character: choosing nodes, releasing them for items, and reaching
 * the board from the home, a mission or the tutorial. Rich or a seed of its own prepares the
 * account on the server, the session opens the game, and Choose brings a node into view and taps
 * it before the release button is used. After a release the tests wait until the presenter is no
 * longer releasing, then compare the view's data, LocalUser and the server's account through
 * Backstage. PathTo and CellOf turn master data into the things to tap.
 */
using System.Numerics;
using Nerith.Game.Tests.Battle;
using Nerith.Game.Tests.Quests;
using Nerith.HeartScope;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.TutorialDefine;
using static Nerith.Master.MasterData0.Types;
using static Nerith.Master.MasterData2.Types;
using static Nerith.Robot.TestPlayer;

namespace Nerith.Game.Tests.Boards;

public sealed class BoardTests
{
    /// <summary>
    /// Serves both as character id and as heroine id in the checks below.
    /// </summary>
    const int Riese = 1;

    /// <summary>
    /// Looked up afresh at each use, because screens are closed and built again during a test. It
    /// is valid only while the board is open, and so is Presenter, which goes through it.
    /// </summary>
    static HeartScopeView View => Scenes.FindFirst<HeartScopeView>()!;

    static HeartScopePresenter Presenter => View.Node.Get<HeartScopePresenter>()!;

    [Fact]
    public async Task A_path_lights_up_and_gives_what_its_nodes_promise()
    {
        await using var player = await Session.AtHome(Rich);
        await player.Tap("growupToggle");
        await player.WaitForFront<StrengthenPortalView>();
        await player.Screenshot("board/portal");
        await player.Tap("heartScopeButton");
        await player.WaitForFront<HeartScopeCharaSelectView>();
        await player.Tap(CellOf(Riese));
        await player.Screenshot("board/select");
        await player.Tap("decisionButton");
        await player.WaitForFront<HeartScopeView>();
        await player.Screenshot("board/fresh");

        // Straight to the heroine's voice, asked for the first step only.
        var path = PathTo(eRewardTypes.Voice);
        // The last step is left out because it gives the voice. The steps before it raise a value
        // of the character, which Raises names and the panel announces.
        foreach (var row in path[..^1])
        {
            var before = View.Data.CharacterData.ValueOf(row.Raises());
            await Choose(player, row);
            await player.Read($"+{row.RewardQuantity}");
            if (row == path[0])
            {
                await player.Screenshot("board/chosen");
                await player.Tap("releaseButton");
                await player.Read("を消費してマスを解放しますか？");
                await player.Screenshot("board/confirm");
                await player.Tap("ok");
                // The film starts only once the node counts as opened, so it shows the release and
                // not the wait for the server.
                await player.WaitFor(() => View.GetNode(row.NodeId)!.IsOpened, "its light");
                await player.Film("units/board/release", every: 0.2, columns: 3);
            }
            else
            {
                // Tapped only while skipping is off, since a second tap would turn it off again.
                // With it on, the release button acts without the question.
                if (!View.NodeDetail.IsSkipped)
                    await player.Tap("skipToggle");
                await player.Tap("releaseButton");
                await player.Screenshot("board/answer");
            }
            // The new value may be read, and the next node chosen, only after the release has run
            // to its end.
            await player.WaitFor(static () => !Presenter.IsReleasing, "the release");
            Assert.Equal(before + row.RewardQuantity, View.Data.CharacterData.ValueOf(row.Raises()));
        }
        await Choose(player, path[^1]);
        await player.Screenshot("board/voice-chosen");
        await player.Tap("releaseButton");
        await player.WaitForFront<HeartScopeReleaseView>();
        await player.Wait(1.5);
        await player.Screenshot("board/voice");
        await player.Tap("inspectButton");
        await player.Confirm("押すと再生します");
        await player.Tap("closeButton");
        await player.WaitForFront<HeroineExpGetView>();
        await player.Wait(2.5);
        await player.Screenshot("board/experience");
        await player.Tap("closeButton");
        await player.WaitFor(static () => !Presenter.IsReleasing, "her level");

        Assert.Equal(200, LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(Riese)!.Exp);
        // The client's copy of the character has to match the server's after the whole series of
        // releases.
        Assert.Equal(Backstage.Own(static account => account.Character(Riese)), LocalUser.Instance.GetTUserCharacterInventoryByCharaId(Riese));
        await player.BackTo<HeartScopeCharaSelectView>();
        // The counter leaves out the start node, just as PathTo does, so the length of the path is
        // the number of released nodes.
        await player.Read($"{path.Length} / 127");
        await player.BackTo<StrengthenPortalView>();
    }

    [Fact]
    public async Task The_home_opens_it_again_to_be_dragged_and_zoomed_and_nothing_is_released_without_hearts()
    {
        await using var player = await Session.In(SceneType.Main, static account =>
        {
            Travel.Before(301)(account);
            // Opens nodes 1 to 44 directly on the server, which makes 45 the next within reach and
            // leaves 128 far out of it.
            foreach (var row in account.Realm.Master.Rows<MHeartScope>().Where(static row => row is { CharacterId: 2, NodeId: <= 44 }))
                GrowthBoard.Release(account.Character(2)!, row);
            // Comes last, so that items handed out by the steps before are emptied too.
            account.Items.ToList().ForEach(static item => item.Quantity = 0);
        }, static arguments =>
        {
            arguments.AddSubView(Nerith.Home.HomeManager.RestoreView.Character_HeartScope);
            arguments.AddHeartScopeCharacterID(2);
            arguments.AddHeartScopeNodeID(7);
        });
        await player.WaitForFront<HeartScopeView>();
        Assert.Equal((2, 7), (View.Data.CharacterID, View.Data.NodeID));
        await player.Screenshot("board/grown");

        // The centre is noted before zooming and serves twice: the wheel may shift it by less than
        // 1, and the drag is then measured against the same point.
        var content = View.Node.Below<PinchScaleManager>()!;
        var position = content.ScalingCenter;
        for (var turn = 0; turn < 12; turn++)
            await player.WheelAt(700, 400, 1);
        await player.Screenshot("board/far");
        // Twelve turns go further than the board can shrink, so the scale rests exactly on its
        // lower limit of 0.5.
        Assert.Equal(0.5f, content.Transform.LocalScale.X);
        Assert.True(Vector2.Distance(position, content.ScalingCenter) < 1, "The wheel has scrolled the board.");
        await player.DragAt(700, 400, -80, 0);
        Assert.True(content.ScalingCenter.X < position.X - 50);
        await player.Wait(2);
        // Fingers moving from 100 to 300 apart ask for three times the scale, 0.5 to 1.5, but the
        // check allows no more than 1.
        await player.PinchAt(700, 400, from: 100, to: 300);
        await player.Wait(0.5);
        Assert.InRange(content.Transform.LocalScale.X, 0.8f, 1);
        // None of the gestures may have been taken for a tap on a node.
        Assert.Null(View.NodeDetail.NodeData);

        await Choose(player, View.Data.NodeAt(128)!);
        Assert.False(View.NodeDetail.ReleaseButton.Interactable);
        await player.Screenshot("board/out-of-reach");
        // The panel of the unreachable node is closed before another node is chosen.
        await player.Tap("cancelButton");
        await Choose(player, View.Data.NodeAt(45)!);
        await player.Tap("releaseButton");
        // The question is still asked without any hearts. The shortage is reported only after
        // agreeing, and the node must stay closed.
        await player.Confirm("を消費して", "ok");
        await player.Read("ハートが足りません");
        Assert.False(View.GetNode(45)!.IsOpened);
    }

    [Fact]
    public async Task Keys_go_from_a_node_into_its_panel_and_return_to_the_node()
    {
        await using var player = await Session.In(SceneType.Main, Rich, static arguments =>
        {
            arguments.AddSubView(Nerith.Home.HomeManager.RestoreView.Character_HeartScope);
            arguments.AddHeartScopeCharacterID(Riese);
        });
        await player.WaitForFront<HeartScopeView>();
        await player.Wait(1);
        await player.Press(Key.Enter);
        await player.Wait(0.6);
        var first = View.Chosen!;
        // The panel opens with its cancel button selected, so a second Enter closes it and hands
        // the selection back to the node.
        Assert.Equal("cancelButton", KeysAt);
        await player.Picture("keys/board");
        await player.Press(Key.Enter);
        await player.Wait(0.6);
        Assert.Equal(first.Node.Name, KeysAt);

        // Each node takes the same three presses, and the question.
        for (var round = 0; round < 2; round++)
        {
            await player.Press(Key.Enter);
            await player.Wait(0.6);
            // Kept in a variable, because the checks after the release are about this node,
            // whatever is chosen by then.
            var node = View.Chosen!;
            await player.Press(Key.Down);
            await player.Frames(2);
            Assert.Equal("releaseButton", KeysAt);
            await player.Press(Key.Enter);
            await player.ChooseByKeys("ok");
            await player.WaitFor(() => node.IsOpened && !Presenter.IsReleasing, "the release");
            await player.Wait(0.5);
            Assert.Equal(node.Node.Name, KeysAt);
            // The second round is the last and needs no further node.
            if (round == 0)
                await GoToNext(node);
        }

        // Tries the four arrows in turn. A closed node that can be used ends the search with the
        // selection on it; otherwise the opposite arrow goes back before the next try.
        async Task GoToNext(HeartScopeNode from)
        {
            foreach (var (there, back) in new[] { (Key.Up, Key.Down), (Key.Right, Key.Left), (Key.Down, Key.Up), (Key.Left, Key.Right) })
            {
                await player.Press(there);
                await player.Frames(4);
                if (Selection.Current?.Node.Get<HeartScopeNode>() is { IsOpened: false, IsInteractable: true })
                    return;
                await player.Press(back);
                await player.Frames(4);
            }
            Assert.Fail($"No arrow leads from {from} to the next node.");
        }
    }

    [Fact]
    public async Task The_guide_leads_to_the_first_release_and_the_next_battle_has_it_and_a_forged_weapon()
    {
        await using var player = await Outset.InChapter(1, static account =>
        {
            Rich(account);
            // Cleared after Rich has run, so that the flag is off whatever the earlier steps set.
            account.User.TutorialFlags &= ~BitOf(eTutorialIds.IVREL_MASS_RELEASE_21);
        });
        await player.WaitForFront<QuestSelectView>();
        // Asks the server's account for the attack of the first unit in deck 1, so each call
        // reflects the node and the weapon gained up to then.
        static int Strength() => Backstage.Own(static account => account.Units.Unit(account.Decks[1, 0]).Atk);
        var before = Strength();

        MissionUtility.GoToHeartScopeView(Riese);
        // Both conditions are needed: the flag says that the lesson has been learnt, the view that
        // the guide has led back to where it began.
        var pointed = await player.ObeyGuide(static () =>
            TutorialFlag.Instance.IsFlag(eTutorialIds.IVREL_MASS_RELEASE_21) && MainCanvas.Instance.CurrentView is QuestSelectView);
        // Riese fights with her sword, so the node raises her physical attack.
        Assert.Equal(["icon", "decisionButton", "node7", "releaseButton", "ok"], pointed);
        await player.WaitForFront<QuestSelectView>();
        var taught = Strength();
        Assert.True(taught > before);

        MainCanvas.AddWeaponCreateView();
        await player.WaitForFront<WeaponCreateViewNew>();
        await player.Tap("recipe102");
        await player.Tap("createButton");
        await player.Confirm("この武器を作成します", "okButton");
        await player.Confirm("作成完了", "closeButton");
        await player.BackTo<QuestSelectView>();
        // The highest id belongs to the weapon forged last.
        var forged = LocalUser.Instance.GetTUserWeaponInventoryAll().MaxBy(static weapon => weapon.Id)!;
        // Equips the weapon in the server's deck and not through the screens. It has to happen
        // before the party is opened for the battle.
        Backstage.Change(Backstage.OwnCode, account => account.Decks[1, 0].MainUserWeaponInventoryId = forged.Id);

        await player.OpenParty(102);
        await player.Tap("battleButton");
        await player.WaitForTurn();
        // The battle must start with the strength that the server computes, including the released
        // node and the forged weapon.
        Assert.Equal(Strength(), Fighting.Context.Status.Friends.Statuses.First().Params.PATK.BaseValue);
        Assert.True(Strength() > taught);
    }

    [Fact]
    public async Task A_mission_leads_to_the_board_and_an_episode_read_from_it_leads_back()
    {
        // Assigned by the seed while the session opens, so it can be used only after that line.
        MHeartScope episode = null!;
        await using var player = await Session.AtHome(account =>
        {
            Rich(account);
            var rows = account.Realm.Master.Rows<MHeartScope>();
            episode = rows.First(static row => row.RewardType == (int)eRewardTypes.Scenario);
            // The character has to be owned before the release below, which needs an existing
            // entry.
            account.Give(eRewardTypes.Character, episode.CharacterId, 1);
            account.Give(eRewardTypes.Item, episode.ConsumeId, 1);
            // Opens just the first neighbour of the episode's node. That is enough to bring it
            // within reach without walking the whole path.
            GrowthBoard.Release(account.Character(episode.CharacterId)!,
                rows.First(row => row.CharacterId == episode.CharacterId && row.NodeId == episode.RelationSphereBoardIdArray[0]));
        });
        await player.Tap("missionButton");
        await player.WaitForFront<Nerith.UI.MissionView>();
        MasterData.MissionTransition(eMissionCategory.UnlockSphere);
        await player.WaitForFront<HeartScopeCharaSelectView>();
        await player.Tap(CellOf(episode.CharacterId));
        await player.Tap("decisionButton");
        await player.WaitForFront<HeartScopeView>();
        await Choose(player, episode);
        await player.Tap("releaseButton");
        await player.Confirm("を消費して", "ok");
        await player.WaitForFront<HeartScopeReleaseView>();
        await player.Wait(1.5);
        await player.Screenshot("board/episode");

        await player.Tap("inspectButton");
        await player.Tap("confirmButton");
        await player.SkipScenario();
        // The view is tested first, because Presenter can be asked for only while the board is
        // open. IsDrawn then makes sure that the board has been built again after the episode.
        await player.ObeyGuide(static () => MainCanvas.Instance.CurrentView is HeartScopeView && Presenter.IsDrawn);
        Assert.Equal((episode.CharacterId, episode.NodeId), (View.Data.CharacterID, View.Data.NodeID));
    }

    /// <summary>
    /// Finds the cell by its data and not by its position. Cells holding something else give null
    /// and are passed over, and First throws if the character is not listed.
    /// </summary>
    static string CellOf(int characterId) => Scenes.FindFirst<HeartScopeCharaSelectView>()!.ListManager.ElementList
        .First(cell => (cell.Data as CharacterData)?.Character_ID == characterId).Node.Name + "/icon";

    /// <summary>
    /// Starts from the state before quest 301 and adds 30 of each item: the materials for weapon
    /// 102, which the forging test uses up, and four more that pay for nodes.
    /// </summary>
    static void Rich(Account account)
    {
        Travel.Before(301)(account);
        foreach (var item in account.Realm.Master.Get<MWeapon>(102).Materials().Select(static material => material.Id).Concat([500, 501, 502, 600]))
            account.Give(eRewardTypes.Item, item, 30);
    }

    static async Task Choose(TestPlayer player, MHeartScope row)
    {
        // The pauses let panels and scrolling settle. Reveal must come before the tap, since a
        // node outside the visible part of the board cannot be hit.
        await player.Wait(0.3);
        View.Reveal(View.GetNode(row.NodeId)!);
        await player.Tap($"node{row.NodeId}");
        await player.Wait(0.3);
    }

    /// <summary>The shortest way from the start, without that.</summary>
    static MHeartScope[] PathTo(eRewardTypes reward)
    {
        // A breadth-first search from node 1. Shorter ways leave the queue before longer ones, so
        // the first to end at the reward is a shortest one. Nodes may be visited again, which
        // costs time but does not change the length found.
        var ways = new Queue<MHeartScope[]>([[View.Data.NodeAt(1)!]]);
        // The pattern matches whatever is dequeued, so the loop ends by the return inside it. The
        // reward therefore has to be on the board.
        while (ways.Dequeue() is var way)
        {
            if (way[^1].RewardType == (int)reward)
                return way[1..];
            foreach (var next in way[^1].RelationSphereBoardIdArray)
                ways.Enqueue([.. way, View.Data.NodeAt(next)!]);
        }
        return [];
    }
}
