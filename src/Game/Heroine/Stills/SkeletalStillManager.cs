using static System.FormattableString;

namespace Nerith.UI;

/// <summary>
/// Shows the moving still of one of the rarest cards in the interface: a background, and a figure on bones who sways and
/// blinks, with effects behind and before her.
/// </summary>
public sealed partial class SkeletalStillManager : Component, ILateUpdate
{
    public const string SkeletalStillPrefab = "Assets/AssetBundle/Graphics/Prefabs/Skeletal/SkeletalStillManager.prefab";

    const string ASSET_PATH = "Assets/AssetBundle/UI/Cards/";

    /// <summary>Each track plays the animation whose name contains its word.</summary>
    static readonly string[] tracks = ["idling", "blink"];

    /// <summary>Holds both layers. Its size is that for which stills are made.</summary>
    [Authored] readonly Quadnode frame = null!;

    [Authored] public RawImage BackgroundImage { get; } = null!;

    [Authored] public SkeletalPicture SkeletonAnimation { get; } = null!;

    /// <summary>Shows a card. Emits when both layers are there, or ends without a value if they cannot be loaded.</summary>
    public Observable<Unit> OnAwakeObservable(int cardId)
    {
        var files = Invariant($"{ASSET_PATH}{cardId}/STL_{cardId:D3}");
        return Load<Texture>($"{files}_BG.png").Zip(Load<SkeletonData>($"{files}_skeletal_SkeletonData.asset"), Show);
    }

    public void OnAwake(int cardId) => OnAwakeObservable(cardId).Subscribe();

    /// <summary>Scales the still so that it fills its node, whatever the window's shape.</summary>
    public void LateUpdate()
    {
        var room = ((Quadnode)Transform).Rect.Size / frame.Rect.Size;
        frame.LocalScale = new(MathF.Max(room.X, room.Y));
        LateUpdateEffectTransform();
    }

    Observable<T> Load<T>(string address) where T : class =>
        ResourceLoader.LoadFor<T>(this, address).TakeUntilDestroy(this);

    Unit Show(Texture background, SkeletonData skeleton)
    {
        BackgroundImage.Texture = background;
        SkeletonAnimation.Skeleton = skeleton;
        foreach (var (track, word) in tracks.Index())
        {
            var found = skeleton.Animations.Find(animation => animation.Name.Contains(word, StringComparison.OrdinalIgnoreCase));
            if (found is not null)
                SkeletonAnimation.Play(track, found.Name, loops: true);
        }
        InitBoneFollower(skeleton);
        PlayEffect();
        return Unit.Default;
    }
}
