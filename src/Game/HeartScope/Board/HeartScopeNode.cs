using Nerith.UI;

namespace Nerith.HeartScope;

/// <summary>
/// A node as a facet whose colour and sign tell what it gives: dark while it is out of reach, edged with light when it
/// can be released, and a shining gem from then on.
/// </summary>
public sealed class HeartScopeNode : Component
{
    const float LightSeconds = 0.5f, LightScale = 1.35f;

    [Authored] readonly HeartScopeNodeTextures textures = null!;
    [Authored] readonly Shape hex = null!;
    [Authored] readonly Icon icon = null!;
    [Authored] readonly ItemIcon rewardChara = null!;
    [Authored] readonly Scenode? glow = null, rare = null, pointRoot = null;
    [Authored] readonly ItemIcon? requireItem = null;
    [Authored] readonly Text? point = null, caption = null;

    /// <summary>Shown by itself, in a panel or dialog: always lit, and without its cost.</summary>
    [Authored] readonly bool minimum = false;

    [Authored] public Button? Button { get; }

    public HeartScopeNodeData Data { get; private set; } = new();

    public Action<HeartScopeNode>? OnClick { get; set; }

    public bool IsStart => Data.MNode is { IsStart: > 0 };

    /// <summary>
    /// Whether the node is drawn as released. After a release this changes together with the effect, later than the record.
    /// </summary>
    public bool IsOpened { get; private set; }

    public bool IsInteractable { get; private set; }

    public Color Tint => hex.Tint ?? Color.White;

    public void SetData(HeartScopeData board, MHeartScope row)
    {
        Node.ActiveSelf = true;
        SetData(new HeartScopeNodeData { ParentData = board, NodeID = row.Id });
    }

    public void SetData(HeartScopeNodeData? data)
    {
        Data = data ?? new();
        if (Data.MNode is not { } row)
            return;
        SetIcon(row);
        SetRequireItem(row);
        Refresh();
    }

    public void Refresh()
    {
        if (Data.MNode is not { } row)
            return;
        IsOpened = Data.ParentData?.IsOpen(row) ?? false;
        IsInteractable = Utility.Node.IsInteractable(Data);
        SetHex();
    }

    /// <summary>Lights up.</summary>
    public void SetOpened()
    {
        IsOpened = true;
        SetHex();
        Swell(LightScale);
    }

    /// <summary>Comes within reach.</summary>
    public void SetReachable()
    {
        IsInteractable = true;
        SetHex();
        Swell(1 / LightScale);
    }

    public void SetActiveGlow(bool isOn) => glow?.ActiveSelf = isOn;

    public void SetPositoin(Vector2 steps) =>
        ((Quadnode)Transform).AnchoredPosition = steps * new Vector2(Utility.HORIZONAL_SPACING, Utility.VERTICAL_SPACING);

    public void ReplaceParent(HeartScopeReplaceParent layers) => pointRoot?.SetParent(layers.NumParent, keepWorld: true);

    public void Click() => OnClick?.Invoke(this);

    void SetHex()
    {
        var isLit = minimum || IsOpened || IsStart;
        hex.Style = StyleOf(isLit);
        icon.Color = isLit ? Color.White : Color.Lerp(Tint, Color.White, IsInteractable ? 0.6f : 0.25f);
        icon.Alpha = isLit || IsInteractable ? 1 : 0.6f;
        icon.Quad.AnchoredPosition = new(0, isLit ? 0 : 8);
        pointRoot?.ActiveSelf = !isLit;
        var costAlpha = IsInteractable ? 1 : 0.55f;
        point?.Alpha = costAlpha;
        requireItem?.Node.Get<Graphic>()?.Alpha = costAlpha;
    }

    string StyleOf(bool isLit)
    {
        if (minimum)
            return "nodeLit";
        if (isLit)
            return "nodeReleased";
        return IsInteractable ? "nodeInReach" : "nodeDark";
    }

    void SetIcon(MHeartScope row)
    {
        var kind = Data.RewardType;
        if (textures.Find(row) is { } look)
        {
            hex.Tint = look.Color;
            icon.Sign = look.Icon;
        }
        rare?.ActiveSelf = kind != eRewardTypes.Parameter;
        icon.Node.ActiveSelf = kind != eRewardTypes.Character;
        rewardChara.Node.Parent!.ActiveSelf = kind == eRewardTypes.Character;
        if (kind == eRewardTypes.Character)
            rewardChara.ShowAlone(ItemIconType.Character, row.RewardValue);
        caption?.Value = kind == eRewardTypes.Parameter
            ? $"{MasterData.GetStatusTypeName((eStatusType)row.RewardValue, japanese: true)} +{row.RewardQuantity}"
            : Utility.Reward.Name(kind);
    }

    void SetRequireItem(MHeartScope row)
    {
        point?.Value = $"{row.ConsumeQuantity}";
        requireItem?.ShowCost((RequireType)row.ConsumeType, row.CharacterId);
    }

    void Swell(float from)
    {
        hex.Transform.LocalScale = new Vector3(from);
        hex.Transform.ScaleTo(1, LightSeconds).Ease(Ease.BackOut);
    }
}
