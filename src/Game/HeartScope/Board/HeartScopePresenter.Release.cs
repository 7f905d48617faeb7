using Nerith.UI;
using static Nerith.General.TutorialDefine;
using static Nerith.Tutorial.Utility;

namespace Nerith.HeartScope;

// A release from the button to its last screen: ask, send, light the node, wake its neighbours, hand over the reward.
public sealed partial class HeartScopePresenter : IUpdate
{
    Routine? release;
    HeartScopeNodeData? next;

    public bool IsReleasing => release is { IsDone: false };

    static General.Dialog Dialogs => General.Dialog.Instance;

    public void ClickDetailNodeRelease()
    {
        var node = view.NodeDetail.NodeData!;
        if (!IsReleasing)
            release = Run(NodeRelease(node));
        else if (view.IsScrollGuarded)
            next = node;
    }

    /// <summary>Begins the release that was asked for while the last one's neighbours were waking.</summary>
    public void Update()
    {
        if (IsReleasing || next is null)
            return;
        if (next == view.NodeDetail.NodeData && view.NodeDetail.Anim != HeartScopeNodeDetail.ScriptAnims.Exit)
            view.NodeDetail.Release();
        next = null;
    }

    IEnumerator<Wait> NodeRelease(HeartScopeNodeData node)
    {
        var isInTutorial = !view.NodeDetail.IsSkipped && IsTutorialDue;
        var isConfirmed = view.NodeDetail.IsSkipped;
        view.SetPinchActive(false);
        try
        {
            if (!isConfirmed)
                yield return Wait.For(Confirm(node, isInTutorial).Do(answer => isConfirmed = answer));
            if (!isConfirmed)
                yield break;
            if (Utility.Reward.Held(node.MNode!, data) < node.MNode!.ConsumeQuantity
                && !HeartScopeDebug.Instance.IsSkipReleaseApi)
                Dialogs.AddHintDialog(HintType.IvrelHeart).Subscribe();
            else
                yield return Wait.For(SendAndShow(node, isInTutorial));
        }
        finally
        {
            view.SetPinchActive(true);
            view.IsScrollGuarded = false;
        }
    }

    Observable<bool> Confirm(HeartScopeNodeData node, bool isInTutorial) => Dialogs.AddHeartScopeReleaseYesNoDialog(new()
    {
        Title = "マスの解放", Confirm = view.NodeDetail.ReleaseCondition + "を消費してマスを解放しますか？", NodeData = node
    }, isInTutorial);

    IEnumerator<Wait> SendAndShow(HeartScopeNodeData node, bool isInTutorial)
    {
        // The release changes these three.
        var isFragment = node.IsFragmentReward;
        var label = view.NodeDetail.GetButtonMessage();
        var heroine = LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(data.HeroineID)?.Clone();
        var isStatus = node.RewardType == eRewardTypes.Parameter;
        var isReleased = false;
        using (Guard())
        {
            var tutorial = isInTutorial
                ? LocalUser.Instance.SetTutorialFlag((int)eTutorialIds.IVREL_MASS_RELEASE_21)
                : Observable.ReturnUnit();
            yield return Wait.For(tutorial.SelectMany(_ => Utility.Api.HeartScopeRelease(data, node)).Do(_ => isReleased = true));
            if (!isReleased)
                yield break;
            NodeReleaseAfter(node);
            if (!isStatus)
                yield return Wait.Seconds(view.ReleaseEffectSec);
        }
        // After a status, the next node can be chosen meanwhile.
        view.IsScrollGuarded = true;
        if (isStatus)
            yield return Wait.Seconds(view.ReleaseEffectSec);
        yield return Wait.For(AreaOpenAndRelationNodeOpen(node));
        if (!isStatus)
            yield return Wait.For(Perfomance(Describe(node, isFragment, label), heroine));
        if (isInTutorial)
            TutorialGuideCharaDialogs(TUTORIAL_GCSET_026_1,
                static () => TutorialDialogs(TUTORIAL_IPU_IVREL_000, TutorialReturnToQuestDialog));
    }

    void NodeReleaseAfter(HeartScopeNodeData node)
    {
        var isParameter = node.RewardType == eRewardTypes.Parameter;
        ClickDetailCancel();
        view.SetMateriaInventory();
        if (isParameter)
            view.CharaInfo.SetCountUp(node.MNode!, view.ReleaseEffectSec + view.InteractiveEffectSec);
        view.PlayOpenEffect(node.NodeIndex, isParameter);
        view.Heroine.Answer();
    }

    IEnumerator<Wait> AreaOpenAndRelationNodeOpen(HeartScopeNodeData node)
    {
        using var guard = node.RewardType == eRewardTypes.Parameter ? null : Guard();
        var woken = GrowthBoard.NewlyReachable(data.CharacterData.HeratScopeFlag, node.MNode!, data.NodeAt);
        if (woken.Count > 0)
        {
            view.PlayInteractiveEffect(woken);
            yield return Wait.Seconds(view.InteractiveEffectSec);
        }
        view.StopAllInteractiveEffect();
        view.CharaInfo.EndCountUp();
        view.Refresh();
    }

    IEnumerator<Wait> Perfomance(HeartScopeReleaseData reward, Api.DataUserInventory.TUserHeroineInventory? heroine)
    {
        var rise = data.HeroineLvArgument;
        data.HeroineLvArgument = null;
        yield return MainCanvas.AddGetHexAnim(reward).ToYieldInstruction();
        if (reward.NodeData!.RewardType != eRewardTypes.Voice || heroine is null)
            yield break;
        yield return MainCanvas.AddHeroineExpGet(new(heroine, data.HeroineExp)).ToYieldInstruction();
        if (rise is not null)
            yield return MainCanvas.AddHeroineLvUp(rise).ToYieldInstruction();
    }

    HeartScopeReleaseData Describe(HeartScopeNodeData node, bool isFragment, string label) => new()
    {
        Title = Utility.Reward.RewardGetTitle(node.MNode!, isFragment),
        Reward = Utility.Reward.RewardMessage(node.MNode!, isFragment, data.CharacterData),
        Confirm = Utility.Reward.GetReleaseViewCloseText(node),
        Show = label,
        IsShowAnnounce = isFragment,
        NodeData = node,
        ReturnParameters = Utility.Data.ReturnParametersHeratScope(data)
    };

    /// <summary>Keeps fingers and the back key off the screen until it is disposed.</summary>
    static IDisposable Guard()
    {
        Header.Instance.SetActiveTouchGuard(true);
        return Disposable.Combine(BackButtonManager.RegisterBackAction(null), Disposable.Create(static () =>
        {
            if (Header.IsInstance)
                Header.Instance.SetActiveTouchGuard(false);
        }));
    }
}
