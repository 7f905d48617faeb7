using Nerith.ADV;
using static Nerith.General.FacialDefine;

namespace Nerith.Photo;

/// <summary>
/// One slot of a layout: which heroine stands there, how she looks and stands, and how her own camera sees her.
/// </summary>
public sealed class PhotoCharaData
{
    /// <summary>Marks a slot's row in a layout text.</summary>
    public const string class_id = "pcd";

    /// <summary>Where a slot lies until somebody is put there.</summary>
    public static readonly Vector3 InitialPosition = new(0, 0, -7);

    static readonly Quaternion towardsCamera = Angles.ToRotation(new(0, 180, 0));

    /// <summary>Id of the character; below 1 while the slot is empty.</summary>
    public int CharacterID { get; set; } = -1;

    /// <summary>The number of an animation; -1 for none.</summary>
    public int BodyAnimationID { get; set; } = -1;

    public eFacialTags FaceAnimationID { get; set; } = (eFacialTags)(-1);

    /// <summary>The number of the look that the heroine wears; below 0 there is no model.</summary>
    public int ArmorViewID { get; set; } = -1;

    public Vector3 Position { get; set; } = InitialPosition;

    public Quaternion Rotate { get; set; } = towardsCamera;

    /// <summary>How far the heroine's camera is shifted, and as z how near it is.</summary>
    public Vector3 CameraPosition { get; set; } = new(0, 1.2f, -1);

    public Quaternion CameraRotate { get; set; } = Quaternion.Identity;

    public float FieldOfView { get; set; } = 60;

    /// <summary>Degrees by which the heroine's camera leans to the side.</summary>
    public float Crooked { get; set; }

    /// <summary>The character in the slot; null if it is empty.</summary>
    public MCharacter? Character => CharacterID > 0 ? MasterData.GetMCharacter(CharacterID) : null;

    /// <summary>Reads a slot. Values that are missing or invalid are those of a new slot.</summary>
    public static PhotoCharaData ParseFromJsonElement(JsonCommandElement? row)
    {
        var slot = new PhotoCharaData();
        if (row is null)
            return slot;
        slot.CharacterID = row.GetValue("cid", slot.CharacterID);
        slot.BodyAnimationID = row.GetValue("baid", slot.BodyAnimationID);
        slot.FaceAnimationID = (eFacialTags)row.GetValue("faid", (int)slot.FaceAnimationID);
        slot.ArmorViewID = row.GetValue("avid", slot.ArmorViewID);
        slot.Position = row.GetVector("p", slot.Position);
        slot.Rotate = row.GetRotation("r", slot.Rotate);
        slot.CameraPosition = row.GetVector("cp", slot.CameraPosition);
        slot.CameraRotate = row.GetRotation("cr", slot.CameraRotate);
        slot.FieldOfView = Math.Clamp(row.GetNumber("fov", slot.FieldOfView), PhotoEvent.NarrowestView, PhotoEvent.WidestView);
        slot.Crooked = row.GetNumber("crk", slot.Crooked);
        return slot;
    }

    public JsonCommandElement ToJsonElement(int index)
    {
        var row = PhotoRow.Of(class_id, index);
        row.JsonDic!["cid"] = CharacterID;
        row.JsonDic["baid"] = BodyAnimationID;
        row.JsonDic["faid"] = (int)FaceAnimationID;
        row.JsonDic["avid"] = ArmorViewID;
        row.Set("p", Position);
        row.Set("r", Rotate);
        row.Set("cp", CameraPosition);
        row.Set("cr", CameraRotate);
        row.JsonDic["fov"] = FieldOfView;
        row.JsonDic["crk"] = Crooked;
        return row;
    }

    public override string ToString() => FormattableString.Invariant(
        $"PhotoCharaData( charaID:{CharacterID}, bodyAnimID:{BodyAnimationID}, faceAnimID:{FaceAnimationID}, ")
        + FormattableString.Invariant($"armorViewID:{ArmorViewID}, Pos:{Text(Position)}, Rot:{Text(Angles.From(Rotate))}, ")
        + FormattableString.Invariant($"CamPos:{Text(CameraPosition)}, CamRot:{Text(Angles.From(CameraRotate))}, ")
        + FormattableString.Invariant($"fov:{FieldOfView} )");

    static string Text(Vector3 value) => FormattableString.Invariant($"( {value.X}, {value.Y}, {value.Z} )");
}
