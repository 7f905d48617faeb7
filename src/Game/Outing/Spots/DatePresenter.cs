using Nerith.Auralis;
using Nerith.Date;
using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>The places to which the player can go with a heroine. She says something when she is kept waiting.</summary>
public sealed class DatePresenter : UIPresenter<DatePresenter.AwakeData>, IUpdate
{
    const float VoiceFade = 0.1f;

    [Authored] readonly DateView view = null!;

    AwakeData argument = null!;
    MHeroine mHeroine = null!;
    float neglectTimer;

    /// <summary>Asks the server how far the player has come with each place, and opens the screen.</summary>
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
        if (data.Datas.GetDatingTab() is not DateTabMean.DateStart and var tab)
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

    /// <param name="Datas">What the scene was told, when the screen opens with it.</param>
    /// <param name="CommunicateManager">The scene in which she is visited; none elsewhere.</param>
    public sealed record AwakeData(
        int heroineId, IReadOnlyDictionary<string, object?>? Datas = null, CommunicateManager? CommunicateManager = null);
}
