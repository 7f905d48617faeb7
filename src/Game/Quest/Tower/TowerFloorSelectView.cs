namespace Nerith.UI;

/// <summary>The column of floors beside the details of one. Only floors near the window are built.</summary>
public sealed class TowerFloorSelectView : UIView, ILateUpdate
{
    /// <summary>
    /// The number of empty rows above and below the floors, so that the outermost floors can stand in the middle.
    /// </summary>
    const int SPACE_COLUMN = 3;

    /// <summary>The last floor of each area.</summary>
    const int FLOOR_1 = 100, FLOOR_2 = 200, FLOOR_3 = 300;

    const float JumpSeconds = 0.35f;

    public enum ImageSettingArea { Area001to100, Area101to200, Area201to300, Boss }

    /// <summary>The colours of an area's floors.</summary>
    [AuthoredRecord]
    public sealed class ImageSetting
    {
        [Authored] public Color Glow { get; set; }
        [Authored] public Color Floor { get; set; }
        [Authored] public Color Shade { get; set; }
    }

    [Authored] readonly TowerFloor floor = null!;
    [Authored] readonly ScrollView floorScroll = null!;
    [Authored] readonly TowerFloorJump upper = null!, lower = null!;
    [Authored] readonly Text towerName = null!, progress = null!;
    [Authored] readonly ItemIcon questBG = null!;
    [Authored] readonly Quadnode roof = null!, ground = null!;
    [Authored] readonly List<ImageSetting> settings = [];

    /// <summary>From one floor to the next.</summary>
    [Authored] readonly float pitch = 96;

    readonly List<TowerFloorEntity> floors = [];
    Tween? jump;

    [Authored] public TowerFloorDetail Detail { get; } = null!;

    /// <summary>The floor that can be fought on; the top floor if all are cleared.</summary>
    public TowerFloorEntity? CurrentFloor { get; private set; }

    Quadnode Column => floorScroll.Content;

    public static ImageSettingArea AreaOf(TowerFloorData data) => data.Floor switch
    {
        _ when TowerUtility.IsBossFloor(data) => ImageSettingArea.Boss,
        > FLOOR_1 and <= FLOOR_2 => ImageSettingArea.Area101to200,
        > FLOOR_2 and <= FLOOR_3 => ImageSettingArea.Area201to300,
        _ => ImageSettingArea.Area001to100
    };

    public void CreateFloors(TowerFloorSelectArgument argument)
    {
        var tower = argument.Data ?? new(null, null);
        towerName.Value = tower.Name;
        questBG.SetItem(MasterData.GetMTower(tower.ID)?.PlaceImageId ?? 0);
        progress.Value = $"{Math.Clamp(tower.CurrentFloor - 1, 0, tower.MaxFloor)}<size=18> / {tower.MaxFloor}</size>";
        Column.SizeDelta = Column.SizeDelta with { Y = (tower.MaxFloor + 2 * SPACE_COLUMN + 1) * pitch };
        ground.AnchoredPosition = new(0, HeightOf(-0.5f));
        roof.AnchoredPosition = new(0, HeightOf(tower.MaxFloor - 0.5f));
        foreach (var (index, data) in tower.FloorDatas.Index())
        {
            var setting = settings.ElementAtOrDefault((int)AreaOf(data)) ?? settings[0];
            floors.Add(new(floor, data, setting, HeightOf(index), SetDetail));
        }

        CurrentFloor = floors.Find(entity => entity.FloorData.Floor == argument.FloorNo) ?? floors.LastOrDefault();
        Detail.Node.ActiveSelf = CurrentFloor is not null;
        if (CurrentFloor is null)
            return;
        Column.AnchoredPosition = new(0, -CurrentFloor.Height);
        SetDetail(CurrentFloor.FloorData);

        // From the middle of the column, as its content is placed.
        float HeightOf(float number) => (number - (tower.MaxFloor - 1) / 2f) * pitch;
    }

    public void SetDetail(TowerFloorData data) => Detail.Set(data);

    public void LateUpdate()
    {
        var position = Column.AnchoredPosition.Y;
        foreach (var entity in floors)
            entity.CalculateRangeInView(position, pointedAt: Detail.FloorData);
        var current = CurrentFloor?.Height + position ?? 0;
        upper.Watch(current);
        lower.Watch(current);
    }

    void ClickJump()
    {
        SetScrollPosition(CurrentFloor!);
        SetDetail(CurrentFloor!.FloorData);
    }

    void SetScrollPosition(TowerFloorEntity middle)
    {
        jump?.Kill();
        floorScroll.StopMovement();
        jump = Column.SlideTo(new(0, -middle.Height), JumpSeconds).Ease(Ease.CubicOut).For(this);
    }
}

/// <summary>The button that scrolls back to the current floor. It is shown while that is out of view.</summary>
public sealed class TowerFloorJump : Component
{
    [Authored] readonly bool upper = true;
    [Authored] readonly Scenode button = null!;

    /// <param name="floorHeight">From the middle of the window, as its own position is.</param>
    public void Watch(float floorHeight) =>
        button.ActiveSelf = upper ? floorHeight > Transform.LocalPosition.Y : floorHeight < Transform.LocalPosition.Y;
}
