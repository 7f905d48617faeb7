namespace Nerith.Timeline;

/// <summary>Cross-fades over a cut: the last picture before a clip fades out during the clip.</summary>
public sealed class StillFadeTrack : Track<StillFadeClip, Camera>
{
    /// <summary>Seconds before a clip in which every picture is captured, because any of them may be the last.</summary>
    const double Lead = 0.2;

    static readonly ShaderName source = "_SourceTexture", weight = "_Weight";

    readonly CommandList commands = new();
    Material? material;
    RenderTexture? still;

    internal bool HoldsStill => still is not null;

    protected override void Attach(Camera camera)
    {
        camera.AddCommands(DrawMoment.Things, commands);
        Borrow(() => camera, lender =>
        {
            lender.RemoveCommands(commands);
            ReleaseStill();
        });
    }

    protected override void Process(Camera camera, TrackFrame frame)
    {
        commands.Clear();
        var now = Director!.Time;
        var clip = Clips.FirstOrDefault(clip => now >= clip.Start - Lead && now < clip.End);
        if (clip is null)
            ReleaseStill();
        else if (!clip.IsActive)
            commands.Copy(null, still ??= new RenderTexture(camera.PixelWidth, camera.PixelHeight));
        else if (still is not null)
        {
            commands.Set(source, still);
            commands.Set(weight, 1 - clip.Progress);
            commands.Pass(null, null, material ??= new Material("Qel/PostEffects/CrossFade"));
        }
    }

    void ReleaseStill()
    {
        still?.Dispose();
        still = null;
    }
}

public sealed class StillFadeClip : TrackClip;
