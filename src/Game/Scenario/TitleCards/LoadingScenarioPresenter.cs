namespace Nerith.General;

/// <summary>Creates the title card of an episode, opens it when its pictures are loaded, and closes it.</summary>
public sealed class LoadingScenarioPresenter : Component
{
    const string Folder = "Prefabs/UIanim/";

    Routine? preload;

    /// <summary>Whether a loading screen is shown, with or without a title card.</summary>
    public bool IsAwaking { get; private set; }

    public LoadingScenarioViewBase? View
    {
        get => field.Alive();
        private set;
    }

    public bool IsAnimating => View is { IsAnimating: true };

    public void OnAwake(LoadingScenarioArgument argument)
    {
        Dispose();
        IsAwaking = true;
        if (TemplateOf(argument.Type) is not { } template)
            return;
        View = ResourceLoader.Load<Scenode>(Folder + template)!.Instantiate(Node).Get<LoadingScenarioViewBase>()!;
        preload = View.Run(View.Preload(argument));
    }

    public void Dispose()
    {
        IsAwaking = false;
        preload?.Stop();
        View?.Close();
        View = null;
    }

    static string? TemplateOf(LoadingScenarioType type) => type switch
    {
        LoadingScenarioType.Main => "UI_anim_StartEpMain",
        LoadingScenarioType.Chara => "UI_anim_StartEpChara",
        LoadingScenarioType.Dating => "UI_anim_StartEpDateScenario",
        LoadingScenarioType.Gacha => "UI_anim_StartEpGacha",
        LoadingScenarioType.Event => "UI_anim_StartEpEvent",
        _ => null
    };
}
