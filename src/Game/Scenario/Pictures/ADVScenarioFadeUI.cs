namespace Nerith.ADV;

/// <summary>A cover of one colour that fades in and out linearly.</summary>
public sealed class ADVScenarioFadeUI : Veil
{
    /// <summary>The colour of the last fade.</summary>
    public Color Colour { get; private set; }

    /// <summary>Fades out the current cover.</summary>
    public void Lift(int frames, Action? onFinished = null) => SetInTransition(Colour, frames, onFinished);

    /// <summary>Fades from the full colour to the picture.</summary>
    public void SetInTransition(Color from, int frames, Action? onFinished = null) => Fade(from, 1, 0, frames, onFinished);

    /// <summary>Fades from the picture to the full colour.</summary>
    public void SetOutTransition(Color to, int frames, Action? onFinished = null) => Fade(to, 0, 1, frames, onFinished);

    /// <summary>Covers the picture immediately.</summary>
    public void Cover(Color with) => Fade(with, 1, 1, 0, null);

    protected override void Show(float value) => Paint(Colour, value);

    void Fade(Color with, float from, float to, int frames, Action? onFinished)
    {
        Colour = with;
        Change(from, to, frames, onFinished);
    }
}

/// <summary>Darkens or brightens the picture: 0 is black, 1 the picture as it is, 2 white.</summary>
public sealed class ADVScenarioContrastUI : Veil
{
    float current = 1;

    public void SetContrastTransition(float value, int frames, Action? onFinished = null) =>
        Change(current, value, frames, onFinished);

    protected override void Show(float value)
    {
        current = value;
        Paint(value < 1 ? Color.Black : Color.White, MathF.Abs(value - 1));
    }
}

/// <summary>A haze of one colour along the edges of the screen.</summary>
public sealed class ADVEdgeBlur : Veil
{
    Color color;

    public void Open(Color with, int frames, Action? onEnd = null)
    {
        color = with.WithAlpha(1);
        Change(0, 1, frames, onEnd);
    }

    /// <summary>Fades the haze out from its current opacity.</summary>
    public void Close(Color with, int frames, Action? onEnd = null)
    {
        color = with.WithAlpha(1);
        Change(Opacity, 0, frames, onEnd);
    }

    protected override void Show(float value) => Paint(color, value);
}
