namespace Nerith.General;

public static class SceneStreams
{
    /// <summary>
    /// Drops values that arrive after the player has gone to another scene. For components that outlive scenes, such as
    /// the header: a screen that was asked for in one scene must not open in the next, which may have no way to close
    /// it.
    /// </summary>
    public static Observable<T> InThisScene<T>(this Observable<T> source) => Observable.Defer(() =>
    {
        var scene = Scenes.Active;
        return source.Where(_ => Scenes.Active == scene);
    });
}
