using Google.Protobuf;
using Nerith.ADV;
using Nerith.Api.Dating;

namespace Nerith.Date;

/// <summary>
/// Remembers on this device how an outing has ended, until its result was seen. The server has paid by then and knows
/// nothing more of it, so a game that is closed on the way home could not show the last story otherwise.
/// </summary>
static class WayHome
{
    /// <summary>Other players may use the same device.</summary>
    static string Key =>
        GamePlayerPrefs.Instance.ToDefinitionKey($"{nameof(WayHome)}{LocalUser.Instance.FollowCode.CurrentValue}");

    /// <summary>The outing whose way home has not been seen to its end; 0 without one.</summary>
    public static int OutingId => Utility.Parse(Stored[0], 0);

    static string[] Stored => Preferences.Game.GetString(Key).Split(' ');

    public static void Keep(DateShare share)
    {
        var spot = share.DateSpot!;
        var before = share.DateRewardDataBefore!;
        var after = share.DateRewardDataAfter!;
        var outcome = new ResponseEnd
        {
            DateSpotList = { spot },
            DateResult = new()
            {
                MemorabiliaFlagNo = share.Memorabilia?.FlagNo ?? DateDataUtility.Api.NoMemento, ResultDataList = { share.RewardList }
            },
            HeroineRewardList = { share.HeroineLevelUpReward }
        };
        Preferences.Game.Set(Key, string.Join(' ', $"{spot.Id}", $"{before.SpotExp}", $"{before.HeroineExp}",
            $"{after.SpotExp}", $"{after.HeroineExp}", outcome.ToByteString().ToBase64()));
        Preferences.Game.Save();
    }

    /// <summary>Brings back how the outing has ended. False if there is nothing that could be read.</summary>
    public static bool TryRecall(DateShare share)
    {
        if (Stored is not [_, var spotBefore, var heroineBefore, var spotAfter, var heroineAfter, var packed])
            return false;
        try
        {
            DateDataUtility.Api.Tell(ResponseEnd.Parser.ParseFrom(ByteString.FromBase64(packed)), share);
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            Log.Error(error);
            return false;
        }
        share.DateRewardDataBefore = new(Utility.Parse(spotBefore, 0), Utility.Parse(heroineBefore, 0));
        share.DateRewardDataAfter = new(Utility.Parse(spotAfter, 0), Utility.Parse(heroineAfter, 0));
        share.RankUpScenarioID = DateDataUtility.ExecuteRankUpScenarioID(share, 0);
        return true;
    }

    public static void Forget()
    {
        if (OutingId == 0)
            return;
        if (MasterData.GetDatingData(OutingId) is { } outing)
            StoryBookmark.Remove(outing.EndingScenarioId);
        Preferences.Game.Delete(Key);
        Preferences.Game.Save();
    }
}
