/*
 * Carries a match against another player's party from the arena to its result. The overload of
 * Start that takes a rival calls Choose, stores the rival and goes to the battle; Fetch reads the
 * rival, the event flag and both powers back from Resume, so they must be set by then. End reports
 * the outcome, and subclasses build ShowResult on Report. They also vary the texts, the banner and
 * what a defeat does.
 */
using Google.Protobuf;
using Nerith.Api.DataReward;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.UI;
using static Nerith.General.LevelManager;
using static Nerith.General.QuestUtility;
using static Nerith.General.SoundDefine;
using static Nerith.UI.SendParameter;

namespace Nerith.Quests;

/// <summary>What matches against other players' parties share. They start from screens of their own.</summary>
abstract class Matches : QuestKind
{
    /// <summary>
    /// The pause between the defeat and the screen that tells of it.
    /// </summary>
    const float LostMatchSeconds = 1;

    /// <summary>Matches have no battle row, so any valid id will do.</summary>
    const int AnyBattle = 1;

    /// <summary>Whether the last match that was chosen belongs to an event.</summary>
    public static bool IsInEvent
    {
        get => Resume.IsLimitedPvP.Value;
        protected set => Resume.IsLimitedPvP.Value = value;
    }

    /// <summary>The total power of the player's party, as the server is told.</summary>
    public static int AttackPower
    {
        get => Resume.PvPAttackDeckTotalPower.Value;
        set => Resume.PvPAttackDeckTotalPower.Value = value;
    }

    /// <summary>The total power of the player's defenders.</summary>
    public static int DefensePower
    {
        get => Resume.PvPDefenseDeckTotalPower.Value;
        set => Resume.PvPDefenseDeckTotalPower.Value = value;
    }

    /// <summary>The other player's follow code; empty in practice.</summary>
    public static string Rival => Resume.RivalFollowCode.Value;

    public static string RivalName => Resume.RivalName.Value;

    public static int RivalRank => Resume.RivalRank.Value;

    public override BattleType Battle => BattleType.PvP;

    public override eSoundIDs Music => eSoundIDs.bgm_0013_ev_10;

    public override bool TakesAssist => false;

    public override string Stake => Word.RETRY_STAKE_MATCH;

    public override string? RetireQuestion => "リタイアすると敗北となり挑戦可能回数が消費されます。\nよろしいですか？";

    /// <summary>
    /// The event key is added by the flag of the last chosen match, so the player returns to the
    /// arena that the match came from.
    /// </summary>
    protected override string[] MapArguments =>
        IsInEvent ? [DATA_KEY_PVP, SKIP_PLAY_BGM_KEY, DATA_KEY_LIMITED_PVP] : [DATA_KEY_PVP, SKIP_PLAY_BGM_KEY];

    public override string HeadingOf(QuestData quest) => Word.PVP_BASIC;

    /// <summary>Makes this the kind of the next match.</summary>
    public virtual void Choose() => Current = this;

    public override void Arrive(QuestArrival arrival)
    {
        // Taken from the scene's arguments and not from IsInEvent, which tells of the last chosen
        // match and may differ from the arena being opened.
        var isEvent = arrival.Arguments.IsLimitedPvP();
        if (!arrival.Arguments.IsNeedApi())
        {
            // The arena opens with empty answers when the arguments don't ask for the server's
            // data.
            Open(new(), new());
            return;
        }
        API.PvPTop(isEvent).Failed(static header => FailToHome(Word.ERROR_TITLE_API, header.ErrorMsg)).Subscribe(top =>
        {
            User.Merge(top.Response);
            // An event's arena needs no list of rivals, so it opens after one call. The usual
            // arena asks for the list after the first answer and opens when both are there.
            if (isEvent)
                Open(top.Response, new());
            else
                API.PvPGetList().Subscribe(rivals => Open(top.Response, rivals.Response)).AddTo(arrival.Scene);
        }).AddTo(arrival.Scene);

        // Shared by the three ways above. Practice opens on top of the arena, and not before that
        // has opened.
        void Open(Api.Pvp.ResponseTop top, Api.Pvp.ResponseGetList rivals)
        {
            var arena = QuestPortalView.AddPvPView(isEvent, top, rivals);
            if (arrival.Arguments.IsPvPMock())
                arena.WhenOpen(OpenPractice);
        }
    }

    /// <summary>
    /// A match can't start from a quest's record, as it needs a rival, so this starts nothing. The
    /// overload below does the work.
    /// </summary>
    public override Observable<QuestStartResult> Start(Api.Mainquest.Quest? record, Observable<Unit>? request) =>
        Observable.Return(QuestStartResult.None);

    /// <param name="rival">The other player's follow code; empty in practice.</param>
    public Observable<QuestStartResult> Start(string rival, SceneType scene, Arguments? arguments = null)
    {
        // Virtual, so a subclass can add its own marks here, as the event's match does.
        Choose();
        ChooseBattle(0);
        ForgetFormerBattle();
        // Stored because Fetch, which runs later, gets no rival as an argument and reads it
        // through Rival.
        Resume.RivalFollowCode.Value = rival;
        return GotoBattle(CreateScenarioData(null, scene, arguments ?? ReturnTo(scene)), AnyBattle);
    }

