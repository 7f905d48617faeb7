using Nerith.Game.Tests.Heroine;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

// What a player does with heroines.
sealed partial class Beginner
{
    /// <summary>Reads in a friend's notebook, hears one of her stories, dresses another anew and takes a picture of her.</summary>
    public async Task VisitHeroines()
    {
        await GoTo("heroine");
        await player.CallByRing(LocalUser.Instance.GetTUserHeroineInventoryAll().MaxBy(static heroine => heroine.Level)!.HeroineId);
        await player.TouchHer();
        await player.Wait(1);
        await Remember("heroine");
        await Open("profileButton");
        await player.Back();
        await GoOn();

        await Open("scenarioButton");
        await Remember("her-stories");
        await player.Tap("story[0]/elementButton");
        await player.Tap("confirmButton");
        await GoOn();
        await player.Back();
        await GoOn();

        // Luck has decided which heroine has a second costume.
        await player.CallByRing(LocalUser.Instance.GetTUserCharacterInventoryPossessAll()
            .CountBy(static owned => MasterData.GetMCharacter(owned.CharacterId)!.HeroineId).MaxBy(static costumes => costumes.Value).Key);
        await player.Tap("dressRoomButton");
        await player.WaitFor(static () => Scenes.Active.Name == "DressRoom" && !Loading.IsShown, "the dress room");
        await player.Wait(2);
        await player.Tap("costume1");
        await player.Wait(4);
        await player.Tap("decideButton");
        await player.Read("衣装を変更しました");
        await Remember("costume");
        await player.Back();
        await player.WaitForHeroine();

        await player.Tap("photoButton");
        await player.WaitFor("btnShutter");
        await player.Wait(2);
        await player.Tap("btnShutter");
        await player.Confirm("写真を保存しました");
        await Remember("photo-studio");
        await player.Back();
        await player.WaitForFront<HeroineTopView>();
        Note("visits heroines");
    }
}
