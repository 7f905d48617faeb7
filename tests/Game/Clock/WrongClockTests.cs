using Nerith.Game.Tests.Battle;
using Nerith.Game.Tests.Matches;
using Nerith.Game.Tests.Rewards;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;

namespace Nerith.Game.Tests.Clock;

/// <summary>The clock of the player's device may be wrong. What the game tells of times is right all the same.</summary>
public sealed class WrongClockTests
{
    /// <summary>The right time, as it looks on a device whose owner has set the clock or the zone.</summary>
    sealed class DeviceTime(TimeProvider right, int zone) : TimeProvider
    {
        public double HoursAhead { get; set; }

        public override TimeZoneInfo LocalTimeZone { get; } =
            TimeZoneInfo.CreateCustomTimeZone("device", TimeSpan.FromHours(zone), null, null);

        public override long TimestampFrequency => right.TimestampFrequency;

        public override long GetTimestamp() => right.GetTimestamp();

        public override DateTimeOffset GetUtcNow() => right.GetUtcNow().AddHours(HoursAhead);
    }

    /// <summary>Has a boost, a pass, a visit of the pedlar, a found boss and ten points of stamina to come.</summary>
    static void Veteran(Account account)
    {
        Raiding.Veteran(account);
        account.CountForPedlar(LimitedShop.StaminaPerVisit);
        Raiding.FoughtBy(account, account, difficulty: 1, seats: 1, share: 0.1);
        var user = account.User;
        user.BattleLimitAt = user.AccelerationLimitAt = account.Realm.Now + 12 * GameDefine.SECOND_OF_DAY + 600;
        user.Stamina.Stamina_ = user.Stamina.StaminaMax - 10;
    }

    [Theory]
    [InlineData(0, 9)]
    [InlineData(25, 9)]
    [InlineData(-25, 9)]
    [InlineData(0, -11)]
    public async Task Countdowns_and_openings_are_right(int hoursAhead, int zone)
    {
        DeviceTime device = null!;
        await using var player = await Session.AtHome(account =>
        {
            Time.Clock = device = new(Session.Clock, zone) { HoursAhead = hoursAhead };
            Veteran(account);
            // Else the first second decides which number a countdown begins with.
            Session.Clock.Advance(TimeSpan.FromMinutes(1));
        });
        Assert.Equal(hoursAhead * 3600, DeviceClock.UnixTime - TimeEx.NowUnixTime, tolerance: 2);
        await player.ReadAll("SEASON 15", "GOLD", "あと12日", "イベント終了まであと11日", "2026年6月22日まで");
        Assert.StartsWith("0:4", HeaderParts.Text("staminaFullText"));
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.TARSK_GRELL_FIRST, 4);
        TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.SHOP);

        // The owner turns the clock by twice as much the other way while the game runs.
        device.HoursAhead = -hoursAhead;
        await player.Tap("missionButton");
        await player.Read("あと16時間");
        await player.Tap("UI_parts_missionTab2");
        await player.Read("あと4日");
        await player.Back();

        await player.Tap("questToggle");
        await player.Read("残11日");
        await player.Tap("tarskGrellBattleButton/button");
        await player.Tap("inProgressTargetsListButton");
        await player.Read("00:5");
        await player.Tap("shopToggle");
        await player.ReadAll("あと2日", "あと 5");
        await player.Tap("gachaToggle");
        await player.Read("あと11日");

        // Past five in the morning, a new day has begun.
        Session.Clock.Advance(TimeSpan.FromHours(17));
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitForScreen(AssetPath.VIEW_LOGINBONUS_NOMAL_TOP);
    }
}
