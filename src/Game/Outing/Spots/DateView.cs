using static Nerith.Tutorial.TutorialFlag;
using static Nerith.Tutorial.Utility;

namespace Nerith.UI;

/// <summary>The outing screen: the heroine, the player's tickets, and her places.</summary>
public sealed class DateView : UIView
{
    const int MostTickets = 9999;

    [Authored] readonly DateSpotSelect dateSpotSelect = null!;
    [Authored] readonly TextEx ticket = null!, heroineName = null!, heroineLv = null!;
    [Authored] readonly HeroineIcon charaIcon = null!;
    [Authored] readonly VoiceWindow voiceWindow = null!;

    public void SetHeroine(int heroineId)
    {
        voiceWindow.Close();
        dateSpotSelect.SetHeroine(heroineId);
        charaIcon.SetHeroine(heroineId);
        heroineName.Value = HeroineUtility.GetPersonalName(heroineId);
        heroineLv.SetText(LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(heroineId)?.Level ?? 0);
    }

    public void SetTab(DateTabMean mean) => dateSpotSelect.SetTab(mean);

    public void SetTicket(int count) => ticket.SetText(Math.Min(count, MostTickets));

    /// <summary>Plays a voice line of the heroine and shows its text.</summary>
    public void Say(MSoundData? line)
    {
        if (line is null)
            return;
        SoundUtility.PlayVoice(line);
        voiceWindow.SetTalker(line.HeroineId);
        voiceWindow.SetUp(line.Name);
    }

    /// <summary>Guides a player who has never finished an outing to the first place.</summary>
    public void SetTutorial()
    {
        if (Tutorial.TutorialFlag.Instance.IsFlag(CustomFlag.NonForced_DateEnd) && !ADV.Unfinished.IsOuting)
            TutorialGuideCharaDialogs(TUTORIAL_GCSET_016_0, () => TutorialDialogs(TUTORIAL_IPU_DATE_000,
                () => TutorialGuideCharaDialogsWithWait(TUTORIAL_GCSET_016_1, dateSpotSelect.EmphasisElement)));
    }
}
