/*
 * Tells the common selector what to list for the selected heroine and how to apply it: costumes,
 * expressions and movements. The base class closes the window when no heroine is selected, before
 * it asks for Rows or Current, so the overrides can rely on Data.CurrentChara. A tap turns a row
 * into its value with ValueOf and hands it to the Hub for the selected slot. For expressions and
 * movements, PhotoSitting fills in the entries' pictures once the entries exist.
 */
using Nerith.UI;
using static Nerith.General.FacialDefine;

namespace Nerith.Photo;

/// <summary>The looks of the selected heroine, each named after the character who wears it.</summary>
public sealed class PhotoCostumeSelect : PhotoItemSelect<MPhotoCostumeData, int>
{
    protected override bool NeedsHeroine => true;

    /// <summary>
    /// A costume's heroine is found through its model, which is looked up by the view id and then
    /// compared with the selected heroine.
    /// </summary>
    protected override IEnumerable<MPhotoCostumeData> Rows => MasterData.GetMPhotoCostumeAllDatas()
        .Where(row => MasterData.GetPhotoModel(row.armor_view_id)?.HeroineId == Data.CurrentChara!.Character?.HeroineId);

    protected override int Current => Data.CurrentChara!.ArmorViewID;

    protected override int ValueOf(MPhotoCostumeData row) => row.armor_view_id;

    protected override void Apply(int view) => Hub.SetArmorView(Order, view);

    protected override void Close() => Hub.DisplayCostumeSelect(false);
}

public sealed class PhotoCostumeItem : PhotoItem<MPhotoCostumeData>
{
    [Authored] readonly ItemIcon icon = null!;

    /// <summary>
    /// The name belongs to the model and is empty if there is none; the id is the costume row's
    /// own.
    /// </summary>
    protected override (string, int) Naming => (MasterData.GetPhotoModel(Row!.armor_view_id)?.Name ?? "", Row.id);

    protected override void SetUpUI(MPhotoCostumeData row)
    {
        icon.SetItem(MasterData.GetPhotoModel(row.armor_view_id));
        icon.DisableLevel();
    }
}

/// <summary>The expressions of the selected heroine.</summary>
public sealed class PhotoFaceMotionSelect : PhotoItemSelect<MPhotoFaceMotionData, eFacialTags>
{
    [Authored] readonly PhotoSitting sitting = null!;

    protected override bool NeedsHeroine => true;

    /// <summary>
    /// Rows shared by all heroines come along with her own, whereas the body movements further down
    /// take the shared ones alone.
    /// </summary>
    protected override IEnumerable<MPhotoFaceMotionData> Rows => MasterData.GetMPhotoFaceMotionAllDatas()
        .Where(row => row.character_id == MasterData.PhotoRowForAll
            || row.character_id == Data.CurrentChara!.Character?.HeroineId);

    protected override eFacialTags Current => Data.CurrentChara!.FaceAnimationID;

    protected override eFacialTags ValueOf(MPhotoFaceMotionData row) => MasterData.GetPhotoFacialTag(row);

    protected override void Apply(eFacialTags face) => Hub.SetFaceMotionData(Order, face);

    protected override void Close() => Hub.DisplayFaceMotionSelect(false);

    protected override void OnStart()
    {
        // The base has to run first, as it fills Items. They stay empty if it closed the window
        // for want of a heroine, and the check below then keeps CurrentChara from being read.
        base.OnStart();
        if (Items.Count > 0)
            sitting.TakeFaces(Data.CurrentChara!,
                [.. Items.Select(item => (ValueOf(item.Row!), ((PhotoFaceMotionItem)item).Picture))]);
    }
}

public sealed class PhotoFaceMotionItem : PhotoItem<MPhotoFaceMotionData>
{
    [Authored] public RawImage Picture { get; } = null!;

    protected override (string, int) Naming => (Row!.name, Row.id);
}

/// <summary>Everything that the heroines can do, each movement once.</summary>
public sealed class PhotoBodyMotionSelect : PhotoItemSelect<MPhotoBodyMotionData, int>
{
    [Authored] readonly PhotoSitting sitting = null!;

    protected override bool NeedsHeroine => true;

    protected override IEnumerable<MPhotoBodyMotionData> Rows =>
        MasterData.GetMPhotoBodyMotionAllDatas().Where(static row => row.character_id == MasterData.PhotoRowForAll);

    protected override int Current => Data.CurrentChara!.BodyAnimationID;

    /// <summary>
    /// The animation's id, not the row's: Current holds the same kind of id, and PhotoSitting finds
    /// the clip by it.
    /// </summary>
    protected override int ValueOf(MPhotoBodyMotionData row) => row.animation_id;

    protected override void Apply(int animationId) => Hub.SetBodyMotionData(Order, animationId);

    protected override void Close() => Hub.DisplayBodyMotionSelect(false);

    protected override void OnStart()
    {
        base.OnStart();
        if (Items.Count > 0)
            sitting.TakePoses(Data.CurrentChara!,
                [.. Items.Select(item => (ValueOf(item.Row!), ((PhotoBodyMotionItem)item).Picture))]);
    }
}

public sealed class PhotoBodyMotionItem : PhotoItem<MPhotoBodyMotionData>
{
    [Authored] public RawImage Picture { get; } = null!;

    protected override (string, int) Naming => (Row!.name, Row.id);
}
