using Google.Protobuf;
using Nerith.Api.DataUserBattlepass;
using Nerith.Api.DataUserInventory;
using Nerith.Networking;
using Nerith.Tutorial;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>
/// What an answer brings, and the one order in which all who receive show it: gains, new rare cards and characters, tiers of the
/// pass. It compares the answer with the mirror when it is made, and merges it when it is shown.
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

    /// <summary>Without those of the tiers.</summary>
    public GeneralViewRewards.AwakeData Gains { get; }

    /// <summary>Sends a call and shows its answer. Until all is over, however it ends, the guard covers the screen.</summary>
    /// <param name="delay">Seconds before the call goes, for a stamp.</param>
    public static IEnumerator<Wait> Receive<T>(
        RequestObject<T> call, Scenode? touchGuard, Func<T, IEnumerator<Wait>> show, float delay = 0) where T : class, IMessage<T>
    {
        touchGuard?.ActiveSelf = true;
        try
        {
            T? answer = null;
            // Who left now would never learn what she has been given.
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

    /// <summary>Shows tiers that were reached, if any. After the very first, the guide tells of the pass.</summary>
    public static IEnumerator<Wait> TierRewardShow(IReadOnlyList<TierReward> tiers)
    {
        if (MainCanvas.AddBattlePassReceiveAnim(tiers, passView: null) is not { } popup)
            yield break;
        yield return popup.ToYieldInstruction();
        var flags = TutorialFlag.Instance;
        if (!flags.IsFlag(TutorialFlag.Local_Flag.BATTLE_PASS_ADVERTISE) && tiers.Any(static tier => tier.Tier == 1)
            && flags.IsFlag(TutorialFlag.CustomFlag.NonForced_SeasonPass))
            TutorialGuideCharaDialogs(TUTORIAL_GCSET_020_0, static () => TutorialDialogs(TUTORIAL_IPU_BATTLEPASS_001,
                static () => LocalUser.Instance.SetTutorialFlag((int)TutorialDefine.eTutorialIds.SEASONPASS_36).Subscribe()));
    }

    /// <summary>The common popup of gains; none when there is nothing to tell.</summary>
    public UIView? OpenGains() => Gains is { AwakeElements: [], InPresentBox: false } ? null : MainCanvas.AddMissionClear(Gains);

    /// <summary>Ends when the last screen has gone; the caller refreshes its own then.</summary>
    /// <param name="popups">Open one after the other; each may decline with null.</param>
    public IEnumerator<Wait> Show(params Func<UIView?>[] popups)
    {
        var first = popups.FirstOrDefault()?.Invoke();
        LocalUser.Instance.Merge(answer);
        if (Gains.InPresentBox)
            LocalUser.Instance.NotePresent();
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
