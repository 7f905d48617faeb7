namespace Nerith.Battle;

/// <summary>Shows the cheer that was sent, and the medals that the player got for it.</summary>
public sealed class YellSendAnimationView : NoticePanel
{
    const string DISP_TEXT_SEND_YELL_ONLY = "エールを贈りました。";
    const string DISP_TEXT_FORMAT_GET_RANK_MEDAL = "エールを贈りました。\nランクメダル {0:#,0}を入手しました。";

    [Authored] readonly StampIcon stampIcon = null!;
    [Authored] readonly Text dispText = null!;

    public void SetData(int stampId, int getRankMedalNum)
    {
        stampIcon.SetStamp(stampId);
        dispText.Value = getRankMedalNum < 1 ? DISP_TEXT_SEND_YELL_ONLY : string.Format(DISP_TEXT_FORMAT_GET_RANK_MEDAL, getRankMedalNum);
    }
}
