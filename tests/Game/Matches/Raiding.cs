using Nerith.Game.Tests.Quests;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Game.Tests.Matches;

/// <summary>Players and bosses for the tests of raids.</summary>
static class Raiding
{
    /// <summary>Has all that a raid asks for, and has seen the event's opening.</summary>
    public static void Veteran(Account account)
    {
        Travel.Before(215)(account);
        account.User.Stamina.Stamina_ = 200;
        account.State<Raids.RaidLog>().HasSeenOpening = true;
    }

    public static Arrival AtRaids(Action<Account> seed, ServerOptions? options = null) =>
        Session.In(LevelManager.SceneType.Quest, seed, static arguments =>
        {
            TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.TARSK_GRELL_FIRST, 4);
            arguments.AddTarskQuest();
        }, options);

    public static Account NewFinder(Account account, string name)
    {
        var other = Server.Account.Register(account.Realm, name, isTaught: true).Player;
        other.User.Name = name;
        return other;
    }

    /// <summary>A boss that somebody has found, with so much of its HP gone and others beside the player.</summary>
    public static Raid FoughtBy(Account account, Account finder, int difficulty, int seats, double share)
    {
        var raid = finder.FindBoss(account.Realm.Master.Rows<Master.MasterData2.Types.MRaidBattle>()[difficulty - 1]);
        var now = account.Realm.Now;
        Account[] fighters = [finder, .. Enumerable.Range(1, seats - 1).Select(n => NewFinder(account, $"とおりすがりの剣士{n}"))];
        foreach (var (index, fighter) in fighters.Index())
            raid.Strike(raid.Join(fighter.User.FollowCode)!, (int)(share * raid.Hp / seats) - 1000 * index, now);
        raid.Call = eRaidState.HelpRequestForAll;
        account.Realm.Board().Calls.Add(raid.Id);
        if (finder == account)
            account.State<Raids.RaidLog>().Joined.Add(raid.Id);
        return raid;
    }

    /// <summary>A boss that the player has helped to defeat, and whose reward is still to be collected.</summary>
    public static Raid Slain(Account account, Account finder)
    {
        var raid = FoughtBy(account, finder, difficulty: 1, seats: 2, share: 0.5);
        raid.Strike(raid.Join(account.User.FollowCode)!, raid.Hp, account.Realm.Now);
        account.State<Raids.RaidLog>().Joined.Add(raid.Id);
        return raid;
    }
}
