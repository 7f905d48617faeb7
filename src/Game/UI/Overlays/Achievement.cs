using Nerith.Effect;
using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.General;

/// <summary>
/// Shows the missions that the player has just cleared, one after the other, on a plate that slides into the margin
/// under the screen. Stories are not disturbed: the missions wait until they are over.
/// </summary>
public sealed class Achievement : Component
{
    const string Effect = "UI_04_Mission_Clear";
    const float SlideSeconds = 0.3f, HoldSeconds = 2, CalmSeconds = 0.6f;

    internal const string Template = "ViewNew/UI_sub_missionPopUp";

    static readonly PerGame<Achievement> instance = new(static () => ResourceLoader.Load<Scenode>(Template)!
        .Instantiate(UIManager.Instance.GetLoadAchievementTransform().Node).Get<Achievement>()!);

    [Authored] readonly Quadnode plate = null!;
    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly Scenode stateText = null!;
    [Authored] readonly Text missionText = null!, missionPerText = null!;

    /// <summary>The positions of the plate while it is visible and while it is hidden.</summary>
    [Authored] readonly Vector2 shownAt = default, hiddenAt = default;

    readonly Queue<MissionProgress> list = [];
    EffHandle? effHandle;

    /// <param name="Scene">The scene in which the mission was reported.</param>
    sealed record MissionProgress(eMissionType Type, string Message, int Value, int ConditionValue, Scene Scene);

    public static Achievement Instance => instance.Value;

    public static bool IsShown => instance.Exists && Instance.plate.Node.ActiveInHierarchy;

    /// <summary>
    /// Whether the plate would disturb now: in a story, in a battle that has not reported its own missions yet, and in the
    /// film of a draw, which has no header.
    /// </summary>
    bool MustWait => Loading.IsShown || LevelManager.Instance.CurrentSceneType switch
    {
        SceneType.ADVScenario or SceneType.Date or SceneType.PhotoStudio => true,
        SceneType.Battle => !list.Any(static mission => mission.Scene == Scenes.Active),
        SceneType.Gacha => !Header.Instance.IsBackButtonActive,
        _ => false
    };

    /// <summary>
    /// Adds the cleared missions of a server's answer to those that wait to be shown, and to the badges of the home, which
    /// asks for new counts only when its scene is entered.
    /// </summary>
    public void AddMission(IEnumerable<Api.DataUserMission.MissionData> missions)
    {
        foreach (var mission in missions.Where(static mission => mission.IsClear != 0))
        {
            var row = MasterData.GetMMission(mission.MissionId);
            list.Enqueue(row is not null
                ? new((eMissionType)row.Type, MessageUtility.ExcludeLinefeed(row.Description)!, mission.Value,
                    MasterData.GetConditionValue(row), Scenes.Active)
                : new(eMissionType.None, "", mission.Value, 0, Scenes.Active));
            if (row is not null && mission.IsReceivable)
                LocalUser.Instance.CountClearedMission(row);
        }
        if (list.Count == 0 || Node.ActiveSelf)
            return;
        Node.ActiveSelf = true;
        Run(ShowAll());
    }

    protected override void OnCreate() => PerLogin.OnEnd(Forget);

    /// <summary>Removes all missions when the login ends.</summary>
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
            // A mission that was hidden too early is shown again.
            if (Time.UnscaledNow >= end)
                list.Dequeue();
            yield return Wait.For(plate.SlideTo(hiddenAt, SlideSeconds).Ease(Ease.CubicIn).Unscaled());
        }
        Node.ActiveSelf = false;
    }

    /// <summary>Waits until nothing has been in the way for a moment, because one scene often follows another.</summary>
    Wait Calm()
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
