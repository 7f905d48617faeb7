/*
 * Runs the notebook screen between the server, the header's character ring and the view. Open
 * fetches the records and passes them on inside a copy of the data; OnAwake merges them into the
 * local user, sets up the view and listens to the ring. A choice on the ring goes through
 * ChoiceHeroine to the view, and Dispose undoes what was set on the header.
 */
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>A heroine's notebook: what the player knows of her, or the stories that they have in common.</summary>
public sealed class HeroineProfilePresenter : UIPresenter<HeroineProfileData>
{
    [Authored] readonly HeroineProfileView view = null!;

    HeroineProfileData data = null!;
    ActiveHandle? scenarioBadges;
    /// <summary>
    /// The heroine on show. It follows the ring, while data.HeroineId stays the one the notebook
    /// was opened with.
    /// </summary>
    int heroineId;

    /// <summary>Asks the server for the heroine's records and opens the screen.</summary>
    public static Observable<UIView> Open(HeroineProfileData data) => API.ProfileGet()
        .Select(request => MainCanvas.AddHeroineProfileView(data with { Response = request.Response })).WhereNotNull();

    /// <summary>Frames the heroine who has come in place of the one before.</summary>
    public override void OnChangeData() => CommunicateManager.ShowBeside(data.CommunicateManager);

    protected override void OnAwake(HeroineProfileData data)
    {
        this.data = data;
        // Must come before the view is filled, as the view reads the dating list and the heroine's
        // record from LocalUser.
        Merge(data.Response);
        view.Set(data);
        // Needs view.Set first, since the profile page reads the ranking from the data stored
        // there.
        SetHeroine(data.HeroineId);
        Header.Instance.SetCharacterRingChange(ChoiceHeroine);
        if (HeroineProfileUtility.IsMemory(data.OpenContentsType))
            scenarioBadges = Header.Instance.ShowCharacterRingScenarioBadge();
        view.WhenOpen(() => view.OpenUnit(data.SelectId));
        CommunicateManager.ShowBeside(data.CommunicateManager);
    }

    protected override void Dispose()
    {
        if (!Header.IsInstance)
            return;
        Header.Instance.RemoveCharacterRingChange(ChoiceHeroine);
        scenarioBadges = Header.Instance.HideCharacterRingScenarioBadge(scenarioBadges);
    }

    static void Merge(Api.Profile.ResponseGet response)
    {
        LocalUser.Instance.Merge(response);
        LocalUser.Instance.UpdateDatingData(response.DateSpotList);
    }

    void ChoiceHeroine(int id)
    {
        if (id != heroineId)
            SetHeroine(id);
        // The ring closes even if the heroine on show is chosen again; only the refill is skipped.
        Header.Instance.CloseCharacterRingEvent(static () => { });
    }

    void SetHeroine(int id)
    {
        heroineId = id;
        view.SetHeroine(id);
    }

    void ClickReward() => Dialog.Instance.AddHeroineLevelRewardDialog(heroineId, view.HeroineLevel).Subscribe().AddTo(this);

    void ClickRanking() => MainCanvas.AddRankingView(new() { HeroineID = heroineId });

    void ClickUnlockProfile() => Dialog.Instance.AddHintDialog(HintType.HeroineLevel).Subscribe().AddTo(this);

    void OpenGuide() => Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_TIPS_SCENARIO_TOP);
}
