namespace Nerith.Date;

// What the scene of an outing loads, and gives back when it ends.
public static partial class DateDataUtility
{
    static readonly PerGame<List<object>> loaded = new(static () => []);

    public static Observable<Texture?> LoadDateBackground(int spotId) =>
        Load<Texture>($"Assets/AssetBundle/UI/BG/Date_{spotId:D3}.png");

    /// <summary>How she takes presents.</summary>
    public static Observable<AnimatorController?> LoadPresentReactionController(int heroineId) =>
        Load<AnimatorController>($"Assets/AssetBundle/Graphics/Animations/PCs/Dating/{heroineId:D3}.controller");

    public static void ReleaseOutingAssets()
    {
        loaded.Value.ForEach(ResourceLoader.Release);
        loaded.Value.Clear();
    }

    static Observable<T?> Load<T>(string address) where T : class => ResourceLoader.AssetBundleLoadAsync<T>(address).Do(asset =>
    {
        if (asset is not null)
            loaded.Value.Add(asset);
    });
}
