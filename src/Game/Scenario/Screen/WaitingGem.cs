namespace Nerith.ADV;

/// <summary>Lets a sign pulse that waits for a tap.</summary>
public sealed class WaitingGem : Component, IUpdate
{
    const float Period = 1.6f, Dimmest = 0.6f;

    float time;

    public void Update()
    {
        time += Time.UnscaledDelta;
        Node.GetOrAdd<CanvasGroup>().Alpha = float.Lerp(Dimmest, 1, (1 + MathF.Cos(time / Period * MathF.Tau)) / 2);
    }

    protected override void OnEnable() => time = 0;
}
