namespace Nerith.Motion;

/// <summary>On a model that brings clips of its own for its first pose, its first face and its speech.</summary>
public sealed class NPCMotionInitilizer : Component
{
    /// <summary>The folder of the clips' addresses.</summary>
    [Authored] public string CommonPath { get; private set; } = "";

    [Authored] public List<LoadMotionInfo> LoadMotionInfos { get; private set; } = [];

    /// <summary>Loads the first clip of each type, all at once. Who takes one gives it back to the loader.</summary>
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
