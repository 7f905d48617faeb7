using Nerith.UI;
using static Nerith.HeartScope.Utility;

namespace Nerith.HeartScope;

/// <summary>What the selected node gives and costs, and the button that releases it.</summary>
public sealed class HeartScopeNodeDetail : Component
{
    public enum ScriptAnims { Enter, ChangeIn, ChangeOut, Exit }

    /// <summary>The label of the button that opens a kind of reward.</summary>
    [AuthoredRecord]
    public sealed class ReleaseButtonName
    {
        [Authored] public eRewardTypes RewardType { get; set; }
        [Authored] public string ReleaseText { get; set; } = "";
    }

    [Authored] readonly Text title = null!, rewardExplain = null!, consumeName = null!, consumeCount = null!;
    [Authored] readonly ItemIcon consumeIcon = null!;
    [Authored] readonly HeartScopeNode node = null!;
    [Authored] readonly ScriptAnimMulti scriptAnim = null!;
    [Authored] readonly Scenode detailWindow = null!, consumeElement = null!, releasedObj = null!, disableReleaseRaycast = null!;
    [Authored] readonly Toggle skipToggle = null!;
    [Authored] readonly Button cancelButton = null!;
    [Authored] readonly List<ReleaseButtonName> releaseButtonNames = [];
    [Authored] readonly Color enoughColor = GameDefine.DEFAULT_COLOR, lackingColor = GameDefine.DISABLED_COLOR;

    BackButtonManager.Handle? backKey;

    [Authored] public Button ReleaseButton { get; } = null!;

    public Action? OnRelease { get; set; }

    public Action? OnCancel { get; set; }

    public HeartScopeNodeData? NodeData { get; private set; }

    public ScriptAnims Anim => Animation.Current;

    public bool IsOpened => NodeData?.MNode is { } row && NodeData.ParentData!.IsOpen(row);

    public bool IsReleasable => !IsOpened && Utility.Node.IsInteractable(NodeData);

    public bool IsSkipped => skipToggle.IsOn;

    public string ReleaseCondition => NodeData?.MNode is { } row ? Reward.UnlockExplain(row, NodeData.ParentData!) : "";

    PanelAnimation<ScriptAnims> Animation => field ??= new(scriptAnim, ScriptAnims.Exit);

    public void SetUp(HeartScopeNodeData shown)
    {
        var isSame = NodeData?.NodeID == shown.NodeID;
        NodeData = shown;
        if (Anim == ScriptAnims.Exit)
        {
            detailWindow.ActiveSelf = true;
            FrontWindow.Show(detailWindow, isShown: true, cancelButton);
            backKey?.Dispose();
            backKey = BackButtonManager.RegisterBackAction(Cancel);
            Show(ScriptAnims.Enter);
        }
        else if (!isSame)
            Animation.Play(ScriptAnims.ChangeIn, () => Show(ScriptAnims.ChangeOut));
        // Keys begin anew for each node, and not at the button that released the last one.
        if (Selection.IsShown)
            Selection.Select(cancelButton);
    }

    public void Refresh()
    {
        if (NodeData is not { MNode: { } row, ParentData: { } board, RewardType: var kind })
            return;
        title.Value = Reward.RewardTitle(kind);
        rewardExplain.Value =
            Reward.Explain(kind, row.RewardValue, kind == eRewardTypes.Voice ? board.HeroineExp : row.RewardQuantity);
        node.SetData(NodeData);
        releasedObj.ActiveSelf = IsOpened;
        consumeElement.ActiveSelf = !IsOpened;
        ReleaseButton.Interactable = IsReleasable;
        disableReleaseRaycast.ActiveSelf = !IsReleasable;
        var held = Reward.Held(row, board);
        consumeIcon.ShowCost((RequireType)row.ConsumeType, board.CharacterID);
        consumeName.Value = Reward.CostName(row);
        consumeCount.Value = $"{held}/{row.ConsumeQuantity}";
        consumeCount.Color = held < row.ConsumeQuantity ? lackingColor : enoughColor;
    }

    public string GetButtonMessage() =>
        NodeData is { IsFragmentReward: false } shown
        && releaseButtonNames.Find(name => name.RewardType == shown.RewardType) is { ReleaseText: not "" } label
            ? label.ReleaseText
            : HeartScopeReleaseData.Unset;

    public void Release()
    {
        if (Input.Touches.Count <= 1 && IsReleasable)
            OnRelease?.Invoke();
    }

    public void Cancel() => OnCancel?.Invoke();

    public void Close()
    {
        backKey?.Dispose();
        FrontWindow.Show(detailWindow, isShown: false);
        Animation.Play(ScriptAnims.Exit, () => detailWindow.ActiveSelf = false);
    }

    protected override void OnStart()
    {
        skipToggle.SetQuietly(LoadSkipPerformance());
        skipToggle.Changed.Subscribe(SaveSkipPerformance).AddTo(this);
    }

    protected override void OnDestroy() => backKey?.Dispose();

    void Show(ScriptAnims entrance)
    {
        Refresh();
        Animation.Play(entrance);
    }

    void TellOutOfReach() => UIManager.CreateToast("隣のマスを先に解放してください");
}
