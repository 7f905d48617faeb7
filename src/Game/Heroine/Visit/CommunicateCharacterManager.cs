using Nerith.Home;
using Nerith.Motion;

namespace Nerith.UI;

/// <summary>Brings the heroine to the first place of the stage, and gives her the animator controller for visits.</summary>
public sealed class CommunicateCharacterManager : Component
{
    const string COMMUNICATE_CONTROLLER_PATH = "Assets/AssetBundle/Graphics/Animations/PCs/Communicate/PC_{0:000}.controller";

    /// <summary>The height of a heroine's eyes, as a share of her own.</summary>
    const float FaceShare = 0.9f;

    readonly AssetScope animatorControllers = new();
    readonly Subject<string> words = new();

    CommunicateCharacterController? controller { get => field.Alive(); set; }

    /// <summary>Each line that the heroine says.</summary>
    public Observable<string> Words => words;

    public CommunicateCharacterController? Get(int characterId) => controller?.CharacterId == characterId ? controller : null;

    /// <summary>Loads a heroine to the first place of a stage, and ends when she stands there.</summary>
    public IEnumerator<Wait> LoadStart(int heroineId, MapLocator locator)
    {
        var entry = locator.ListCharacterData[0];
        entry.Collider?.Enabled = false;
        controller = entry.CharacterPosParent.GetOrAdd<CommunicateCharacterController>();
        controller.CharacterId = heroineId;
        controller.Controller = entry.CharacterPosParent.GetOrAdd<CommunicateAnimatorController>();
        controller.Controller.HeroineID = heroineId;
        controller.Controller.Spoken = words.OnNext;
        yield return Wait.For(controller.Change(heroineId));
        if (controller?.Figure is not { } figure)
            yield break;
        controller.LoadVoice();
        controller.Controller.SetAnimator(figure.Animator);
        // However tall the heroine is, her face is in the same place of the picture.
        entry.Up?.Parent?.LocalPosition = new(0, figure.Height * FaceShare, 0);
        locator.OnAwake();
    }

    /// <summary>Loads the heroine's animator controller, and ends when she has it.</summary>
    public IEnumerator<Wait> LoadAnimator(int heroineId)
    {
        yield return Wait.For(animatorControllers.Load<AnimatorController>(string.Format(COMMUNICATE_CONTROLLER_PATH, heroineId))
            .Do(loaded => controller?.Controller?.SetAnimatorController(loaded)));
    }

    public Observable<Unit> UnloadVoice() => controller?.UnloadVoice() ?? Observable.ReturnUnit();

    protected override void OnDestroy()
    {
        animatorControllers.Dispose();
        controller?.Clear();
    }
}
