namespace Nerith.Title;

public static class TitlePresenter
{
    /// <summary>The notices about a maintenance; one signal when the player closes them.</summary>
    public static Observable<Unit> MaintenanceDialog() => NotBuilt.Yet("the maintenance notices", Observable.Never<Unit>());
}
