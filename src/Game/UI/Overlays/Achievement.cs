using Nerith.Effect;
using Nerith.UI;

namespace Nerith.General;

/// <summary>Slides in over any screen to tell of the missions that the player has just cleared, one after the other.</summary>
public sealed class Achievement : Component
{
    const string Effect = "UI_04_Mission_Clear";
    const float SlideSeconds = 0.3f, HoldSeconds = 2;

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

    public static bool IsShown => instance.Exists && Instance.Node.ActiveSelf;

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

    IEnumerator<Wait> ShowAll()
    {
        plate.AnchoredPosition = hiddenAt;
        while (list.TryDequeue(out var mission))
        {
            Present(mission);
            yield return Wait.For(plate.SlideTo(shownAt, SlideSeconds).Ease(Ease.BackOut).Unscaled());
            yield return Wait.UnscaledSeconds(HoldSeconds);
            yield return Wait.For(plate.SlideTo(hiddenAt, SlideSeconds).Ease(Ease.CubicIn).Unscaled());
        }
        Node.ActiveSelf = false;
    }

    void Present(MissionProgress mission)
    {
        (missionText.Value, missionPerText.Value) = (mission.Message, $"{mission.Value} / {mission.ConditionValue}");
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
