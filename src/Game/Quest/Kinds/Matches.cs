using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;
using Kept = Nerith.Api.Myhome.ResponseGet;

namespace Nerith.Quests;

/// <summary>What matches against other players' parties share. They start from screens of their own.</summary>
abstract class Matches : QuestKind
{
    const float LostMatchSeconds = 1;

    public override BattleType Battle => BattleType.PvP;

    public override eSoundIDs Music => eSoundIDs.bgm_0013_ev_10;

    public override bool TakesAssist => false;

    public override string Stake => Word.RETRY_STAKE_MATCH;

    public override string? RetireQuestion => "リタイアすると敗北となり挑戦可能回数が消費されます。\nよろしいですか？";

    public override string HeadingOf(QuestData quest) => Word.PVP_BASIC;

    public override Observable<Unit> GiveUp(Kept battle) =>
        API.PvPEnd((int)BattleEndType.Lose, battle.BattleDeckNo, seed: 0).Answered(Lose);

    public override Observable<BattleData> Fetch(BattleDataProvider server, BattleContext battle) =>
        server.GetPvPData(battle.DeckId, battle.RetryFlag);

    public override IEnumerator<Wait> ShowBanner(BattleManager battle, WaveOpens opening) => battle.ShowMatchBanner();

    public override IEnumerator<Wait> AfterDefeat(BattleManager battle)
    {
        yield return Wait.Seconds(LostMatchSeconds);
        battle.ShowLostMatch();
    }

    public override void Visit(int option) => MissionUtility.GoToPvPTopView(Type);

    protected override Observable<QuestStartResult> StartAgain(Kept battle)
    {
        Resume.IsLimitedPvP.Value = Type == QuestType.EventPvP;
        Resume.PvPAttackDeckTotalPower.Value = CharaMenuUtility.DeckPower(battle.BattleDeckNo);
        if (Resume.PvPDefenseDeckTotalPower.Value == 0)
            Resume.PvPDefenseDeckTotalPower.Value = Resume.PvPAttackDeckTotalPower.Value;
        return StartPvP(battle.TargetFollowCode, SceneType.Quest);
    }

    static void Lose(Api.Pvp.ResponseEnd end)
    {
        PyrelleUtilities.PvPRetire();
        User.Merge(end);
        var isDue = Resume.IsEXChallenge.Value == 0 && User.PvpChallenge.CurrentValue == MatchRules.HighBountyRound
            && end.IsHighBountyChallenge == 0;
        Resume.IsEXChallenge.Value = isDue ? 1 : 0;
    }
}

sealed class RankedMatch : Matches
{
    public override QuestType Type => QuestType.PvP;

    public override BattleCategory? Category => BattleCategory.PvP;

    public override string Name => Word.PVP_BASIC;

    public override IEnumerator<Wait> ShowResult(ResultPresenter results) => results.EndRankedMatch();
}

sealed class EventMatch : Matches
{
    public override QuestType Type => QuestType.EventPvP;

    public override BattleCategory? Category => BattleCategory.EventPvP;

    public override string Name => Word.PVP_EVENT;

    public override IEnumerator<Wait> ShowResult(ResultPresenter results) => results.EndEventMatch();
}

/// <summary>A match against the player's own defenders, which counts for nothing.</summary>
sealed class Practice : Matches
{
    public override QuestType Type => QuestType.PvPMock;

    public override BattleCategory? Category => BattleCategory.Mock;

    public override BattleType Battle => BattleType.PvPMock;

    public override string Name => Word.PVP_MOCK;

    public override string Stake => "";

    public override string RetireQuestion => "\n模擬戦を終了しますか？";

    public override string HeadingOf(QuestData quest) => Name;

    public override Observable<Unit> GiveUp(Kept battle) =>
        API.PvPEnd((int)BattleEndType.Lose, battle.BattleDeckNo, seed: 0).Answered(static _ => PyrelleUtilities.PvPRetire());

    public override IEnumerator<Wait> ShowBanner(BattleManager battle, WaveOpens opening) => battle.ShowWaveBanner(opening);

    public override IEnumerator<Wait> ShowResult(ResultPresenter results) => ResultPresenter.Leave();

    public override IEnumerator<Wait> AfterDefeat(BattleManager battle) => ResultPresenter.Leave();

    protected override Observable<QuestStartResult> StartAgain(Kept battle) => StartPvPMock(SceneType.Quest);
}
