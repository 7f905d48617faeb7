using Nerith.Robot;
using Nerith.UI;

namespace Nerith.Game.Tests.Heroine;

/// <summary>What a player does in the scene of a heroine.</summary>
static class AtHeroine
{
    public static CommunicateCharacterController? Place => Scenes.FindFirst<CommunicateCharacterController>();

    /// <summary>Goes there by the header, with all that the tutorial would teach behind her, and calls the heroine by the ring.</summary>
    public static async Task Visit(this Player player, int heroine)
    {
        LocalUser.Instance.UpdateTutorialFlags(-1);
        await player.Tap("heroineToggle");
        await player.WaitForHeroine();
        if (CommunicateManager.HeroineId != heroine)
            await player.CallByRing(heroine);
    }

    public static async Task CallByRing(this Player player, int heroine)
    {
        await player.Tap("showToggle");
        await player.Wait(0.4);
        await player.Tap($"{heroine}/button");
        await player.WaitForHeroine(heroine);
    }

    /// <summary>Waits until she stands before the camera under her own screen.</summary>
    public static Task WaitForHeroine(this Player player, int? heroine = null) => player.WaitFor(
        () => Scenes.Active.Name == "Communicate" && !Loading.IsShown && MainCanvas.Instance.CurrentView is HeroineTopView { IsAnimation: false }
            && Place?.Figure is { } figure && (heroine is null || figure.HeroineId == heroine), "the heroine");
}
