namespace Nerith.Battle.UI;

/// <summary>Animates an element in whenever it is activated, and out before it is deactivated.</summary>
[OnQuad]
public sealed class Reveal : Component, IUpdate
{
    /// <summary>The offset from which the element comes to its final position.</summary>
    [Authored] readonly Vector2 away = default;

    /// <summary>The scale at the beginning of the animation.</summary>
    [Authored] readonly float from = 1;

    [Authored] readonly float seconds = 0.18f;

    CanvasGroup? group;
    float share = 1, distance;
    bool isLeaving;

    public bool IsShown => Node.ActiveSelf && !isLeaving;

    CanvasGroup Group => group ??= Node.GetOrAdd<CanvasGroup>();

    /// <summary>Shows or hides the element. While it disappears it takes no touches.</summary>
    public void Show(bool isShown)
    {
        if (isShown == IsShown)
            return;
        Node.ActiveSelf = isShown || Node.ActiveInHierarchy;
        isLeaving = !isShown && Node.ActiveSelf;
        Group.BlocksTouches = !isLeaving;
    }

    public void Update()
    {
        if (share == 1 && !isLeaving)
            return;
        Pose(Math.Clamp(share + (isLeaving ? -1 : 1) * Time.UnscaledDelta / seconds, 0, 1));
        if (isLeaving && share == 0)
            Node.ActiveSelf = false;
    }

    protected override void OnEnable() => Pose(0);

    protected override void OnDisable()
    {
        Pose(1);
        if (!isLeaving)
            return;
        isLeaving = false;
        Group.BlocksTouches = true;
        Node.ActiveSelf = false;
    }

    void Pose(float shown)
    {
        share = shown;
        var left = 1 - Ease.CubicOut.At(shown);
        ((Quadnode)Transform).AnchoredPosition += away * (left - distance);
        distance = left;
        if (from != 1)
            Transform.LocalScale = new(float.Lerp(1, from, left));
        Group.Alpha = 1 - left;
    }
}
