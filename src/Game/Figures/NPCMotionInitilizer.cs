namespace Nerith.Motion;

/// <summary>Names the clips that a side character's model brings for its first pose, its first face and its speech.</summary>
public sealed class NPCMotionInitilizer : Component
{
    /// <summary>The folder of the clips' addresses.</summary>
    [Authored] public string CommonPath { get; private set; } = "";

    [Authored] public List<LoadMotionInfo> LoadMotionInfos { get; private set; } = [];

    /// <summary>Loads the first clip of each type, all at once. The caller has to release the clips that it takes.</summary>
    public IEnumerator<Wait> LoadMotions(Action<AnimationClip, LoadMotionInfo> take)
    {
        yield return Wait.For(LoadMotionInfos.DistinctBy(info => info.MotionType)
            .Select(info => ResourceLoader.AssetBundleLoadAsync<AnimationClip>($"{CommonPath}/{info.Path}")
                .WhereNotNull().Do(clip => take(clip, info)))
            .Merge());
    }

    [AuthoredRecord]
    public sealed class LoadMotionInfo
    {
        [Authored] public InitMotionType MotionType { get; set; }
        [Authored] public string RegisterKey { get; set; } = "";
        [Authored] public string Path { get; set; } = "";
    }
}

public enum InitMotionType { initBody, initFace, expressionDefault, a, i, u, e, o, closeEyeDown }
