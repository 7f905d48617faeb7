using Nerith.Auralis;
using Nerith.Date;
using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>
/// Lists the places to which the player can go with a heroine. She speaks up after a while without a tap.
/// </summary>
public sealed class DatePresenter : UIPresenter<DatePresenter.AwakeData>, IUpdate
{
    const float VoiceFade = 0.1f;

    [Authored] readonly DateView view = null!;

    AwakeData argument = null!;
    MHeroine mHeroine = null!;
    float neglectTimer;

    /// <summary>Fetches the player's progress with each place from the server, and opens the screen.</summary>
    public static Observable<UIView> Open(AwakeData data) =>
        DateDataUtility.Api.DateGet().Select(_ => MainCanvas.AddDateView(data)).WhereNotNull();

    public override void OnChangeData() => CommunicateManager.ShowBeside(argument.CommunicateManager);

    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        view.SetTicket(DateDataUtility.DateTicketHavingNum());
    }

    public void Update()
    {
        neglectTimer -= Time.Delta;
        if (neglectTimer >= 0 || SoundManager.Instance.VoicePlayer.IsPlaying())
            return;
        view.Say(SoundUtility.RandomSoundData(DateDataUtility.DateAllVoices(), eSoundTags.DATE_SELECTING_SPOT, mHeroine.Id));
        ReglectTimeReset();
    }

    protected override void OnAwake(AwakeData data)
    {
        argument = data;
        ChangeHeroine(data.heroineId);
        CommunicateManager.ShowBeside(data.CommunicateManager);
        Header.Instance.SetCharacterRingChange(ChangeHeroine);
        var tab = data.Datas.GetDatingTab();
        if (tab != DateTabMean.DateStart)
            view.SetTab(tab);
        if (data.Datas.GetOpenScenarioList())
            view.WhenOpen(ClickScenarioList);
        view.SetTutorial();
    }

    protected override void Dispose()
    {
        if (Header.IsInstance)
            Header.Instance.RemoveCharacterRingChange(ChangeHeroine);
    }

    void ChangeHeroine(int heroineId)
    {
        mHeroine = MasterData.GetMHeroine(heroineId)!;
        view.SetHeroine(heroineId);
        view.SetTicket(DateDataUtility.DateTicketHavingNum());
        SoundManager.Instance.VoicePlayer.Stop(VoiceFade);
        ReglectTimeReset();
        Header.Instance.CloseCharacterRingEvent(static () => { });
    }

    void ReglectTimeReset() => neglectTimer = SoundSettings.Instance.NeglectVoiceDuration;

    void ClickScenarioList() => MainCanvas.AddDateScenario(new(mHeroine));

    void OpenGuide() => Tutorial.Utility.TutorialDialogs(Tutorial.Utility.TUTORIAL_TIPS_DATE_TOP);

    /// <param name="Datas">The scene's arguments, if the screen is opened by a change of scenes.</param>
    /// <param name="CommunicateManager">
    /// The manager of the heroine's scene; null if the screen is opened elsewhere.
    /// </param>
    public sealed record AwakeData(
        int heroineId, IReadOnlyDictionary<string, object?>? Datas = null, CommunicateManager? CommunicateManager = null);
}
