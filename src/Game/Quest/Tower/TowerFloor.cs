using static Nerith.UI.TowerFloorSelectView;

namespace Nerith.UI;

/// <summary>One storey of the tower's picture.</summary>
public sealed class TowerFloor : Component
{
    const float SelectingScale = 1, NonSelectingScale = 0.9f, BossScaleOffset = 0.1f;

    [Authored] readonly UISwitch uiSwitch = null!;
    [Authored] readonly Text floor = null!;
    [Authored] readonly Shape imageGlow = null!, imageFloor = null!, imageShade = null!;
    [Authored] readonly Scenode arrow = null!, bossFloor = null!;

    [Authored] public Button Button { get; } = null!;

    public static float LocalScale(TowerFloorData data) =>
        (data.State == TowerFloorState.Selecting ? SelectingScale : NonSelectingScale)
        + (TowerUtility.IsBossFloor(data) ? BossScaleOffset : 0);

    public void Set(TowerFloorData data, ImageSetting setting)
    {
        Node.Name = $"TowerFloor No.{data.Floor}";
        Transform.LocalScale = new(LocalScale(data), LocalScale(data), 1);
        uiSwitch.SetMode((SwitchMode)data.State);
        floor.Value = $"{data.Floor}";
        bossFloor.ActiveSelf = TowerUtility.IsBossFloor(data);
        imageGlow.Tint = setting.Glow;
        imageFloor.Tint = setting.Floor;
        imageShade.Tint = setting.Shade;
    }

    public void SetArrow(bool isPointedAt) => arrow.ActiveSelf = isPointedAt;
}

/// <summary>The state of a floor. The values are modes of the floor's switch.</summary>
public enum TowerFloorState { Invalid, Selecting = SwitchMode.PatternA, Cleared = SwitchMode.PatternB, Lock = SwitchMode.PatternC }

/// <summary>The position of a floor in the column. Its picture is made when it first comes near the window.</summary>
/// <param name="height">From the middle of the column.</param>
public sealed class TowerFloorEntity(
    TowerFloor origin, TowerFloorData data, ImageSetting setting, float height, Action<TowerFloorData> clicked)
{
    const float RANGE = 1000;

    TowerFloor? picture;

    public TowerFloorData FloorData => data;

    public float Height => height;

    public void CalculateRangeInView(float columnPosition, TowerFloorData? pointedAt)
    {
        var isNear = MathF.Abs(height + columnPosition) < RANGE;
        if (isNear)
            picture ??= Build();
        picture?.Node.ActiveSelf = isNear;
        picture?.SetArrow(pointedAt == data);
    }

    TowerFloor Build()
    {
        var built = origin.Another();
        ((Quadnode)built.Transform).AnchoredPosition = new(0, height);
        built.Set(data, setting);
        built.Button.Clicked.Subscribe(_ => clicked(data)).AddTo(built);
        // The current floor and boss floors are larger, and overlap the others.
        if (data.State != TowerFloorState.Selecting && !TowerUtility.IsBossFloor(data))
            built.Node.SiblingIndex = 0;
        return built;
    }
}
