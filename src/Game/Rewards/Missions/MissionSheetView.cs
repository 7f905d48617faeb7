/*
 * Fills one row of the mission list and decides from the record whether its button leads to the
 * mission or receives the reward. OnAwake works out buttonType first; the switch, the label and
 * the click handler then all read it. On receipt the row starts its own stamp and hands the
 * animation's length to the callback together with the record.
 */
using UserMission = Nerith.Api.DataUserMission.MissionData;

namespace Nerith.UI;

/// <summary>A row of the mission screen. PatternA: open; PatternB: cleared.</summary>
public sealed class MissionSheetView : Component
{
    public enum eButtonType { None, Challenge, Receive }

    [Authored] readonly MissionFace face = null!;
    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly ButtonEx button = null!;
    [Authored] readonly Text txtChallenge = null!, xpNum = null!;
    [Authored] readonly Scenode xp = null!, clear = null!, frame = null!;
    [Authored] readonly TweenFirst clearStamp = null!;

    /// <summary>A label for each type of mission, beginning with the daily ones.</summary>
    [Authored] readonly List<Scenode> type_list = [];

    public eButtonType buttonType { get; private set; }

    /// <param name="receive">Receives the reward. It gets the seconds that the stamp's animation takes.</param>
    public void OnAwake(MMission mission, UserMission? record, Action<UserMission, float> receive)
    {
        var isReceived = record?.IsReceipt == 1;
        // No record gives Challenge, so the receiving branch of the click has a record to pass on.
        buttonType = record?.IsClear == 1 ? eButtonType.Receive : eButtonType.Challenge;
        face.Set(mission, record?.Value ?? 0);
        uiSwitch.SetMode(buttonType == eButtonType.Receive ? SwitchMode.PatternB : SwitchMode.PatternA);
        clear.ActiveSelf = isReceived;
        frame.ActiveSelf = !isReceived;
        xp.ActiveSelf = mission.RewardTierXp != 0;
        xpNum.Value = $"+{mission.RewardTierXp}";
        // Labels go by their distance from Daily: index 0 belongs to Daily, index 1 to the type
        // one value higher. A type outside the list hides them all.
        foreach (var (index, label) in type_list.Index())
            label.ActiveSelf = index == mission.Set - eMissionType.Daily;

        var receiveText = isReceived ? "受取済み" : "受け取る";
        txtChallenge.Value = buttonType == eButtonType.Challenge ? "挑戦する" : receiveText;
        button.Node.ActiveSelf = buttonType == eButtonType.Receive || MasterData.IsMissionTransition(mission.Task);
        button.Interactable = !isReceived;
        button.Clicked.Subscribe(_ =>
        {
            // Arguments are evaluated before the call, so the stamp is already visible and its
            // sound started when receive begins.
            if (buttonType == eButtonType.Challenge)
                MasterData.MissionTransition(mission.Task);
            else
                receive(record!, Stamp());
        }).AddTo(this);
    }

    float Stamp()
    {
        clearStamp.Node.ActiveSelf = true;
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0339_sphere_open01);
        return clearStamp.GetAnimationTime();
    }
}
