using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Makes an element as large as what it holds.</summary>
public sealed class SizeFitter : Layout
{
    Fit width, height;

    [Authored, DefaultValue(Fit.None)]
    public Fit Width
    {
        get => width;
        set => Change(ref width, value);
    }

    [Authored, DefaultValue(Fit.None)]
    public Fit Height
    {
        get => height;
        set => Change(ref height, value);
    }

    internal override int Rank => 0;

    protected override void SetLayoutHorizontal() => FitTo(0);

    protected override void SetLayoutVertical() => FitTo(1);

    void FitTo(int axis)
    {
        var fit = axis == 0 ? width : height;
        if (fit != Fit.None && Quad.DesiredSize(axis) is { } desired)
            SetSize(axis, fit == Fit.Least ? desired.Least : desired.Preferred);
    }
}

public enum Fit
{
    /// <summary>The size stays as it is.</summary>
    None,
    /// <summary>The least size that the content needs.</summary>
    Least,
    /// <summary>The size that the content prefers.</summary>
    Preferred
}
