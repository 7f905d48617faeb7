/*
 * Shows a place in one of two modes, and starts what the chosen tab stands for. SetUp stores the
 * place, fills the cell and lets SetMean pick the mode: with a story, a tap plays it; without one,
 * Click goes by the state from CurrentState. A new outing passes through Ask and, if it applies,
 * the tutorial step to DatingStartDialogResponse, which changes to the outing's scene; one under
 * way goes there directly. SetUp must run before a tap or a look at spotState, since both read the
 * stored place.
 */
using Nerith.Date;
using Nerith.Tutorial;
using static Nerith.General.SoundDefine;
using static Nerith.General.TutorialDefine;

namespace Nerith.UI;

/// <summary>A cell for one place: its level, the cost of an outing, and its charm.</summary>
public sealed class DateSpotElement : Component
{
    [Authored] readonly ItemIcon thumbnail = null!, charm = null!;
    [Authored] readonly TextEx spotName = null!, level = null!, ticket = null!, grayOutText = null!, storyTitle = null!;
    [Authored] readonly SliderEx exp = null!;
    [Authored] readonly Scenode lockCover = null!, completeMark = null!, charmVeil = null!, playingMark = null!, cost = null!;

    DateSpotData data = null!;
    DateStory? story;
    int heroineId;

    public enum SpotState { Invalid, Playable, LackCost, Lock }

    [Authored] public ButtonEx Button { get; } = null!;

    SpotState spotState => CurrentState(data);

    /// <summary>Whether an outing to the place can start. One that is already under way can always continue.</summary>
    public static SpotState CurrentState(DateSpotData spot)
    {
        // Tested first, so that neither a lock nor a lack of tickets stops a running outing: at a
        // cost of 3 with 2 tickets left it is still Playable, whereas a new one would be LackCost.
        if (DateDataUtility.IsUnderWay(spot.DatingData.Id))
            return SpotState.Playable;
        if (spot.IsLock)
            return SpotState.Lock;
        return spot.HasCost ? SpotState.Playable : SpotState.LackCost;
    }

    public void SetUp(DateSpotData spot, int heroine, DateTabMean mean)
    {
        data = spot;
        heroineId = heroine;
        // Once the charm is given, the level is shown as the maximum and the bar further down as
        // full, whatever experience is stored.
        var rank = spot.GetCharm ? DateDataUtility.MAX_SPOT_LEVEL : spot.SpotLevel;
        thumbnail.ShowBare(ItemIconType.DatingThumbnail, spot.DatingSpotData.Id);
        charm.ShowBare(ItemIconType.Charm, spot.DatingData.CharmId);
        spotName.Value = spot.DatingSpotData.Name;
        ticket.SetText(spot.ConsumeTicket);
        level.SetText(rank);
        exp.Value = spot.GetCharm ? 1 : DateDataUtility.SpotExpLevelRate(spot.DateSpot?.SpotExp ?? 0);
        completeMark.ActiveSelf = spot.GetCharm;
        charmVeil.ActiveSelf = !spot.GetCharm;
        playingMark.ActiveSelf = DateDataUtility.IsUnderWay(spot.DatingData.Id);
        SetMean(mean);
    }

    /// <summary>Chooses what a tap starts: an outing to the place, or the story of a level.</summary>
    void SetMean(DateTabMean mean)
    {
        story = mean >= DateTabMean.RankUpEvent1to2 ? new(data.DatingData, mean) : null;
        storyTitle.Value = story?.Title ?? "";
        exp.Node.ActiveSelf = story is null;
        cost.ActiveSelf = story is null;
        // Only a lock disables the button, and it does so on the story tabs too. With LackCost the
        // button stays tappable, because Click then offers the way to the shop.
        var isLocked = spotState == SpotState.Lock;
        lockCover.ActiveSelf = isLocked;
        Button.Interactable = !isLocked;
        grayOutText.Value = string.Format(Word.DATING_SPOT_OPEN_CONDITION, data.BeforeDating?.SpotData.Name ?? "---",
            DateDataUtility.NEXT_OPEN_SPOT_LEVEL);
    }

    void Click()
    {
        // The order matters. A story costs no tickets, so it comes before any look at the state.
        // An outing under way also counts as Playable, so it must be caught before the last case,
        // or the player would be asked again.
        if (story is not null)
            story.Play(RankUpScenarioData(story.Mean)).Subscribe().AddTo(this);
        else if (spotState == SpotState.LackCost)
            Dialog.Instance.AddHintDialog(HintType.DatingTicket,
                static () => MissionUtility.GoToShop(SHOP.ShopCategoryType.Ether))
                .Subscribe().AddTo(this);
        else if (DateDataUtility.IsUnderWay(data.DatingData.Id))
            // It costs nothing more, and tells by itself that it goes on.
            DatingStartDialogResponse(isYes: true);
        else if (spotState == SpotState.Playable)
            Ask();
    }

    /// <summary>Scene arguments that return the player to the same tab after the story.</summary>
    static Dictionary<string, object?> RankUpScenarioData(DateTabMean mean)
    {
        Dictionary<string, object?> arguments = [];
        arguments.AddCommunicateSubView(CommunicateUIManager.SubView.Dating);
        arguments.AddDatingTab(mean);
        return arguments;
    }

    void Ask()
    {
        var text = string.Format(Word.DATING_SPOT_START_DIALOG, HeroineUtility.GetPersonalName(heroineId),
            data.DatingSpotData.Name, data.SpotLevel);
        var isTaught = TutorialFlag.Instance.IsFlag(TutorialFlag.CustomFlag.NonForced_DateEnd);
        Dialog.Instance.AddYesNoDialog(Word.DATING_SPOT_START_DIALOG_TITLE, text, costs: true)
            .Subscribe(isTaught ? TutorialDialogResponse : DatingStartDialogResponse).AddTo(this);
    }

    /// <summary>
    /// The answer is passed on unchanged once the flag request has delivered, so a No records the
    /// tutorial step as well but starts nothing.
    /// </summary>
    void TutorialDialogResponse(bool isYes) => LocalUser.Instance.SetTutorialFlag((int)eTutorialIds.DATE_SELECT_SPOT_19)
        .Subscribe(_ => DatingStartDialogResponse(isYes)).AddTo(this);

    void DatingStartDialogResponse(bool isYes)
    {
        if (!isYes)
            return;
        DateDataUtility.Say(heroineId, eSoundTags.DATE_SELECTED_SPOT);
        LevelManager.Instance.ChangeTo(
            LevelManager.SceneType.Date, new() { [DateSceneManager.KEY_ARGUMENT] = new DateSceneArgument(data.DatingData) });
    }
}
