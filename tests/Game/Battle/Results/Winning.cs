using Nerith.Api.DataResult;
using Nerith.Battle;
using Nerith.Server;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Game.Tests.Battle;

/// <summary>The robot's steps to a battle's result, and through it.</summary>
static class Winning
{
    public const string StoryEnd = "api/story/end";

    /// <summary>A real quest that is won quickly.</summary>
    public static readonly Fight Easy = new() { Waves = [[Foe.Wolf]], Auto = AutoType.On_SkillOff, Speed = SpeedType.Quad };

    public static ResultPresenter? Presenter => Scenes.FindFirst<ResultPresenter>();

    public static LocalUser Mirror => LocalUser.Instance;

    /// <summary>Gives the party enough levels for the first quests, but not the highest.</summary>
    public static void Train(Server.Player account)
    {
        foreach (var member in account.Party(1))
            account.GainExp(account.Character(member.CharacterId)!, account.Realm.Master.Curve(eExpType.Character).Stage(35)!.Exp);
    }

    public static void FightByThemselves(AutoType auto = AutoType.On_SkillOn)
    {
        Instance.SetInt(ePlayerPrefsType.BattleAuto, (int)auto);
        Instance.SetInt(ePlayerPrefsType.BattleSpeed, (int)SpeedType.Quad);
    }

    /// <summary>Waits for the end of the battle, until the result has sent its request.</summary>
    public static Task ReachResult(this TestPlayer player) => player.Until(static () => Presenter is not null, "the result");

    public static async Task Reach(this TestPlayer player, ResultPresenter.State panel)
    {
        await player.Until(() => Presenter?.Step == panel, $"the panel {panel}");
        await player.Wait(0.4);
    }

    /// <summary>Goes from the panel of experience to that of the drops, and waits until all boxes are open.</summary>
    public static async Task ReachDrops(this TestPlayer player)
    {
        await player.Reach(ResultPresenter.State.Point);
        await player.Tap("experienceView/btnClose");
        await player.Reach(ResultPresenter.State.Drop);
        await player.WaitFor(static () => Scenes.FindFirst<DropView>()!.IsFinished, "the boxes to open");
    }

    public static async Task ReadAll(this TestPlayer player, params string[] texts)
    {
        foreach (var text in texts)
            await player.Read(text);
    }

    public static async Task PortrayResult(this TestPlayer player, string name)
    {
        (await player.Picture($"battle/results/{name}")).Dispose();
        Assert.Empty(Legibility.FaultsOf(Presenter!.Node));
    }

    /// <summary>A copy of the player's record, to be changed in a written answer.</summary>
    public static Api.User.UserData Record(Action<Api.User.UserData>? change = null)
    {
        var user = Backstage.Own(static account => account.User.Clone());
        change?.Invoke(user);
        return user;
    }

    public static DisplayData Drop(eRewardTypes type, int id, int quantity, int reason = 2, int rate = 0) => new()
    {
        ResultData = new() { RewardType = (int)type, RewardId = id, Quantity = quantity, DropRate = rate }, ReasonType = reason
    };
}