    /// <summary>
    /// Ends the kept match as lost, with seed 0 because no battle data is at hand here. Lose then
    /// takes over the answer.
    /// </summary>
    public override Observable<Unit> GiveUp(Api.Myhome.ResponseGet kept) =>
        API.PvPEnd((int)BattleEndType.Lose, kept.BattleDeckNo, seed: 0).Answered(Lose);

    /// <summary>
    /// The battle id is ignored, and 0 is passed on. Name and rank of the rival are known only from
    /// this answer, so they are stored here for the screens that show them.
    /// </summary>
    public override Observable<BattleData> Fetch(int battleId, int deckNo, int retryFlag) => BattleDataProvider.Start(
        () => API.PvPStart(IsInEvent, Rival, deckNo, retryFlag, AttackPower, DefensePower),
        StartRefusal.OfMatch(deckNo), battleId: 0, deckNo, start =>
        {
            Resume.RivalName.Value = start.UserName;
            Resume.RivalRank.Value = start.Rank;
            if (retryFlag == 0)
                PyrelleUtilities.PvPStart(IsInEvent, deckNo, Rival, start);
            // One builder, made from the server's seed, creates both parties. The seed also stays
            // in the battle data, because End has to send it back.
            var builder = BattleDataProvider.Builder(start.BattleSeed);
            return new BattleData
            {
                seed = start.BattleSeed,
                friends = builder.CreateCharacterStatuses(start.BattleDeck),
                waveDatas = builder.CreatePvPWaveData(start.RivalDeck)
            };
        });

    public override IReport? End(BattleEndType end, BattleData battle) => API.PvPEnd((int)end, battle.deckNo, battle.seed);

    public override Observable<IMessage?> Repeat(SentCall report) => Repeat(report, Api.Pvp.ResponseEnd.Parser);

    /// <summary>
    /// An answer of another type, or null, gives an empty list.
    /// </summary>
    public override IEnumerable<Reward> RewardsIn(IMessage answer) => answer is Api.Pvp.ResponseEnd end ? end.RewardList : [];

    public override IEnumerator<Wait> ShowBanner(BattleManager battle, WaveOpens opening) => battle.ShowMatchBanner();

    public override IEnumerator<Wait> AfterDefeat(BattleManager battle)
    {
        yield return Wait.Seconds(LostMatchSeconds);
        battle.ShowLostMatch();
    }

    public override void Visit(int option) => MissionUtility.GoToPvPTopView(Type);

    protected override Observable<QuestStartResult> StartAgain(Api.Myhome.ResponseGet kept)
    {
        // The powers must be set before Start, since Fetch sends them. The attack power is worked
        // out anew from the kept deck; the defence is replaced only if it is 0. With an attack of
        // 5000, a defence of 0 becomes 5000, while 4200 stays.
        AttackPower = CharaMenuUtility.DeckPower(kept.BattleDeckNo);
        if (DefensePower == 0)
            DefensePower = AttackPower;
        return Start(kept.TargetFollowCode, SceneType.Quest);
    }

    /// <summary>Waits for the server's answer while the player may send the opponent a cheer.</summary>
    /// <param name="take">Called with the server's answer. The routine that it returns runs after the cheer.</param>
    protected static IEnumerator<Wait> Report(ResultPresenter results, Func<Api.Pvp.ResponseEnd, IEnumerator<Wait>> take)
    {
        // The cheer starts as soon as this method is called, not when the answer arrives, so the
        // player can use the waiting time.
        var cheer = results.Cheer(IsInEvent);
        return results.AfterReport<Api.Pvp.ResponseEnd>(end =>
        {
            PyrelleUtilities.PvPComplete((int)results.EndType, end);
            return AfterCheer(take(end));
        });

        IEnumerator<Wait> AfterCheer(IEnumerator<Wait> panels)
        {
            // The answer may come first, so the panels are held back until the cheer is done and
            // don't cover it.
            yield return Wait.Until(() => cheer.IsDone);
            yield return Wait.For(panels);
        }
    }

    static void OpenPractice()
    {
        // Set directly and not through Choose, because no match has started yet. The loading
        // screen covers the arena until the deck view has opened.
        Current = Practice;
        Loading.Instance.Show(LoadingType.Tips);
        MainCanvas.AddPvPDefenseDeckView().WhenOpen(QuestArrival.HideLoading);
    }

    static void Lose(Api.Pvp.ResponseEnd end)
    {
        PyrelleUtilities.PvPRetire();
        // Merged first, so that the check below reads the player's challenge count after this
        // defeat.
        User.Merge(end);
        // The flag becomes 1 only if it was 0, the count has reached the high bounty round and the
        // lost match was not itself such a challenge. Otherwise it becomes 0, so a flag that was
        // already 1 is used up by this defeat.
        var isDue = Resume.IsEXChallenge.Value == 0 && User.PvpChallenge.CurrentValue == MatchRules.HighBountyRound
            && end.IsHighBountyChallenge == 0;
        Resume.IsEXChallenge.Value = isDue ? 1 : 0;
    }
}
