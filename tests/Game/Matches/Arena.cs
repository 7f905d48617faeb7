using Nerith.Server;
using Nerith.UI;

namespace Nerith.Game.Tests.Matches;

/// <summary>The ways to the ranked matches, in a world that has its residents.</summary>
static class Arena
{
    static readonly ServerOptions World = new(ContentFolder.Public, HasResidents: true);

    /// <summary>
    /// The player has opened the arena and has a party that wins against the weaker half of the residents.
    /// </summary>
    public static void Seasoned(Account account)
    {
        Quests.Travel.Before(301)(account);
        (account.User.Level, account.User.Name) = (60, "アオバ");
        foreach (var member in account.Characters)
            (member.Rare, member.Level) = (4, 70);
    }

    public static Arrival Enter(bool isEvent = false, Action<Account>? seed = null, bool isAlone = false)
    {
        return Session.In(LevelManager.SceneType.Quest, seed: Become, Address, World with { HasResidents = !isAlone });

        void Become(Account account)
        {
            Seasoned(account);
            seed?.Invoke(account);
        }

        void Address(Dictionary<string, object?> arguments)
        {
            arguments.AddPvPQuest();
            arguments.AddNeedApi();
            if (isEvent)
                arguments.AddLimitedPvP();
        }
    }

    public static Arrival AtHome(Action<Account>? seed = null) => Session.In(LevelManager.SceneType.Main, account =>
    {
        Seasoned(account);
        seed?.Invoke(account);
    }, options: World);
}
