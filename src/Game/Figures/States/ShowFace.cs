namespace Nerith.Motion;

/// <summary>Gives the figure an expression when its state begins. She keeps it until something gives her another.</summary>
public sealed class ShowFace : StateBehaviour
{
    /// <summary>The name of the expression; null for a calm face.</summary>
    [Authored] public string? Expression { get; set; }

    /// <summary>The name under which the controller may hold a facial clip, whose expression then counts.</summary>
    [Authored] public string? Clip { get; set; }

    [Authored] public FacePart Part { get; set; }

    protected override void OnEnter(Animator animator, StateInfo state, int layer)
    {
        var clip = Clip is null ? null : animator.Controller![Clip];
        // An empty slot says nothing, and must not wipe out what others have set.
        if (Clip is null || clip is not null)
            animator.Node.Get<FigureFace>()?.Express(clip?.Expression ?? Expression, Part);
    }
}
