using System.ComponentModel;

namespace Nerith.Engine;

/// <summary>Fades everything below an element, or keeps touches and input from it.</summary>
[OnQuad]
public sealed class CanvasGroup : Component
{
    float alpha = 1;
    bool ignoresParents, isInteractable = true, blocksTouches = true;

    [Authored, DefaultValue(1f)]
    public float Alpha
    {
        get => alpha;
        set
        {
            if (alpha == value)
                return;
            alpha = value;
            InterfaceLayer.MarkChanged();
        }
    }

    /// <summary>Whether the controls below take input. If not, they look disabled.</summary>
    [Authored, DefaultValue(true)]
    public bool Interactable
    {
        get => isInteractable;
        set
        {
            isInteractable = value;
            Control.RefreshAll();
        }
    }

    /// <summary>Whether touches stop here; otherwise they reach what lies behind.</summary>
    [Authored, DefaultValue(true)]
    public bool BlocksTouches
    {
        get => blocksTouches;
        set
        {
            blocksTouches = value;
            InterfaceLayer.MarkChanged();
        }
    }

    /// <summary>Whether groups further up have no effect here.</summary>
    [Authored, DefaultValue(false)]
    public bool IgnoresParents
    {
        get => ignoresParents;
        set
        {
            ignoresParents = value;
            MarkChanged();
        }
    }

    protected override void OnEnable() => MarkChanged();

    protected override void OnDisable() => MarkChanged();

    void MarkChanged()
    {
        InterfaceLayer.MarkChanged();
        Control.RefreshAll();
    }
}
