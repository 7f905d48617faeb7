using Nerith.Home;

namespace Nerith.General;

/// <summary>
/// Counts down the frames to the next blink and the next idle motion in the animators of a locator's characters, on a stage
/// where no manager of the home does.
/// </summary>
public sealed class CharacterLoadBase : Component, IUpdate
{
    /// <summary>Frames from which the idle counter starts anew.</summary>
    const int IdleFrames = 999;

    [Authored] public MapLocator? MapLocator { get; set; }

    public void Update()
    {
        foreach (var character in MapLocator?.ListCharacterData ?? [])
        {
            if (character.Animator is not { } animator)
                continue;
            if (animator.GetBool("BlinkAction"))
                animator.SetInt("Blink", Math.Max(0, animator.GetInt("Blink") - 1));
            var wait = animator.GetInt("IdleWait") - 1;
            animator.SetInt("IdleWait", wait < 0 && !animator.GetBool("IsAction") ? IdleFrames : wait);
        }
    }
}
