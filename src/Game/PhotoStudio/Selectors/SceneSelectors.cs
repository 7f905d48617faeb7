using Nerith.UI;

namespace Nerith.Photo;

/// <summary>The places where photographs can be taken.</summary>
public sealed class PhotoStageSelect : PhotoItemSelect<MPhotoStage, int>
{
    protected override IEnumerable<MPhotoStage> Rows => MasterData.GetMPhotoStageAll();

    protected override int Current => Data.StageData.StageID;

    protected override int ValueOf(MPhotoStage row) => row.StageId;

    protected override void Apply(int stageId) => Hub.SetStageData(stageId);

    protected override void Close() => Hub.DisplayStageSelect(false);
}

public sealed class PhotoStageItem : PhotoItem<MPhotoStage>
{
    [Authored] readonly DownloadedArt picture = null!;

    protected override (string, int) Naming => (MasterData.GetMStage(Row!.StageId)?.Name ?? "", Row.Id);

    protected override void SetUpUI(MPhotoStage row) => picture.Show($"Assets/AssetBundle/UI/BG/Place_{row.StageId:000}.png");
}

/// <summary>
/// Lets the player choose a frame or another layer over the photograph. The last row means none; it is also marked as
/// chosen in a new layout.
/// </summary>
public abstract class PhotoLayerSelect<TRow> : PhotoItemSelect<TRow, int> where TRow : class
{
    protected override bool IsChosen(TRow row) => base.IsChosen(row) || Current == 0 && row == Rows.Last();
}

/// <summary>What can lie around a photograph.</summary>
public sealed class PhotoFrameSelect : PhotoLayerSelect<MPhotoPictureFrameData>
{
    protected override IEnumerable<MPhotoPictureFrameData> Rows => MasterData.GetMPhotoPictureFrameAllDatas();

    protected override int Current => Data.StageData.FrameID;

    protected override int ValueOf(MPhotoPictureFrameData row) => row.id;

    protected override void Apply(int frameId) => Hub.SetFrameID(frameId);

    protected override void Close() => Hub.DisplayFrameSelect(false);
}

public sealed class PhotoFrameItem : PhotoItem<MPhotoPictureFrameData>
{
    [Authored] readonly PhotoFrameLook look = null!;

    protected override (string, int) Naming => (Row!.name, Row.id);

    protected override void SetUpUI(MPhotoPictureFrameData row) => look.Show(row.id);
}

/// <summary>What can float in the air.</summary>
public sealed class PhotoEffectSelect : PhotoLayerSelect<MPhotoEffectData>
{
    protected override IEnumerable<MPhotoEffectData> Rows => MasterData.GetMPhotoEffectAllDatas();

    protected override int Current => Data.StageData.EffectID;

    protected override int ValueOf(MPhotoEffectData row) => row.id;

    protected override void Apply(int effectId) => Hub.SetEffectID(effectId);

    protected override void Close() => Hub.DisplayEffectSelect(false);
}

public sealed class PhotoEffectItem : PhotoItem<MPhotoEffectData>
{
    [Authored] readonly PhotoSigns signs = null!;

    protected override (string, int) Naming => (Row!.name, Row.id);

    protected override void SetUpUI(MPhotoEffectData row) => signs.Show(row.id);
}

/// <summary>Shows one of its children: the first for the id 1, and so on. Other ids show none.</summary>
public sealed class PhotoSigns : Component
{
    public void Show(int id)
    {
        foreach (var (index, sign) in Node.Children.Index())
            sign.ActiveSelf = index == id - 1;
    }
}
