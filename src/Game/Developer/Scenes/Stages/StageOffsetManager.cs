using Nerith.Developer;

namespace EditorScript;

/// <summary>Measures how far two named places of a stage lie apart.</summary>
public sealed class StageOffsetManager : TestSceneManager
{
    [Authored] readonly CreateStageButton stages = null!;

    protected override void Begin() => stages.Show();
}

/// <summary>Lists the stages; a tap lists the places of one on both sides.</summary>
public sealed class CreateStageButton : Component
{
    [Authored] readonly PickList parent = null!;
    [Authored] readonly CreateLocateButton from = null!, to = null!;
    [Authored] readonly ShowOffset showOffset = null!;

    public void Show()
    {
        parent.Show(MasterData.GetMStageAll(),
            static row => $"{row.Id}  {Path.GetFileNameWithoutExtension(row.ScenePath)}", OnClick);
        from.OnClick = showOffset.SetFrom;
        to.OnClick = showOffset.SetTo;
    }

    void OnClick(MStage row)
    {
        from.SetStageData(row);
        to.SetStageData(row);
    }
}

/// <summary>Lists the named places of a stage.</summary>
public sealed class CreateLocateButton : Component
{
    [Authored] readonly PickList parent = null!;

    readonly SerialDisposable loading = new();
    MStage? stageData;

    public Action<ReplacedTypeData>? OnClick { get; set; }

    public void SetStageData(MStage row)
    {
        stageData = row;
        CreateTabs();
        loading.Disposable = PositionReplacer.Instance.LoadData(row.Id).Subscribe(_ => CreateTabs());
    }

    protected override void OnDestroy() => loading.Dispose();

    /// <summary>The blank line at a table's end is an entry, too.</summary>
    void CreateTabs() =>
        parent.Show(PositionReplacer.Instance.GetDatas(stageData!.Id).Where(static entry => entry.Key.Trim().Length > 0),
            static entry => entry.Key, entry => OnClick?.Invoke(entry.Value));
}

/// <summary>Shows two places and the way from the first to the second.</summary>
public sealed class ShowOffset : Component
{
    [Authored] readonly Text fromText = null!, toText = null!, offsetText = null!;

    ReplacedTypeData? from, to;

    public void SetFrom(ReplacedTypeData data)
    {
        from = data;
        fromText.Value = $"{data}";
        UpdateOffset();
    }

    public void SetTo(ReplacedTypeData data)
    {
        to = data;
        toText.Value = $"{data}";
        UpdateOffset();
    }

    void UpdateOffset()
    {
        if (from is null || to is null)
            return;
        var turn = Angles.From(to.Rotate) - Angles.From(from.Rotate);
        offsetText.Value =
            FormattableString.Invariant($"offset position:{to.Position - from.Position:0.00} rotate:{turn:0.00}");
    }
}
