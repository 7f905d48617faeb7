using Nerith.UI;

namespace Nerith.HeartScope;

/// <summary>
/// Whose board it is, how far it is released, the character's values, and what the selected node would add to them.
/// </summary>
public sealed class HeartScopeCharaInfo : Component
{
    public enum ScriptAnims { Enter, ChangeOut, ChangeIn, Exit }

    [AuthoredRecord]
    public sealed class StatusParameter
    {
        [Authored] public InfoParameterTypes Type { get; set; } = InfoParameterTypes.HP;
        [Authored] public Text Current { get; set; } = null!;
        [Authored] public Text GrowUp { get; set; } = null!;
        [Authored] public Scenode Arrow { get; set; } = null!;
    }

    const string Missing = "---";

    /// <summary>The share of a release's effects in which its status counts up.</summary>
    const float CountUpShare = 2f / 3;

    [Authored] readonly ItemIcon charaIcon = null!;
    [Authored] readonly Text charaName = null!, heroineName = null!, nodeProgress = null!, nodeMax = null!;
    [Authored] readonly Slider progressGauge = null!;
    [Authored] readonly Scenode progressObj = null!, completeObj = null!;
    [Authored] readonly ScriptAnimMulti scriptAnim = null!;
    [Authored] readonly List<StatusParameter> statuses = [];
    [Authored] readonly Color defaultParamColor = GameDefine.DEFAULT_COLOR, countupParamColor = GameDefine.UP_COLOR;

    HeartScopeData data = null!;
    HeartScopeNodeData? nodeData;
    Tween? countUp;

    public ScriptAnims Anim => Animation.Current;

    public bool IsCountUp => countUp is { IsAlive: true };

    CharacterData CharaData => data.CharacterData;

    PanelAnimation<ScriptAnims> Animation => field ??= new(scriptAnim, ScriptAnims.Enter);

    public void Refresh(HeartScopeData board)
    {
        data = board;
        charaIcon.SetItem(LocalUser.Instance.GetTUserCharacterInventoryByCharaId(board.CharacterID));
        charaName.Value = board.MCharacter?.Name ?? Missing;
        heroineName.Value = board.MHeroine?.Name ?? Missing;
        // The start node is released from the beginning, and does not count.
        var released = board.OpenMNodeList.Count - 1;
        var all = board.MNodeList.Count - 1;
        var isComplete = released == all;
        progressObj.ActiveSelf = !isComplete;
        completeObj.ActiveSelf = isComplete;
        nodeProgress.Value = isComplete ? "" : $"{released}";
        nodeMax.Value = isComplete ? "" : $"{all}";
        progressGauge.Value = isComplete ? 1 : (float)released / all;
        ShowCurrent();
    }

    public void AnimGrowParameter(HeartScopeNodeData node)
    {
        var isSame = nodeData?.NodeID == node.NodeID;
        nodeData = node;
        if (node.MNode is not { } row || data.IsOpen(row) || row.Raises() == InfoParameterTypes.Invalid)
            HideGrowParameter();
        else if (Anim == ScriptAnims.Exit)
            ShowGain(ScriptAnims.Enter);
        else if (!isSame)
            Animation.Play(ScriptAnims.ChangeOut, () => ShowGain(ScriptAnims.ChangeIn));
    }

    public void HideGrowParameter(Action? finished = null) => Animation.Play(ScriptAnims.Exit, finished);

    /// <summary>Lets the status that a node has just raised count up to its new value.</summary>
    public void SetCountUp(MHeartScope row, float effectSeconds)
    {
        if (statuses.Find(line => line.Type == row.Raises()) is not { } line)
            return;
        var now = CharaData.ValueOf(line.Type);
        line.Current.Color = countupParamColor;
        countUp?.Kill();
        var seconds = effectSeconds * CountUpShare;
        countUp = Tween.Count(now - row.RewardQuantity, now, seconds, value => line.Current.Value = $"{value}")
            .Ease(Ease.Linear).For(this).OnComplete(ShowCurrent);
    }

    /// <summary>Ends the count and takes its colour back.</summary>
    public void EndCountUp()
    {
        countUp?.Kill(complete: true);
        foreach (var line in statuses)
            line.Current.Color = defaultParamColor;
    }

    void ShowCurrent()
    {
        foreach (var line in statuses)
            line.Current.Value = $"{CharaData.ValueOf(line.Type)}";
    }

    void ShowGain(ScriptAnims entrance)
    {
        var row = nodeData!.MNode!;
        foreach (var line in statuses)
        {
            line.GrowUp.Node.ActiveSelf = line.Arrow.ActiveSelf = line.Type == row.Raises();
            line.GrowUp.Value = line.Type == InfoParameterTypes.SkillLV
                ? $"{CharaData.Skill_Level + 1}"
                : $"(<color=#2595E2>+{row.RewardQuantity:N0}</color>)";
        }
        Animation.Play(entrance);
    }
}

/// <summary>The values that nodes raise: the main skill's level, or a status by its own number.</summary>
public enum InfoParameterTypes
{
    SkillLV = -2, Invalid = -1,
    HP = 1, PhysicalATK, MagicATK, PhysicalDEF, MagicDEF, SPD, CriticalRate, CriticalDamage, RecoverSP = 10
}

public static class InfoParameters
{
    public static int ValueOf(this CharacterData character, InfoParameterTypes type) => type == InfoParameterTypes.SkillLV
        ? character.Skill_Level
        : (int)character.GetParam(character.Level).GetParam((eStatusType)type);

    public static InfoParameterTypes Raises(this MHeartScope row) => (eRewardTypes)row.RewardType switch
    {
        eRewardTypes.Parameter => (InfoParameterTypes)row.RewardValue,
        eRewardTypes.MainSkillLevel => InfoParameterTypes.SkillLV,
        _ => InfoParameterTypes.Invalid
    };
}
