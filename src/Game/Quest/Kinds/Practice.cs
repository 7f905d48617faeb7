/*
 * Turns the match flow into a practice bout whose outcome isn't reported. It keeps the shared
 * Start and Fetch, but End returns null, and both a win and a defeat lead straight out of the
 * battle.
 */
using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.ResumeSettings;
using static Nerith.UI.SendParameter;

namespace Nerith.Quests;

/// <summary>A match against the player's own defenders, which counts for nothing.</summary>
sealed class Practice : Matches
{
    public override QuestType Type => QuestType.PvPMock;

    public override BattleCategory? Category => BattleCategory.Mock;

    public override BattleType Battle => BattleType.PvPMock;

    public override string Name => Word.PVP_MOCK;

    /// <summary>
    /// Extends the base list, so the event key stays in it when the last chosen match was an
    /// event's.
    /// </summary>
    protected override string[] MapArguments => [.. base.MapArguments, DATA_KEY_PVP_MOCK];

    public override string Stake => "";

    public override string RetireQuestion => "\n模擬戦を終了しますか？";

    public override string HeadingOf(QuestData quest) => Name;

    /// <summary>
    /// Giving up does call the server, unlike End, to close the kept match. The answer is not
    /// merged, and the high bounty flag isn't touched as it is for a real match.
    /// </summary>
    public override Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept) =>
        API.PvPEnd((int)BattleEndType.Lose, kept.BattleDeckNo, seed: 0).Answered(static _ => PyrelleUtilities.PvPRetire());

    /// <summary>
    /// Shows the banner of an ordinary wave, since there is no other player to present.
    /// </summary>
    public override IEnumerator<Wait> ShowBanner(BattleManager battle, WaveOpens opening) => battle.ShowWaveBanner(opening);

    public override IReport? End(BattleEndType end, BattleData battle) => null;

    public override IEnumerator<Wait> ShowResult(ResultPresenter results) => ResultPresenter.Leave();

    public override IEnumerator<Wait> AfterDefeat(BattleManager battle) => ResultPresenter.Leave();

    /// <summary>
    /// Nothing is taken from the kept match, and the stored powers stay as they are instead of
    /// being worked out again.
    /// </summary>
    protected override Observable<QuestStartResult> StartAgain(Api.Myhome.ResponseGet kept) =>
        Start(rival: "", SceneType.Quest);
}
