using Nerith.Battle;
using Nerith.Battle.UI;

namespace Nerith.Game.Tests.Battle;

/// <summary>Battles with much to show on the HUD, and methods that read the HUD.</summary>
static class HudScenes
{
    /// <summary>Four heroines with three skills each and an assist, against one foe of each element.</summary>
    public static readonly Fight Ordinary = new()
    {
        Party = [49, 50, 51, 52],
        Cards = [1018, 1027],
        Assist = 55,
        FoeLevel = 40,
        Waves = [[Foe.Wolf + 3, Foe.Guard + 1, Foe.Wolf], [Foe.Wolf]],
        Prepare = Charge
    };

    /// <summary>A dragon with the large bar, between two wolves.</summary>
    public static readonly Fight WithBoss = Ordinary with
    {
        Waves = [[Foe.Wolf + 1, Foe.Dragon, Foe.Wolf + 2]],
        Prepare = static battle =>
        {
            Charge(battle);
            battle.waveDatas[0].enemies.Recast(1, static data => data with { IsAccentHpBar = true });
        }
    };

    public static BattleHud Hud => Fighting.Context.Hud;

    /// <summary>Lets the party go first, with all skills charged.</summary>
    public static void Charge(BattleData battle)
    {
        foreach (var friend in battle.friends)
        {
            friend.AddSP(999);
            friend.Buff(eStatusType.SPD, rate: 3000, turns: 9);
        }
    }

    public static void Buff(this ICharacterStatus unit, eStatusType parameter, int rate, int turns = 3) =>
        AddBuff.AddBuffImmediately(rate > 0, unit, id: 9000, parameter, new(Math.Abs(rate)), turns);

    public static void Put<T>(this ICharacterStatus unit, T state) where T : class, IState => unit.States.AddState(state, 1000);

    /// <summary>The same unit with other data.</summary>
    public static void Recast(this ICharacterStatus[] team, int slot, Func<CharacterData, CharacterData> change) =>
        team[slot] = new CharacterStatus(team[slot].Team, team[slot].Order, change((CharacterData)team[slot].Data), team[slot].Random)
        {
            EnemyPassive = team[slot].EnemyPassive
        };

    /// <summary>An account without open tutorials, so that the popup opens.</summary>
    public static void Taught(Server.Player account) => account.User.TutorialFlags = -1;

    public static MissionData Mission(string title, MissionCondition condition, int value, bool isAim = false, bool isCleared = false) =>
        new(title, (int)condition, value, isCleared, eRewardTypes.Money, 0, 100, isAim ? 1 : 0);

    public static Scenode Part(string name) => Hud.Node.FindBelow(name)!;

    public static string TextOf(this Component part, string name) => part.Node.FindBelow(name)!.Get<Text>()!.Value;

    public static bool Shows(this Component part, string name) => part.Node.FindBelow(name)!.ActiveInHierarchy;

    /// <summary>Takes a picture when all animations have ended. A text that is cut off fails the test at its end.</summary>
    public static async Task PortrayHud(this TestPlayer player, string name, double after = 0.6)
    {
        await player.Wait(after);
        await player.WaitFor(static () => !PendingWork.Any, "the pictures");
        (await player.Picture($"battle/hud-{name}")).Dispose();
        foreach (var fault in Legibility.FaultsOf(Hud.Node))
            Log.Error($"{name}: {fault}");
    }
}
