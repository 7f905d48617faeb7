namespace Nerith.General;

public static class SceneStreams
{
    /// <summary>
    /// Drops what comes when the player has gone to another scene. For what outlives scenes, such as the header: a screen that
    /// it has asked for in one must not open in the next, which may have no way to close it.
    /// </summary>
    public static Observable<T> InThisScene<T>(this Observable<T> source) => Observable.Defer(() =>
    {
        var scene = Scenes.Active;
        return source.Where(_ => Scenes.Active == scene);
    });
}
