namespace Nerith.Date;

// Assets of the outing scene, which are released when it ends.
public static partial class DateDataUtility
{
    static readonly PerGame<AssetScope> assets = new(static () => new());

    public static Observable<Texture> LoadDateBackground(int spotId) =>
        assets.Value.Load<Texture>($"Assets/AssetBundle/UI/BG/Date_{spotId:D3}.png");

    /// <summary>The animations with which a heroine reacts to presents.</summary>
    public static Observable<AnimatorController> LoadPresentReactionController(int heroineId) =>
        assets.Value.Load<AnimatorController>($"Assets/AssetBundle/Graphics/Animations/PCs/Dating/{heroineId:D3}.controller");

    public static void ReleaseOutingAssets() => assets.Value.Clear();
}
