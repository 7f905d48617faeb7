/*
 * Opens the board in a running game, then measures frames while endless tweens first drag it and
 * then zoom it, one motion at a time.
 */
using Nerith.General;
using Nerith.HeartScope;
using Nerith.UI;

namespace Nerith.Bench;

/// <summary>A growth board with every facet lit, beside its living heroine.</summary>
static class BoardBench
{
    const int Riese = 1;

    public static void Run(Report report)
    {
        using var game = RunningGame.AtHome();
        // Away from the home, whose greetings would open over the board.
        Header.Instance.SetSection(Section.GrowUp, isCallOnValueChanged: true);
        game.PlayUntil(static () => MainCanvas.Instance.CurrentView is StrengthenPortalView { IsOpen: true } && !Loading.IsShown);
        var view = (HeartScopeView)MainCanvas.AddHeartScopeView(new() { CharacterID = Riese })!;
        // Waits for the portrait too, so that its loading does not fall into the measured frames.
        game.PlayUntil(() => view.IsOpen && view.Nodes.Any() && !view.Node.Below<LivePortrait>()!.IsLoading);
        // The flags change only under the open view, so its data and then its picture must be
        // renewed before measuring.
        LocalUser.Instance.GetTUserCharacterInventoryByCharaId(Riese)!.ReleaseNodeFlags = new('1', 128);
        view.Data.UpdateData();
        view.Refresh();

        var zoom = view.Node.Below<PinchScaleManager>()!;
        var drag = ((Quadnode)zoom.Transform).SlideTo(new Vector2(300, 200), 1).Loop(-1, LoopKind.PingPong);
        report.Frames("dragging the board", 33.3);
        // The drag loops without end and would otherwise run on into the zoom's frames.
        drag.Kill();
        // Passes the step from the current rate, not the rate itself: from 50 to 60 it hands over
        // 10.
        Tween.Value(50, 150, 1, rate => zoom.UpdateZoomRate(rate - zoom.ZoomRate)).Loop(-1, LoopKind.PingPong);
        report.Frames("zooming the board", 33.3);
    }
}
