using System.Numerics;
using Nerith.Game.Tests.Quests;
using Nerith.UI;
using static Nerith.Robot.TestPlayer;

namespace Nerith.Game.Tests;

/// <summary>Where keys begin in a window, and where arrows lead out of it.</summary>
public sealed class KeyPlacesTests
{
    [Fact]
    public async Task Back_at_the_title_keys_begin_at_the_picture_and_in_its_menu_at_the_first_entry()
    {
        await using var player = await Session.AtHome();
        await player.ChooseByKeys("menuButton");
        await player.ChooseByKeys("titleButton");
        await player.ChooseByKeys("btnOk");
        await player.WaitForTitle();
        await player.Wait(1);
        Assert.Equal("btnTapStart", KeysAt);
        await player.ChooseByKeys("toggleMenu");
        await player.Wait(1);
        Assert.Equal("btnLinkage", KeysAt);
    }

    [Fact]
    public async Task From_a_map_keys_come_to_the_header_beside_what_costs_and_keep_to_its_row()
    {
        await using var player = await Travel.OnStoryMap(Travel.Before(305));
        await Go(Key.Up, until: "caseSelectButton");
        await Go(Key.Right, until: "hardToggle");
        await player.Press(Key.Up);
        await player.Frames(2);
        Assert.Equal((true, false), (Selection.Current!.Node.Above<HeaderPresenter>() is not null, Selection.Current.Costs));
        await Go(Key.Left, until: "gachaToggle");
        foreach (var name in await Go(Key.Right, until: "menuButton"))
            Assert.DoesNotContain(name, (string[])["guideButton", "normalToggle", "hardToggle"]);

        async Task<List<string>> Go(Key key, string until)
        {
            var met = new List<string>();
            while (KeysAt != until)
            {
                Assert.True(met.Count < 12, $"{key} doesn't lead to {until}, but to {string.Join(", ", met)}.");
                await player.Press(key);
                await player.Frames(2);
                met.Add(KeysAt);
            }
            return met;
        }
    }

    [Fact]
    public async Task From_a_large_card_keys_go_up_to_the_header_and_not_to_a_far_corner()
    {
        await using var player = await Session.In(LevelManager.SceneType.Quest, Travel.Before(305));
        await player.WaitForFront<QuestPortalView>();
        await player.Press(Key.Up);
        await player.Wait(0.5);
        Assert.Equal("mainQuestButton", KeysAt);
        await player.Press(Key.Up);
        await player.Frames(2);
        Assert.EndsWith("Toggle", KeysAt);
        // The ring around it is not cut off at the picture's edge.
        await player.Wait(0.5);
        await player.Picture("keys/header");
        var ring = (Quadnode)Scenes.FindFirst<SelectionRing>()!.Transform;
        Assert.True(ring.ToScreen(ring.Rect.At(Vector2.One)).Y < Canvas.Picture.Y);
    }

    [Fact]
    public async Task Keys_pass_over_enemies_which_only_show_who_waits()
    {
        await using var player = await Outset.InChapter(2);
        await player.OpenParty(202);
        var enemies = Scenes.FindAll<ItemIcon>().Where(static icon => icon.Type == ItemIconType.Enemy).ToList();
        Assert.NotEmpty(enemies);
        Assert.DoesNotContain(enemies, static icon => icon.Button!.IsSelectable);
    }

    [Fact]
    public async Task The_side_menu_begins_anew_whenever_it_opens()
    {
        await using var player = await Session.AtHome();
        await player.ChooseByKeys("menuButton");
        await player.ChooseByKeys("titleButton");
        await player.ChooseByKeys("btnCancel");
        await player.WaitUntilGone("btnCancel");
        await player.Back();
        await player.Wait(1);
        await player.ChooseByKeys("menuButton");
        await player.Wait(1);
        Assert.Equal("itemButton", KeysAt);
    }
}
