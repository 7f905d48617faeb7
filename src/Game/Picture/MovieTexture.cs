using Nerith.UI;

namespace Nerith.General;

/// <summary>Shows the movie of the player beside it on an image, as soon as that is ready.</summary>
public sealed class MovieTexture : Component
{
    [Authored] readonly VideoPlayer videoPlayer = null!;
    [Authored] readonly RawImageEx rawImageEx = null!;

    protected override void OnStart()
    {
        videoPlayer.Prepared += Show;
        if (videoPlayer.IsPrepared)
            Show();
        else
            videoPlayer.Prepare();
    }

    protected override void OnDestroy() => videoPlayer.Prepared -= Show;

    void Show() => rawImageEx.Texture = videoPlayer.Texture;
}
