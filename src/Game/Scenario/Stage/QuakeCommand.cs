using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>Shakes parts of the picture in circles that fade out.</summary>
public sealed class QuakeCommand(ADVCmds host)
{
    /// <summary>Speed of the circling movement in radians per frame.</summary>
    const float Speed = 2;

    readonly EasingSlot progress = new();

    /// <summary>Starts a quake. A running one is completed first, so that everything is back in place.</summary>
    public void Act(int frames, int pixels, QuakeTargets targets)
    {
        progress.Finish();
        var range = pixels / 2;
        var counter = 0f;
        progress.Start(EasingPattern.Linear, Utility.ConvertFrameToSec(frames), rate =>
        {
            Utility.CalcQuake(rate, range, range, Speed, ref counter, out var offset);
            if (targets.HasFlag(QuakeTargets.Stage))
                host.QuakeStage(offset);
            if (targets.HasFlag(QuakeTargets.Window))
                host.CommonUI.Presenter.Quake(offset.X, offset.Y);
            if (targets.HasFlag(QuakeTargets.Background))
                host.CommonUI.BG_UI.SetQuake(rate, new(range), Speed);
        });
    }

    public void Update() => progress.Update(Time.Delta);
}

[Flags]
public enum QuakeTargets { None = 0, Stage = 1, Window = 2, Background = 4, All = Stage | Window | Background }
