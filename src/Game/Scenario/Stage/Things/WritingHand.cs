namespace Nerith.EventMacro;

/// <summary>
/// A hand with a pen, which stands where its last word ends. As soon as it is seen it goes back to the beginning of
/// that word and writes it.
/// </summary>
public sealed class WritingHand : Component, IUpdate
{
    const float SecondsOfLetter = 0.13f, SecondsBefore = 0.35f;

    /// <summary>Metres from the end of a word up to which the hand has written it, before its own size.</summary>
    const float Nearest = 0.035f;

    HandwrittenText? words;
    Vector3 rest;
    float time;

    public void Update()
    {
        if (words is null)
            return;
        time += Time.Delta;
        var share = Math.Clamp((time - SecondsBefore) / (words.Length * SecondsOfLetter), 0, 1);
        words.Share = share;
        // Strokes go up and down.
        var stroke = share is 0 or 1 ? 0 : MathF.Sin(time * 24) * 0.006f;
        Transform.LocalPosition = rest;
        Transform.Position += words.PenAt(share) - words.PenAt(1) + Transform.Forward * stroke;
        if (share == 1)
            words = null;
    }

    protected override void OnStart()
    {
        rest = Transform.LocalPosition;
        words = Node.Above<PrefabScript>()?.Node.AllBelow<HandwrittenText>()
            .Where(text => Vector3.Distance(text.PenAt(1), Transform.Position) < Nearest * Transform.Scale.X)
            .MinBy(text => Vector3.Distance(text.PenAt(1), Transform.Position));
    }
}
