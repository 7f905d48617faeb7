namespace Nerith.Gacha;

/// <summary>Unfolds a panel with details while its element is held.</summary>
public sealed class CharacterDetailPresenters : Component, IPress
{
    const float LONG_PRESS_TIME_SECOND = 0.3f, ANIMATION_SPEED = 0.25f;

    [Authored] readonly Scenode detailObj = null!;

    Routine? hold;

    public void OnPointerDown(Pointer pointer)
    {
        hold?.Stop();
        hold = Run(Unfold());
    }

    public void OnPointerUp(Pointer pointer)
    {
        hold?.Stop();
        detailObj.ActiveSelf = false;
    }

    IEnumerator<Wait> Unfold()
    {
        yield return Wait.Seconds(LONG_PRESS_TIME_SECOND);
        detailObj.ActiveSelf = true;
        detailObj.Transform.LocalScale = new(1, 0, 1);
        detailObj.Transform.ScaleTo(1, ANIMATION_SPEED);
    }
}
