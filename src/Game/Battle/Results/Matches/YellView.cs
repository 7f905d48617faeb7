using Nerith.Networking;
using Nerith.Quests;

namespace Nerith.Battle;

/// <summary>Lets the player send the opponent a cheer after a match.</summary>
public sealed class YellView : ResultPanel
{
    [Authored] readonly Scenode yellBaseObject = null!;
    [Authored] readonly Text rivalName = null!;

    bool isSending;

    /// <summary>Whether a cheer has been sent or the player has declined.</summary>
    public bool IsSelectStamp { get; private set; }

    /// <summary>The id of the stamp that was sent, or 0.</summary>
    public int StampId { get; private set; }

    static ResumeSettings Resume => ResumeSettings.Instance;

    public void ViewOpen()
    {
        rivalName.Value = Matches.RivalName;
        foreach (var stamp in MasterData.GetMStampAllDatas())
        {
            var cell = yellBaseObject.Clone();
            cell.Name = stamp.stamp;
            cell.ActiveSelf = true;
            cell.Below<StampIcon>(inactive: true)!.SetStamp(stamp.id);
            cell.Get<Button>()!.Clicked.Subscribe(_ => Send(stamp.id)).AddTo(this);
        }
        FadeIn();
    }

    protected override void OnBack() => Cancel();

    static void CountTowardsHighBounty()
    {
        var user = LocalUser.Instance;
        var left = user.HighBountyChallenge.CurrentValue;
        var beginsAnew = left == 0 && (user.RankRights.CurrentValue - user.PvpChallenge.CurrentValue) % MatchRules.HighBountyRound == 0;
        user.UpdateHighBountyChallenge(beginsAnew ? MatchRules.HighBountyRound : left - 1);
        if (beginsAnew || left == 1)
            Resume.IsEXChallenge.Value = beginsAnew ? 0 : 1;
    }

    void Cancel() => IsSelectStamp |= !isSending;

    void Send(int stampId)
    {
        if (isSending || IsSelectStamp)
            return;
        isSending = true;
        API.PvPYellSend(Matches.IsInEvent, Matches.Rival, stampId).Subscribe(sent =>
        {
            LocalUser.Instance.Merge(sent.Response);
            CountTowardsHighBounty();
            StampId = stampId;
            IsSelectStamp = true;
        }, _ => isSending = false).AddTo(this);
    }
}
