/*
 * Keeps the device awake from two inputs, the sign's visibility and a block set during choices,
 * and recomputes the result when either changes, so their order does not matter.
 */
namespace Nerith.ADV;

/// <summary>The sign that the story advances automatically. While it is shown, the device's screen stays on.</summary>
public sealed class EventAutoView : Component
{
    [Authored] readonly SoftPanel sign = null!;
    [Authored] readonly Scenode fast = null!;
    [Authored] readonly Text times = null!;

    bool disableNeverSleep;

    public void Show(bool isOn, bool isFast)
    {
        sign.Show(isOn);
        fast.ActiveSelf = isFast;
        // The cast drops decimals: a speed of 2.5 reads as 2.
        times.Value = $"X　{(int)EventMacroSettings.Instance.FAST_SPEED}";
        UpdateSleep();
    }

    public void EnableNeverSleep() => AllowSleep(false);

    public void DisableNeverSleep() => AllowSleep(true);

    protected override void OnDestroy() => Device.KeepsScreenAwake = false;

    void AllowSleep(bool isAllowed)
    {
        disableNeverSleep = isAllowed;
        UpdateSleep();
    }

    /// <summary>
    /// Without IsAlive, a choice disposed after OnDestroy could switch staying awake on again
    /// through EnableNeverSleep.
    /// </summary>
    void UpdateSleep() => Device.KeepsScreenAwake = IsAlive && sign.IsShown && !disableNeverSleep;
}
