/*
 * Runs a skip from the request to the last result screen. ExecuteSkip passes the request to the
 * QuestKind with Show as its callback. Show captures the results in a QuestSkipPerfomanceArgument,
 * merges the answer into LocalUser and starts the performance. The performance is a routine that
 * opens the result screens one after another above the skip animation, then restores the music and
 * may go on to the limited shop. The argument carries the state between these steps, including the
 * choice of the shop, which is made only on the reward screen.
 */
using Google.Protobuf;
using Nerith.Api;
using Nerith.Auralis;
using Nerith.Battle;
using Nerith.Networking;
using Nerith.Quests;
using static Nerith.General.ResumeSettings;
using static Nerith.General.SoundDefine;
using Actions = Nerith.General.QuestUtility.QuestContextActions;

namespace Nerith.UI;

/// <summary>A skip that the player has asked for.</summary>
/// <param name="Actions">Called after it, to update the screens below.</param>
/// <param name="Show">Shows what the server's answer has brought.</param>
public sealed record QuestSkip(int DeckNo, int QuestId, int BattleId, int Count, Actions? Actions, Action<IVictoryAnswer> Show);

/// <summary>Skips a quest several times at once, and shows the results like those of a battle.</summary>
public static class QuestSkipManager
{
    /// <summary>
    /// The results of a skip. It compares the answer with <see cref="LocalUser"/>, so it must be created before the answer
    /// is merged.
    /// </summary>
    public sealed class QuestSkipPerfomanceArgument
    {
        public QuestSkipPerfomanceArgument(IVictoryAnswer response, int battleId, int skipNum, Action? gotoLimitedShop)
        {
            ExpResultContext = new(response, battleId);
            // The reward screen reports the player's choice through this callback just before it
            // closes, so IsGotoLimitedShop means nothing until that screen has ended.
            RewardResultContext = new(response, battleId, skipNum, isGoing => IsGotoLimitedShop = isGoing);
            HeroineLevelArgument =
                HeroineLevelUtility.CreateHeroineLvUpArgument(response.TUserHeroineInventory, response.HeroineRewardList);
            GotoLimitedShop = gotoLimitedShop;
        }

        public QuestSkipExpResultPresenter.Context ExpResultContext { get; }
        public QuestSkipRewardResultPresenter.Context RewardResultContext { get; }
        /// <summary>
        /// Null makes Performance leave out the heroine screen.
        /// </summary>
        public HeroineLvUpArgument? HeroineLevelArgument { get; }

        /// <summary>The music that plays again after the results.</summary>
        public MSoundData? SoundData { get; } = GetCurrentSound();

        public bool IsGotoLimitedShop { get; private set; }
        public Action? GotoLimitedShop { get; }
    }

    const int ResultMusicId = 1028;

    static LocalUser User => LocalUser.Instance;

    /// <param name="actions">Called after the skip, to update the screens below.</param>
    public static void ExecuteSkip(
        int deckNum, QuestType questType, int questId, int battleId, int skipNum, Action? gotoLimitedShop, Actions? actions)
    {
        QuestUtility.NoteOffers();
        QuestKind.Of(questType).Skip(new(deckNum, questId, battleId, skipNum, actions, Show));

        void Show(IVictoryAnswer response)
        {
            // Keeps the answer until Performance calls Forget, so a performance that is cut short
            // leaves it kept.
            UnseenVictory.Keep(QuestKind.Of(questType), questId, response);
            // Must come before the merge. Afterwards LocalUser would hold the new values, and
            // comparisons of before and after would find no gain. The current music is also noted
            // here, before the result music replaces it.
            var argument = new QuestSkipPerfomanceArgument(response, battleId, skipNum, gotoLimitedShop);
            User.Merge(response);
            User.FetchUnlistedSpoils(response);
            Achievement.Instance.AddMission(response.MissionList);
            StartPerformance(argument);
            // StartPerformance only starts the routine and does not wait for it, so the screens
            // below are updated while the animation is still covering them. They read the merged
            // data.
            actions?.UpdateQuestInfoPower?.Invoke();
            actions?.UpdatePartyInfo?.Invoke();
        }
    }

    /// <summary>
    /// Takes the last entry of the player's sounds. With none the result is null, which PlayBGM
    /// turns into the music of the quest portal.
    /// </summary>
    static MSoundData? GetCurrentSound() => SoundManager.Instance.AudioPlayer.Sounds is [.., var last] ? last.SoundData : null;

    /// <summary>
    /// After a failure, the game returns to its first scene once the player has answered the
    /// dialog, and `take` is not called.
    /// </summary>
    internal static void Send<T>(RequestObject<T> request, Action<T> take) where T : IMessage<T> => request
        .Failed(static _ => Dialog.Instance.AddConfirmDialog(Word.ERROR_TITLE_API, Word.ERROR_RETURN_TITLE_SCENE, isOverDialog: true)
            .Subscribe(static _ => LevelManager.Instance.ResetToFirstScene()))
        .Answered(take).Subscribe();

    static void StartPerformance(QuestSkipPerfomanceArgument argument)
    {
        ResultPresenter.RegisterOfferAttention();
        if (MainCanvas.AddQuestSkipAnimView() is QuestSkipAnimationView backdrop)
            backdrop.Play(() => Performance(argument, backdrop));
    }

    static IEnumerator<Wait> Performance(QuestSkipPerfomanceArgument argument, UIView backdrop)
    {
        // The animation leaves the closing of its screen to this routine. The finally block does
        // so even if a result screen throws or the routine is disposed early, and Alive covers a
        // backdrop that is already gone.
        try
        {
            PlayBGM(SoundUtility.GetSound(ResultMusicId));
            yield return MainCanvas.AddQuestSkiExpResultView(argument.ExpResultContext).ToYieldInstruction();
            if (argument.HeroineLevelArgument is { } heroines)
                yield return MainCanvas.AddHeroineLvUp(heroines).ToYieldInstruction();
            yield return MainCanvas.AddQuestSkipRewardResultView(argument.RewardResultContext).ToYieldInstruction();
            // Comes only after the last result screen has closed, when the player has seen
            // everything.
            UnseenVictory.Forget();
            PlayBGM(argument.IsGotoLimitedShop ? SoundUtility.GetSound((int)eSoundIDs.bgm_0017_ev_21) : argument.SoundData);
        }
        finally
        {
            backdrop.Alive()?.Close();
        }
        // Stands after the finally block, so the backdrop is closed before the shop opens, and an
        // interrupted performance does not lead there.
        if (argument.IsGotoLimitedShop)
            argument.GotoLimitedShop?.Invoke();
    }

    static void PlayBGM(MSoundData? sound)
    {
        if (sound is null)
            QuestUtility.PlayQuestPortalBGM();
        else
            SoundManager.Instance.AudioPlayer.Play(sound, SoundUtility.VOLUME, SoundUtility.FADE);
    }
}
