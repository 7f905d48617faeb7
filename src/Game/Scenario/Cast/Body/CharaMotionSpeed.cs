using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>Changes the playback speed of a character's motions. A new change first completes the running one.</summary>
public sealed class CharaMotionSpeed
{
    readonly EasingSlot animation = new();

    /// <summary>The speed that the script has set. Walks and turns override it for their own clips.</summary>
    public float Speed { get; private set; } = 1;

    public void Set(CharaModelInfo info, float toSpeed, float durationSec, EasingPattern pattern, float endSpeed,
        Action? onEnd = null)
    {
        animation.Finish();
        var from = Speed;
        animation.Start(pattern, durationSec, rate => Apply(float.Lerp(from, toSpeed, Math.Clamp(rate, 0, 1))), () =>
        {
            Apply(endSpeed);
            onEnd?.Invoke();
        });

        void Apply(float speed)
        {
            Speed = speed;
            info.SimpleAnimatorController?.Speed(speed);
            info.PartsAnimator?.Speed = speed;
        }
    }

    public void Update() => animation.Update(Time.Delta);
}
