using Nerith.Effect;
using UserMission = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.UI;

/// <summary>One of a panel's nine missions: open in PatternA, for a beginner C; cleared in PatternD; received in PatternB.</summary>
public sealed class MissionPiece : Component
{
    const string Glitter = "UI_21_PanelClear";

    [Authored] readonly MissionFace face = null!;
    [Authored] readonly UISwitch uISwitch = null!;
    [Authored] readonly ButtonEx buttonEx = null!;
    [Authored] readonly Text number = null!;
    [Authored] readonly Scenode challenge = null!;

    EffHandle? effHandle;
    bool isClear;

    public void Set(int position, MMission mission, UserMission? record, Action<UserMission> receive)
    {
        isClear = record is { IsReceivable: true };
        face.Set(mission, record?.Value ?? 0);
        number.Value = $"{position}";
        uISwitch.SetMode(record?.IsReceipt == 1 ? SwitchMode.PatternB
            : isClear ? SwitchMode.PatternD
            : mission.Set == eMissionType.Beginer ? SwitchMode.PatternC
            : SwitchMode.PatternA);
        challenge.ActiveSelf = record?.IsClear != 1 && MasterData.IsMissionTransition(mission.Task);
        buttonEx.Interactable = record?.IsReceipt != 1;
        buttonEx.Clicked.Subscribe(_ =>
        {
            if (isClear)
                receive(record!);
            else
                MasterData.MissionTransition(mission.Task, mission.EventId);
        }).AddTo(this);
    }

    /// <summary>A piece that can be received glitters while it is seen.</summary>
    public void ClearEffect(bool enable)
    {
        if (enable && isClear)
            effHandle ??= UIManager.Instance.PlayEffect(Glitter, Vector3.Zero, parent: Transform);
        else if (effHandle is not null)
        {
            UIManager.Instance.StopEffect(effHandle, isHide: true);
            effHandle = null;
        }
    }

    protected override void OnDestroy() => ClearEffect(enable: false);
}
