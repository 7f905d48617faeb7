using static Nerith.Scenario.TimelineMarkers;

namespace Nerith.Scenario;

public sealed partial class Presenter
{
    Choice? currentChoice;

    public void OnClickChoice1() => Take(currentChoice?.Label1, ScenarioUI.Choice1.Value);

    public void OnClickChoice2() => Take(currentChoice?.Label2, ScenarioUI.Choice2.Value);

    /// <summary>A choice with an answer that would lead nowhere is passed over.</summary>
    void Offer(Choice choice)
    {
        if (!Leads(choice.Label1) || !Leads(choice.Label2))
            return;
        // Into its clips, which put their captions on the buttons.
        Director.Time = choice.Time + Shortfall;
        currentChoice = choice;
        CurrentState = State.Choice;
        if (choice.IsTwoWay)
            ScenarioUI.ShowTwoChoices();
        else
            ScenarioUI.ShowOneChoice();

        bool Leads(string? label) => string.IsNullOrEmpty(label) || markers.DicLabel.ContainsKey(label);
    }

    void Take(string? label, string caption)
    {
        if (CurrentState != State.Choice || IsScenarioPaused || label is null)
            return;
        LogManager.AddChoice("", FacialDefine.eFacialTags.Default, caption);
        Seek(label == "" ? currentChoice!.End : markers.DicLabel[label]);
        currentChoice = null;
        TextEscapementer.Clear();
        ScenarioUI.HideChoices();
        GoOn();
    }
}
