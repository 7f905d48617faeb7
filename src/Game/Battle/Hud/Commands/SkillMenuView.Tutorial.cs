namespace Nerith.Battle.UI;

// The first battles point at copies of the menu's parts. Those that are only shown give back what ends the emphasis.
public sealed partial class SkillMenuView
{
    SkillIcon? tutorialButton;
    bool isButtonEmphasized;

    /// <summary>Leaves only the attack to be tapped; the action runs at that tap.</summary>
    public void EmphasisAttack(Action? action) => RenderAttack(EmphasisButton(btnAttack, action));

    /// <summary>The same for the first skill.</summary>
    public void EmphasisSkill(Action? action) => RenderSkill(EmphasisButton(btnSkills[0], action), 0);

    public Action EmphasisStatus()
    {
        Emphasize(statusView).SetTutorialStatus(context.Status.Friends.Statuses);
        return HudLooks.EndEmphasis;
    }

    public Action EmphasisTimeLine()
    {
        Emphasize(nextMoveCharaForecast).ShowLike(nextMoveCharaForecast);
        return HudLooks.EndEmphasis;
    }

    public Action EmphasisFriendAssist()
    {
        var copy = Emphasize(btnAssist);
        RenderAssist(copy);
        copy.Node.GetOrAdd<CanvasGroup>().BlocksTouches = false;
        return HudLooks.EndEmphasis;
    }

    static T Emphasize<T>(T part) where T : Component => part.Node.Get<Nerith.UI.TutorialEmphasis>()!.Emphasize<T>();

    SkillIcon EmphasisButton(SkillIcon button, Action? action)
    {
        isButtonEmphasized = true;
        tutorialButton = button.EmphasisClone(action);
        Listen(tutorialButton);
        Reset();
        return tutorialButton;
    }

    void EndButtonEmphasis()
    {
        if (isButtonEmphasized)
            HudLooks.EndEmphasis();
        isButtonEmphasized = false;
        tutorialButton = null;
    }
}
