using Nerith.UI;

namespace Nerith.Title;

public static class TitlePresenter
{
    /// <summary>The notices about a maintenance; one signal when the player closes them.</summary>
    public static Observable<Unit> MaintenanceDialog() => Observable.Defer(static () =>
        MainCanvas.AddNoticeView(new(Environment.WebNoticeServerURLRoot, UseDate: false, CheckEnable: false)).AsObservable());
}
