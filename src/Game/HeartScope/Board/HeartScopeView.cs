using Nerith.Effect;
using Nerith.UI;
using static Nerith.HeartScope.Utility;

namespace Nerith.HeartScope;

/// <summary>
/// A character's board under the night sky, to be dragged and zoomed, between her panel and that of the selected node.
/// </summary>
public sealed class HeartScopeView : UIView, ILateUpdate, IWheel
{
    const float ZoomStep = 5, EffectScale = 1.1f, GlideSeconds = 0.25f;

    static readonly RequireType[] heldKinds =
        [RequireType.Rainbow, RequireType.Gold, RequireType.Silver, RequireType.Bronze, RequireType.Key, RequireType.Fragment];

    [Authored] readonly HeartScopeNode baseNode = null!;
    [Authored] readonly BoardLinks links = null!;
    [Authored] readonly HeartScopeReplaceParent replaceParent = null!;
    [Authored] readonly PinchScaleManager zoom = null!;
    [Authored] readonly Pinch pinch = null!;
    [Authored] readonly ScrollView scrollRect = null!;

    /// <summary>The player's stocks of the materials, in the order of <see cref="heldKinds"/>.</summary>
    [Authored] readonly List<Text> releaseItemNum = [];
    [Authored] readonly List<ItemIcon> releaseItemIcons = [];

    readonly Dictionary<int, HeartScopeNode> nodes = [];
    readonly List<EffHandle?> effects = [];
    Tween? glide;
    bool isWheeled;

    [Authored] public HeartScopeCharaInfo CharaInfo { get; } = null!;
    [Authored] public HeartScopeNodeDetail NodeDetail { get; } = null!;
    [Authored] public HeroineAnswer Heroine { get; } = null!;
    [Authored] public float ReleaseEffectSec { get; } = 1.2f;
    [Authored] public float InteractiveEffectSec { get; } = 1.2f;

    public HeartScopeData Data { get; private set; } = null!;

    public IEnumerable<HeartScopeNode> Nodes => nodes.Values;

    public bool IsScrollGuarded { get; set; }

    /// <summary>The node that the panel shows, or has shown last.</summary>
    public HeartScopeNode? Chosen => GetNode(NodeDetail.NodeData?.NodeIndex ?? INVALID_ID);

    /// <summary>Keys begin beside what is released, and so where the board is looked at.</summary>
    public override Control? FirstControl =>
        (Nodes.FirstOrDefault(static node => node is { IsInteractable: true, IsOpened: false }) ?? Nodes.FirstOrDefault())?.Button;

    public void Init(HeartScopeData board)
    {
        Data = board;
        foreach (var row in board.MNodeList.Where(static row => Utility.Node.IsValidID(row.NodeId)))
        {
            var node = nodes[row.NodeId] = baseNode.Another();
            node.Node.Name = $"node{row.NodeId}";
            node.OnClick = ClickNode;
            node.SetData(board, row);
        }
        foreach (var (icon, kind) in releaseItemIcons.Zip(heldKinds))
            icon.ShowCost(kind, board.CharacterID);
        Heroine.Show(board.CharacterID);
        LayOut();
        Refresh();
    }

    public void Refresh()
    {
        foreach (var node in Nodes)
            node.Refresh();
        links.Show(nodes);
        CharaInfo.Refresh(Data);
        NodeDetail.Refresh();
        SetMateriaInventory();
    }

    public HeartScopeNode? GetNode(int number) => nodes.GetValueOrDefault(number);

    public void ClickNode(HeartScopeNode node)
    {
        if (Input.Touches.Count > 1 || node.IsStart)
            return;
        ClearGlow();
        Data.NodeID = node.Data.NodeIndex;
        NodeDetail.SetUp(node.Data);
        CharaInfo.AnimGrowParameter(node.Data);
        node.SetActiveGlow(true);
        GlideTo(node);
    }

    public void ClearGlow() => Chosen?.SetActiveGlow(false);

    public void Reveal(HeartScopeNode node) => scrollRect.Reveal((Quadnode)node.Transform);

    public void SetPinchActive(bool isOn) => pinch.Enabled = isOn;

    public void SetMateriaInventory()
    {
        foreach (var (text, kind) in releaseItemNum.Zip(heldKinds))
            text.Value = $"× {RequireTUserItemQuantity(kind, Data.CharacterData)}";
    }

    public void PlayOpenEffect(int number, bool isParameter)
    {
        if (GetNode(number) is not { } node)
            return;
        PlayEffect(isParameter ? "UI_07_Hex_Release00" : "UI_07_Hex_Key_Release00", node);
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0339_sphere_open01);
        node.SetOpened();
        links.Show(nodes);
    }

    public void PlayInteractiveEffect(IEnumerable<int> numbers)
    {
        foreach (var node in numbers.Select(GetNode).OfType<HeartScopeNode>())
        {
            PlayEffect("UI_07_Hex_Release01", node);
            node.SetReachable();
        }
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0340_sphere_open02);
    }

    public void StopAllInteractiveEffect()
    {
        foreach (var effect in effects.Where(static effect => effect is { status: not EffHandle.Status.Stopped }))
            if (UIManager.IsInstance)
                UIManager.Instance.StopEffect(effect, isHide: true);
        effects.Clear();
    }

    public void LateUpdate()
    {
        scrollRect.Enabled = !IsScrollGuarded && !pinch.IsDoubleTap;
        if (pinch.Delta != 0 && (pinch.IsDoubleTap || isWheeled))
            zoom.UpdateZoomRate(MathF.CopySign(ZoomStep, pinch.Delta));
        isWheeled = false;
    }

    /// <summary>A wheel that turns over a dialog does not come here, and zooms nothing.</summary>
    bool IWheel.OnWheel(Pointer pointer)
    {
        isWheeled = true;
        return true;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        StopAllInteractiveEffect();
    }

    /// <summary>Brings a node out from under the panels.</summary>
    void GlideTo(HeartScopeNode node)
    {
        glide?.Kill();
        var content = scrollRect.Content;
        var from = content.AnchoredPosition;
        Reveal(node);
        var to = content.AnchoredPosition;
        content.AnchoredPosition = from;
        if (to != from)
            glide = content.SlideTo(to, GlideSeconds).Ease(Ease.CubicOut);
    }

    /// <summary>As a child of the node, it follows drag and zoom.</summary>
    void PlayEffect(string name, HeartScopeNode node) =>
        effects.Add(UIManager.Instance.PlayEffect(name, Vector3.Zero, EffectScale, EffectScale, parent: node.Transform));

    /// <summary>Gives the board its size and the nodes their places, and turns to the selected one.</summary>
    void LayOut()
    {
        var positions = Nodes.Select(static node => node.Data.Position).Append(Vector2.Zero).ToList();
        var low = positions.Aggregate(Vector2.Min);
        var high = positions.Aggregate(Vector2.Max);
        var size = high - low + new Vector2(BOARD_MARGIN);
        var middle = (low + high) / 2;
        scrollRect.Content.SizeDelta = size * new Vector2(HORIZONAL_SPACING, VERTICAL_SPACING);
        foreach (var node in Nodes)
        {
            node.SetPositoin(node.Data.Position - middle);
            node.ReplaceParent(replaceParent);
        }
        var focus = GetNode(Data.NodeID)?.Data.Position ?? middle;
        scrollRect.Position = Vector2.Clamp((size / 2 + focus - middle) / size, Vector2.Zero, Vector2.One);
    }
}
