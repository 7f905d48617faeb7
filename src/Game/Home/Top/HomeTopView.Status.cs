using Nerith.UI;

namespace Nerith.Home;

// The player's name, level, pass and boost, and the counts on the tiles.
public sealed partial class HomeTopView
{
    [Authored] readonly TextEx nameText = null!, playerLevelText = null!, playerExpText = null!, playerTotalExpText = null!;
    [Authored] readonly TextEx seasonText = null!, tierText = null!, expirationTextMesh = null!;
    [Authored] readonly SliderEx playerExpSlider = null!;
    [Authored] readonly HeldPopup playerLevelButton = null!;
    [Authored] readonly BadgeModel presentBadge = null!, missionBadge = null!, beginnerMissionBadge = null!, limitedMissionBadge = null!;

    /// <summary>Shown while the player has the gold pass.</summary>
    [Authored] readonly Scenode goldPass = null!;

    /// <summary>The growth boost is bought and has not run out.</summary>
    public bool IsNutureAvailable { get; private set; }

    static LocalUser User => LocalUser.Instance;

    public override void ReturnUpdate()
    {
        nameText.SetLiteral(User.UserName.CurrentValue);
        playerLevelText.SetText(User.PlayerLv.CurrentValue);
        SetPlayerExpInfo(User.PlayerLv.CurrentValue, User.PlayerExp.CurrentValue);
        presentBadge.SetCount(User.ReceivePresentCount.CurrentValue);
        missionBadge.SetCount(User.ReceiveMissionCount.CurrentValue);
        beginnerMissionBadge.SetCount(User.ReceiveBeginnerMissionCount.CurrentValue);
        limitedMissionBadge.SetCount(User.ReceiveLimitedMissionCount.CurrentValue);
        SetBattlePassInfo();
        SetNurtureInfo();
        playerLevelButton.Hide();
    }

    static int? ExpOf(int level) =>
        MasterData.GetMGrowthExpAll().FirstOrDefault(row => row.Type == (int)eExpType.Player && row.Level == level)?.Exp;

    void SetPlayerExpInfo(int level, int exp)
    {
        var reached = ExpOf(level) ?? 0;
        var next = ExpOf(level + 1);
        playerExpText.Value = next is null ? "MAX" : $"{next - exp:N0}";
        playerExpSlider.Value = next > reached ? (float)(exp - reached) / (next.Value - reached) : 1;
        playerTotalExpText.Value = next is null ? $"{exp:N0}" : $"{exp:N0} / {next:N0}";
    }

    void SetBattlePassInfo()
    {
        seasonText.Value = SeasonUtility.Title;
        tierText.Value = string.Format(Word.TIRE_RANK, User.TierRank.CurrentValue);
        goldPass.ActiveSelf = User.IsBattlePass();
    }

    void SetNurtureInfo()
    {
        var end = User.AccelerationAt.CurrentValue;
        IsNutureAvailable = TimeEx.IsRunningUntil(end);
        if (IsNutureAvailable)
            expirationTextMesh.Value = TimeUtility.GetStringRemainingDays(TimeEx.SecondsUntil(end));
        else
            expirationTextMesh.Value = end > 0 ? Word.HOME_NUTURE_TIME_OUT : Word.HOME_NUTURE_NOT_PURCHASE;
    }
}
