using Nerith.Api.DataUserDating;
using Nerith.Game.Tests.Quests;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.Master.MasterData2.Types;
using static Nerith.Server.Inventory;

namespace Nerith.Game.Tests.Heroine;

/// <summary>What a player does in the scene of a heroine.</summary>
static class AtHeroine
{
    public static CommunicateCharacterController? Place => Scenes.FindFirst<CommunicateCharacterController>();

    /// <summary>An account that has all that heroines can give.</summary>
    public static void Fill(Account account)
    {
        var master = account.Realm.Master;
        Travel.Before(301)(account);
        account.User.TutorialFlags = -1;
        foreach (var heroine in account.Heroines)
            (heroine.Level, heroine.Exp, heroine.MemorabiliaFlag) = (50, 999_999, "111");
        foreach (var character in master.Rows<MCharacter>())
            account.Give(eRewardTypes.Character, character.Id, 1);
        foreach (var card in master.Rows<MCard>())
            account.Give(eRewardTypes.Card, card.Id, 1);
        foreach (var story in master.Rows<MHeroineScenario>())
            account.Give(eRewardTypes.Scenario, story.Id, 1);
        foreach (var line in master.File2.MRewardVoice)
            account.Give(eRewardTypes.Voice, line.Id, 1);
        foreach (var outing in master.Rows<MDating>())
            account.All<DateSpot>().Add(new() { Id = outing.Id, SpotExp = 999_999 });
    }

    /// <summary>Goes there by the header, past all tutorials, and calls the heroine by the ring.</summary>
    public static async Task Visit(this TestPlayer player, int heroine)
    {
        LocalUser.Instance.UpdateTutorialFlags(-1);
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.HEROINE_PROFILE_FIRST);
        await player.Tap("heroineToggle");
        await player.WaitForHeroine();
        if (CommunicateManager.HeroineId != heroine)
            await player.CallByRing(heroine);
    }

    public static async Task CallByRing(this TestPlayer player, int heroine)
    {
        await player.Tap("showToggle");
        await player.Wait(0.4);
        await player.Tap($"{heroine}/button");
        await player.WaitForHeroine(heroine);
    }

    /// <summary>Taps the heroine's shoulder.</summary>
    public static Task TouchHer(this TestPlayer player)
    {
        var seen = Camera.Main!.WorldToViewport(Place!.Figure!.Node.FindBelow("SK_Spine02")!.Transform.Position);
        return player.TapAt(seen.X * CanvasEx.width, (1 - seen.Y) * CanvasEx.height);
    }

    /// <summary>Waits until the heroine stands before the camera under her own screen.</summary>
    public static Task WaitForHeroine(this TestPlayer player, int? heroine = null) => player.WaitFor(
        () => Scenes.Active.Name == "Communicate" && !Loading.IsShown
            && MainCanvas.Instance.CurrentView is HeroineTopView { IsAnimation: false }
            && Camera.Main?.Node.Name == "Main Camera"
            && Place?.Figure is { } figure && (heroine is null || figure.HeroineId == heroine),
        "the heroine");
}
