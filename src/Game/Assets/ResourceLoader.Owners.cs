namespace Nerith;

// Loads whose end is that of an object of the scene.
public static partial class ResourceLoader
{
    /// <summary>
    /// A downloadable asset that is given back when its owner, a node or a component, is destroyed. Nothing is delivered
    /// for an empty path, after a failure, or to an owner that has been destroyed meanwhile. As with every load, the
    /// stream is for one subscriber.
    /// </summary>
    public static Observable<T> LoadFor<T>(IDestroyable owner, string? path) where T : class =>
        AssetBundleLoadAsync<T>(path).WhereNotNull().Where(asset =>
        {
            owner.WhenDestroyed(() => Release(asset));
            return owner.IsAlive;
        });

    /// <summary>
    /// A copy of a downloadable template. Destroying the copy gives the template back. There is none below a parent
    /// that has been destroyed meanwhile.
    /// </summary>
    public static Observable<Scenode> Instantiate(string? path, Scenode? parent = null) =>
        AssetBundleLoadAsync<Scenode>(path).WhereNotNull().Where(template =>
        {
            if (parent is not { IsAlive: false })
                return true;
            Release(template);
            return false;
        }).Select(template =>
        {
            var copy = template.Instantiate(parent);
            copy.WhenDestroyed(() => Release(template));
            return copy;
        });
}
