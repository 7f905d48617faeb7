namespace Nerith.ADV;

/// <summary>What a character does with her body and her face. What is empty stays as it is.</summary>
/// <param name="Pose">The name of one of her own clips, the id of an animation, or a word such as "歩く".</param>
/// <param name="Eye">A facial tag or its code; and so is the mouth, which follows the eyes unless it is named.</param>
public sealed record Acting(string Pose = "", string Eye = "", string Mouth = "",
    float FadeSec = CharacterModel.TRANSITION_DURATION)
{
    public string Mouth { get; } = Mouth == "" ? Eye : Mouth;

    /// <summary>From the first three parameters of a row, and its frames of fading.</summary>
    public static Acting Of(ScenarioRow row) =>
        new(row.Pose, row.Face, row.Param(2), Utility.ConvertFrameToSec(Utility.ParseAnimFrame(row.Anim)));
}

/// <summary>Where and how a character first stands on the stage.</summary>
public sealed record Entrance(Transform Parent, Vector3 Position, Quaternion Rotation, Acting Acting, bool IsShown = true);
