using Nerith.Effect;
using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.General;

/// <summary>
/// Slides in to tell of the missions that the player has just cleared, one after the other. It lies over the title of a screen and
/// never over a control. Where the player fights, listens or is busy otherwise, the missions wait.
/// </summary>
public sealed class Achievement : Component
{
    const string Effect = "UI_04_Mission_Clear";
    const float SlideSeconds = 0.3f, HoldSeconds = 2, CalmSeconds = 0.6f;

    static readonly PerGame<Achievement> instance = new(static () => ResourceLoader.Load<Scenode>("ViewNew/UI_sub_missionPopUp")!
        .Instantiate(UIManager.Instance.GetLoadAchievementTransform().Node).Get<Achievement>()!);

    [Authored] readonly Quadnode plate = null!;
    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly Scenode stateText = null!;
    [Authored] readonly Text missionText = null!, missionPerText = null!;

    /// <summary>Where the plate stands when it is seen, and where it waits.</summary>
    [Authored] readonly Vector2 shownAt = default, hiddenAt = default;

    readonly Queue<MissionProgress> list = [];
    EffHandle? effHandle;

    sealed record MissionProgress(eMissionType Type, string Message, int Value, int ConditionValue);

    public static Achievement Instance => instance.Value;

    public static bool IsShown => instance.Exists && Instance.plate.Node.ActiveInHierarchy;

    /// <summary>Whether the scene is for fighting, reading or being with a heroine, rather than for menus.</summary>
    static bool IsBusyScene => LevelManager.Instance.CurrentSceneType is SceneType.Battle or SceneType.ADVScenario or SceneType.Communicate
        or SceneType.Date or SceneType.Lesson or SceneType.Gacha or SceneType.PhotoStudio or SceneType.DressRoom;

    static bool MustWait => Loading.IsShown || IsBusyScene
        || Dialog.Instance.DialogCount > 0 || UIManager.Instance.GetDialogCanvas().IsGuarding
        || Header.IsInstance && Header.Instance.IsGuarding
        || WindowManager.IsInstance && MainCanvas.Instance.GetOverlayCanvas() is { IsGuarding: true } or { ViewCount: > 0 };

    /// <summary>Takes the missions of a server's answer; those that are cleared join the ones that still wait.</summary>
    public void AddMission(IEnumerable<Api.DataUserMission.MissionData> missions)
    {
        foreach (var mission in missions.Where(static mission => mission.IsClear != 0))
            list.Enqueue(MasterData.GetMMission(mission.MissionId) is { } row
                ? new((eMissionType)row.Type, MessageUtility.ExcludeLinefeed(row.Description)!, mission.Value,
                    MasterData.GetConditionValue(row))
                : new(eMissionType.None, "", mission.Value, 0));
        if (list.Count == 0 || Node.ActiveSelf)
            return;
        Node.ActiveSelf = true;
        Run(ShowAll());
    }

    protected override void OnCreate() => PerLogin.OnEnd(Forget);

    /// <summary>At the title they are news of nobody.</summary>
    void Forget()
    {
        list.Clear();
        Node.ActiveSelf = false;
    }

    IEnumerator<Wait> ShowAll()
    {
        plate.AnchoredPosition = hiddenAt;
        while (list.TryPeek(out var mission))
        {
            if (MustWait)
            {
                plate.Node.ActiveSelf = false;
                yield return Calm();
            }
            plate.Node.ActiveSelf = true;
            Present(mission);
            yield return Wait.For(plate.SlideTo(shownAt, SlideSeconds).Ease(Ease.BackOut).Unscaled());
            var end = Time.UnscaledNow + HoldSeconds;
            yield return Wait.Until(() => Time.UnscaledNow >= end || MustWait);
            // One that is cut short is told again.
            if (Time.UnscaledNow >= end)
                list.Dequeue();
            yield return Wait.For(plate.SlideTo(hiddenAt, SlideSeconds).Ease(Ease.CubicIn).Unscaled());
        }
        Node.ActiveSelf = false;
    }

    /// <summary>Until nothing has been said for a moment, since one dialog often follows another.</summary>
    static Wait Calm()
    {
        var since = Time.UnscaledNow;
        return Wait.Until(() =>
        {
            if (MustWait)
                since = Time.UnscaledNow;
            return Time.UnscaledNow - since >= CalmSeconds;
        });
    }

    void Present(MissionProgress mission)
    {
        missionText.Value = mission.Message;
        missionPerText.Value = $"{mission.Value} / {mission.ConditionValue}";
        uiSwitch.SetMode(mission.Type switch
        {
            eMissionType.Beginer => SwitchMode.PatternB,
            eMissionType.low or eMissionType.middle or eMissionType.high => SwitchMode.PatternC,
            _ => SwitchMode.PatternA
        });
        UIManager.Instance.StopEffect(effHandle, false);
        effHandle = UIManager.Instance.PlayEffect(Effect, Vector3.Zero, parent: stateText.Transform);
    }
}
