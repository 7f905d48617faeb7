using Nerith.ADV;

namespace Nerith.Photo;

/// <summary>What surrounds the cast of a layout.</summary>
public sealed class PhotoStageData
{
    /// <summary>Marks the stage's row in a layout text.</summary>
    public const string class_id = "psd";

    public int StageID { get; set; } = -1;

    /// <summary>The time of day; -1 for the stage's own.</summary>
    public int WeatherID { get; set; } = -1;

    /// <summary>How the stage lies around the cast.</summary>
    public Vector3 Position { get; set; }

    public Quaternion Rotate { get; set; } = Quaternion.Identity;

    /// <summary>The id of the frame around the photograph; 0 for none.</summary>
    public int FrameID { get; set; }

    /// <summary>What floats in the air; 0 for nothing.</summary>
    public int EffectID { get; set; }

    /// <summary>Reads the surroundings. Values that are missing or invalid are those of a new layout.</summary>
    public static PhotoStageData ParseFromJsonElement(JsonCommandElement? row)
    {
        var stage = new PhotoStageData();
        if (row is null)
            return stage;
        stage.StageID = row.GetValue("sid", stage.StageID);
        stage.WeatherID = row.GetValue("wid", stage.WeatherID);
        stage.FrameID = row.GetValue("fid", stage.FrameID);
        stage.Position = row.GetVector("p", stage.Position);
        stage.Rotate = row.GetRotation("r", stage.Rotate);
        stage.EffectID = row.GetValue("eid", stage.EffectID);
        return stage;
    }

    public JsonCommandElement ToJsonElement(int index)
    {
        var row = PhotoRow.Of(class_id, index);
        row.JsonDic!["sid"] = StageID;
        row.JsonDic["wid"] = WeatherID;
        row.JsonDic["fid"] = FrameID;
        row.Set("p", Position);
        row.Set("r", Rotate);
        row.JsonDic["eid"] = EffectID;
        return row;
    }
}
