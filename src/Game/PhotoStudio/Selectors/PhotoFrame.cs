namespace Nerith.Photo;

/// <summary>The picture frame over the studio's view; it is part of the photograph.</summary>
public sealed class PhotoFrame : PhotoBase
{
    [Authored] readonly PhotoFrameLook frame = null!;

    public void SetFrame() => frame.Show(Data.StageData.FrameID);

    protected override void OnStart() => Hub.OnChangeFrameID += SetFrame;

    protected override void OnDestroy()
    {
        if (!Hub.IsGone())
            Hub.OnChangeFrameID -= SetFrame;
    }
}

/// <summary>Shows one of the frames. Their ids count from 1; any other id shows none.</summary>
public sealed class PhotoFrameLook : Component
{
    [Authored] readonly List<Scenode> frames = [];

    public void Show(int frameId)
    {
        foreach (var (index, frame) in frames.Index())
            frame.ActiveSelf = index == frameId - 1;
    }
}
