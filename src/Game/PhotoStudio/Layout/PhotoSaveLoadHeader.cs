using Nerith.ADV;

namespace Nerith.Photo;

/// <summary>What a save slot holds, in short, so that it can be shown before it is loaded.</summary>
public sealed class PhotoSaveLoadHeader
{
    /// <summary>Marks a header's row in a layout text.</summary>
    public const string class_id = "slh";

    /// <summary>More heroines than any studio has places for; a damaged count must not keep the game busy.</summary>
    const int MostCharacters = 64;

    /// <summary>The id of the character in each slot; −1 for an empty one.</summary>
    public List<int> CharacterIDs { get; } = [];

    public int StageID { get; set; } = -1;

    public int FrameID { get; set; } = -1;

    public static PhotoSaveLoadHeader ParseFromJsonElement(JsonCommandElement? row)
    {
        var header = new PhotoSaveLoadHeader();
        if (row is null)
            return header;
        for (var i = 0; i < Math.Min(row.GetValue("cn", 0), MostCharacters); i++)
            header.CharacterIDs.Add(row.GetValue($"c{i}", -1));
        header.StageID = row.GetValue("sid", header.StageID);
        header.FrameID = row.GetValue("fid", header.FrameID);
        return header;
    }

    public JsonCommandElement ToJsonElement(int index)
    {
        var row = PhotoRow.Of(class_id, index);
        row.JsonDic!["cn"] = CharacterIDs.Count;
        foreach (var (i, character) in CharacterIDs.Index())
            row.JsonDic[$"c{i}"] = character;
        row.JsonDic["sid"] = StageID;
        row.JsonDic["fid"] = FrameID;
        return row;
    }
}
