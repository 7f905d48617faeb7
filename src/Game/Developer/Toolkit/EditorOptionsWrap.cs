namespace Nerith;

/// <summary>A size for one cell. What is not set stays as the row has it.</summary>
public sealed class EditorOptionsWrap
{
    public float? width, height;

    public void Reflect(ref Rect rect) =>
        rect = rect with { Width = width ?? rect.Width, Height = height ?? rect.Height };
}
