/*
 * Play passes a reached choice to Offer, which holds the scene in State.Choice until an answer
 * moves playback.
 */
using static Nerith.Scenario.TimelineMarkers;

namespace Nerith.Scenario;

public sealed partial class Presenter
{
    /// <summary>Shows a choice. It is skipped if the label of an answer does not exist.</summary>
    void Offer(Choice choice)
    {
        // The state is still Play and the stop already taken, so the timeline simply runs on.
        if (!choice.Answers.All(answer => answer.Label == "" || markers.DicLabel.ContainsKey(answer.Label)))
            return;
        CurrentState = State.Choice;
        var captions = choice.Answers.Select(static answer => ScenarioUtility.ReplaceToUserSettingWords(answer.Text))
            .ToList();
        // GoOn leaves State.Choice, so a second answer to the same choice is ignored.
        ScenarioUI.ShowChoices(captions).Where(_ => CurrentState == State.Choice).Subscribe(index =>
        {
            var label = choice.Answers[index].Label;
            LogManager.AddChoice("", FacialDefine.eFacialTags.Default, captions[index]);
            Seek(label == "" ? choice.End : markers.DicLabel[label]);
            ClearTalk();
            GoOn();
        }).AddTo(this);
    }
}
