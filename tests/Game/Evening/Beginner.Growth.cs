using Nerith.Game.Tests.Quests;
using Nerith.Game.Tests.Title;
using Nerith.Robot;
using Nerith.UI;

namespace Nerith.Game.Tests.Evening;

// What makes her and her party stronger.
sealed partial class Beginner
{
    /// <summary>As much as any battle of the story asks for.</summary>
    const int EnoughStamina = 10;

    static int Stamina => LocalUser.Instance.Stamina.CurrentValue;

    /// <summary>Eats and drinks what she has before she gets too tired to fight. When all is gone, she comes back the next day.</summary>
    async Task Refresh()
    {
        if (Stamina >= EnoughStamina)
            return;
        await player.Tap("addStaminaButton");
        await player.WaitFor("crystal/use");
        if (Array.Find(["item-1/use", "item-2/use", "item-3/use"], player.CanTap) is { } food)
        {
            await player.Tap(food);
            await player.Tap("btnPluses");
            await player.Tap("btnOk");
            await player.Read("回復しました");
            Note("eats");
        }
        else
        {
            Session.Clock.Advance(TimeSpan.FromHours(12));
            Note("sleeps");
        }
        await player.Tap("btnClose");
        await GoOn();
    }
}
