using Nerith.Game.Tests.Units;
using Nerith.UI;
using static Nerith.Game.Tests.Forming;
using static Nerith.UI.AssetPath;

namespace Nerith.Game.Tests;

/// <summary>Every screen of the formation, in build/pictures/formation.</summary>
public sealed class FormationPictures
{
    [Theory]
    [InlineData("new")]
    [InlineData("full")]
    public async Task Every_screen_can_be_read_whole(string who)
    {
        await using var player = await Start(who == "full" ? Collector.OwnsEverything : null);
        var faults = new List<string>();
        await player.RestAt(VIEW_FORMATION_TOP);
        if (who == "full")
            LocalUser.Instance.UpdateEventList([2, 4]);
        await player.Enter("autoFormationButton", VIEW_SIMPLE_AUTO_FORMATION);
        await Shoot("auto");
        await player.Enter("detailSettingsButton", VIEW_AUTO_FORMATION);
        await Shoot("auto-detail");
        if (who == "full")
        {
            await player.Enter("decisionButton", VIEW_FORMATION_TOP);
            await player.Read("デッキを編成し直しました");
            await Shoot("auto-formed");
            await player.Confirm("デッキを編成し直しました");
        }
        else
        {
            await player.Enter("cancelButton", VIEW_SIMPLE_AUTO_FORMATION);
            await player.BackTo(VIEW_FORMATION_TOP);
        }
        await Shoot("top");

        await player.Edit(0);
        foreach (var tab in (string[])["skill", "passive", "ability", "effect"])
        {
            await player.Tap($"{tab}Tab");
            await Shoot($"unit-{tab}");
        }
        await player.ChangeMain();
        await PickAndCompare("chara", VIEW_CHARACTER_COMPARE);
        await player.ChangeCard(0);
        if (who == "new")
        {
            await Shoot("card-none");
            await player.Take(FirstCard);
            await player.ChangeCard(0);
        }
        await PickAndCompare("card", VIEW_SUPPORT_COMPARE);
        await player.ChangeWeapon();
        if (who == "new")
        {
            await Shoot("weapon-none");
            await player.Take(Sword);
            await player.ChangeWeapon();
        }
        await PickAndCompare("weapon", VIEW_WEAPON_COMPARE);
        if (who == "full")
        {
            await player.ChangeSub(0);
            await Shoot("sub");
            await player.BackTo(VIEW_FORMATION_EDIT_UNIT);
            await player.ChangeCard(2);
            await player.Tap("nextNumButton");
            await Shoot("status-card");
        }
        Assert.Empty(faults);

        async Task PickAndCompare(string name, string popup)
        {
            await player.Tap("cell[2]/icon");
            await Shoot(name);
            await player.Enter("compareButton", popup);
            await Shoot($"{name}-compare");
            await player.Tap("closeButton");
            await player.WaitUntilGone(popup);
            await player.Wait(0.3);
            await player.BackTo(VIEW_FORMATION_EDIT_UNIT);
        }

        async Task Shoot(string name)
        {
            await player.Wait(0.8);
            await player.WaitFor(static () => !PendingWork.Any, "the pictures");
            await player.Picture($"formation/{who}-{name}");
            faults.AddRange(Legibility.Faults().Select(fault => $"{name}: {fault}"));
        }
    }

    [Fact]
    public async Task The_skill_and_the_passives_of_every_character_fit_their_pages()
    {
        await using var player = await Start(Collector.OwnsEverything);
        var faults = new List<string>();
        await player.Edit(0);
        await ShowEverybody();
        await player.ChangeMain();
        await ShowEverybody();
        Assert.Empty(faults);

        async Task ShowEverybody()
        {
            var panel = MainCanvas.Instance.GetTopContentView()!.Node.Below<DeckCharacterStausInfo>()!;
            foreach (var tab in (string[])["skillTab", "passiveTab"])
            {
                await player.Tap(tab);
                foreach (var character in OwnedUnitLists.Characters())
                {
                    panel.Set(new() { CharacterId = character.Character_ID }, eventId: 0);
                    await player.Frames();
                    faults.AddRange(Legibility.Faults());
                }
            }
        }
    }
}
