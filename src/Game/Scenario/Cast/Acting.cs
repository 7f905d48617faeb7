namespace Nerith.ADV;

/// <summary>A character's pose and face. Empty values leave them as they are.</summary>
/// <param name="Pose">The name of one of the figure's own clips, the id of an animation, or a word such as "歩く".</param>
/// <param name="Eye">A facial tag or its code. The mouth takes the same one unless it has its own.</param>
public sealed record Acting(string Pose = "", string Eye = "", string Mouth = "",
    float FadeSec = CharacterModel.TRANSITION_DURATION)
{
    public string Mouth { get; } = Mouth == "" ? Eye : Mouth;

    /// <summary>
    /// Reads pose, eyes and mouth from the first three parameters of a row, and the length of the cross-fade from "anim".
    /// </summary>
    public static Acting Of(ScenarioRow row) =>
        new(row.Pose, row.Face, row.Param(2), Utility.ConvertFrameToSec(Utility.ParseAnimFrame(row.Anim)));
}

/// <summary>Position and pose with which a character enters the stage.</summary>
public sealed record Entrance(Transform Parent, Vector3 Position, Quaternion Rotation, Acting Acting, bool IsShown = true);
