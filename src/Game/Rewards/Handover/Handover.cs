using Google.Protobuf;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserInventory;
using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>
/// Shows what the player has received by an answer, always in the same order: the gains, new rare cards and characters,
/// and reached tiers of the season pass. The constructor compares the answer with <see cref="LocalUser"/>;
/// <see cref="Show"/> merges it.
/// </summary>
public sealed class Handover
{
    readonly IMessage answer;
    readonly List<GetAnimationArgument> get_argument_list = [];
    readonly List<TierReward> tier_reward_list;

    public Handover(IMessage answer)
    {
        this.answer = answer;
        tier_reward_list = [.. answer.Records<TierReward>()];
        Gains = UI.Gains.CalcTier(UI.Gains.ReceiveCalc(answer), tier_reward_list);
        GetAnimationArgumentFormat.Calc(
            answer.Records<TUserCardInventory>(), answer.Records<TUserCharacterInventory>(), get_argument_list);
    }

    /// <summary>All that the player has gained, except for the rewards of the season pass.</summary>
    public GeneralViewRewards.AwakeData Gains { get; }

    /// <summary>
    /// Sends a call and shows its answer. Until both have ended, also after an error, the guard blocks the screen.
    /// </summary>
    /// <param name="delay">Seconds to wait before the call, for example for an animation.</param>
    public static IEnumerator<Wait> Receive<T>(
        RequestObject<T> call, Scenode? touchGuard, Func<T, IEnumerator<Wait>> show, float delay = 0)
        where T : class, IMessage<T>
    {
        touchGuard?.ActiveSelf = true;
        try
        {
            T? answer = null;
            // A player who left the screen now would not see the rewards.
            using (BackButtonManager.CreateStopBackKeyHandle())
            {
                yield return Wait.Seconds(delay);
                yield return Wait.For(call.Answered(response => answer = response));
            }
            if (answer is not null)
                yield return Wait.For(show(answer));
        }
        finally
        {
            touchGuard.Alive()?.ActiveSelf = false;
        }
    }

    /// <summary>
    /// Shows the tiers that were reached, if any. After the first tier ever, the guide explains the season pass.
    /// </summary>
    public static IEnumerator<Wait> TierRewardShow(IReadOnlyList<TierReward> tiers)
    {
        if (MainCanvas.AddBattlePassReceiveAnim(tiers, passView: null) is not { } popup)
            yield break;
        yield return popup.ToYieldInstruction();
        var flags = TutorialFlag.Instance;
        if (!flags.IsFlag(TutorialFlag.Local_Flag.BATTLE_PASS_ADVERTISE) && tiers.Any(static tier => tier.Tier == 1)
            && flags.IsFlag(TutorialFlag.CustomFlag.NonForced_SeasonPass))
            TutorialGuideCharaDialogs(TUTORIAL_GCSET_020_0, static () => TutorialDialogs(TUTORIAL_IPU_BATTLEPASS_001,
                static () => LocalUser.Instance.SetTutorialFlag((int)TutorialDefine.eTutorialIds.SEASONPASS_36)
                    .Subscribe()));
    }

    /// <summary>Opens the usual popup with the gains; null if there are none.</summary>
    public UIView? OpenGains() =>
        Gains is { AwakeElements: [], InPresentBox: false } ? null : MainCanvas.AddMissionClear(Gains);

    /// <summary>
    /// Merges the answer and shows everything. The caller should update its screen when this has ended.
    /// </summary>
    /// <param name="popups">Functions that open popups, one after the other. One that returns null is skipped.</param>
    public IEnumerator<Wait> Show(params Func<UIView?>[] popups)
    {
        var first = popups.FirstOrDefault()?.Invoke();
        LocalUser.Instance.Merge(answer);
        // The answer doesn't say how many there are now.
        if (Gains.InPresentBox)
            API.PresentBoxGet(page: 1).Subscribe(static box =>
                LocalUser.Instance.UpdatePresentBadge(box.Response.PresentCnt + box.Response.LimitedPresentCnt));
        foreach (var popup in popups.Skip(1).Select(static open => open()).Prepend(first).OfType<UIView>())
        {
            yield return popup.ToYieldInstruction();
            yield return Wait.Frame;
        }
        foreach (var acquisition in get_argument_list)
            yield return Wait.For(acquisition.GetAnimationShowDialog());
        yield return Wait.For(TierRewardShow(tier_reward_list));
    }
}
