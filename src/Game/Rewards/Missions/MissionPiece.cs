/*
 * Fills one cell of a mission panel from a mission and the player's record, and decides where a
 * click leads. Set has to run before ClearEffect, because it works out isClear, on which both the
 * click and the glitter depend. The effect's handle is kept until ClearEffect stops it, and
 * destruction goes the same way.
 */
using Nerith.Effect;
using UserMission = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.UI;

/// <summary>
/// One of a panel's nine missions. PatternA: open; PatternC: open, for beginners; PatternD: cleared; PatternB:
/// received.
/// </summary>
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
        uISwitch.SetMode(ModeOf(mission, record));
        // A mission without a record counts as not cleared, since null differs from 1.
        challenge.ActiveSelf = record?.IsClear != 1 && MasterData.IsMissionTransition(mission.Task);
        buttonEx.Interactable = record?.IsReceipt != 1;
        buttonEx.Clicked.Subscribe(_ =>
        {
            // isClear comes from a pattern that fails on null, so the record exists in this
            // branch.
            if (isClear)
                receive(record!);
            else
                MasterData.MissionTransition(mission.Task, mission.EventId);
        }).AddTo(this);
    }

    /// <summary>Plays the glitter on a mission whose reward can be received, or stops it.</summary>
    public void ClearEffect(bool enable)
    {
        // Repeated calls with true keep the one running effect. True on a mission that is not
        // receivable falls through and stops it.
        if (enable && isClear)
            effHandle ??= UIManager.Instance.PlayEffect(Glitter, Vector3.Zero, parent: Transform);
        else if (effHandle is not null)
        {
            UIManager.Instance.StopEffect(effHandle, isHide: true);
            effHandle = null;
        }
    }

    protected override void OnDestroy() => ClearEffect(enable: false);

    static SwitchMode ModeOf(MMission mission, UserMission? record)
    {
        // Tested first, so a received mission looks received whatever IsReceivable says.
        if (record?.IsReceipt == 1)
            return SwitchMode.PatternB;
        if (record is { IsReceivable: true })
            return SwitchMode.PatternD;
        return mission.Set == eMissionType.Beginer ? SwitchMode.PatternC : SwitchMode.PatternA;
    }
}
