using Google.Protobuf;
using Nerith.Api.DataUserFriend;
using Nerith.Networking;
using Nerith.Server;
using static Nerith.General.TutorialDefine;
using static Nerith.General.TutorialDefine.eTutorialIds;

namespace Nerith.Game.Tests;

/// <summary>Reaches into the running server, to bring players into a state and to see what has become of them.</summary>
static class Backstage
{
    public static string OwnCode => LocalUser.Instance.FollowCode.CurrentValue;

    public static T Own<T>(Func<Account, T> work) => Session.Server.With(OwnCode, work);

    /// <summary>Changes a player on the server, unknown to any game.</summary>
    public static void Change(string followCode, Action<Account> change) => Session.Server.With(followCode, account =>
    {
        change(account);
        return account;
    });

    /// <summary>
    /// The account has come as far as the events, the raids and the matches, and no tutorial on the way there is due at
    /// home.
    /// </summary>
    public static void HaveReachedEvents(this Account account)
    {
        eTutorialIds[] steps = [COMMUNICATION_13, DATE_PRESENT_20, AUTO_AROUND_27, RANKMATCH_PREPARATION_32, RANKMATCH_33];
        foreach (var step in steps)
            account.Pass(step);
    }

    /// <summary>The player has been here today: no login bonus waits, and no news of missions that were cleared before.</summary>
    public static void HaveBeenGreeted() => Change(OwnCode, static account =>
    {
        account.State<StampCards>().Day = account.Realm.Today;
        account.ReviewMissions();
    });

    /// <summary>Changes the player on the server and lets the game load the whole account anew.</summary>
    public static Task Become(this TestPlayer player, Action<Account> change)
    {
        Change(OwnCode, change);
        return player.WaitFor(LocalUser.Instance.Load(force: true), "the player's data");
    }

    /// <summary>Why the server refuses a call; the test fails if it doesn't.</summary>
    public static async Task<ErrorCode> RefusalOf<T>(this TestPlayer player, RequestObject<T> call) where T : IMessage<T>
    {
        ResponseHeader? refusal = null;
        await player.WaitFor(call.Failed(header => refusal = header).AsUnitObservable().Append(Unit.Default), "the end of the call");
        return (ErrorCode)Assert.NotNull(refusal).ErrorCode;
    }

    /// <summary>Another player of the same server, as the player's lists show them.</summary>
    public static Friend Stranger(string name, Action<Account>? change = null)
    {
        var code = Session.Server.With(null, account =>
        {
            account.User.Name = name;
            change?.Invoke(account);
            return account.User.FollowCode;
        });
        return Own(account => account.FriendData().RecommendList.Single(other => other.FollowCode == code));
    }
}
