using Nerith.Ebbet;

namespace Nerith.ADV;

/// <summary>Speeds a character's motions up or slows them down. A change that another replaces is finished first.</summary>
public sealed class CharaMotionSpeed
{
    readonly EasingSlot animation = new();

    /// <summary>What the script has asked for; walks and turns pace her clips by themselves while they last.</summary>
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
