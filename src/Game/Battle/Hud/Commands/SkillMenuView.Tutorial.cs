namespace Nerith.Battle.UI;

// In the first battles, the guide points at copies of the menu's parts. For parts that can't be pressed, the methods return
// the action that ends the emphasis.
public sealed partial class SkillMenuView
{
    SkillIcon? tutorialButton;
    bool isButtonEmphasized;

    /// <summary>Points at the attack button, so that only this one can be pressed. The action runs after the press.</summary>
    public void EmphasisAttack(Action? action) => RenderAttack(EmphasisButton(btnAttack, action));

    /// <summary>Points at the first skill, like <see cref="EmphasisAttack"/>.</summary>
    public void EmphasisSkill(Action? action) => RenderSkill(EmphasisButton(btnSkills[0], action), 0);

    /// <summary>Nothing calls this.</summary>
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
