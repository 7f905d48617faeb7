/*
 * Sets the alpha of a CanvasGroup, which Initialize adds if the node has none.
 */
namespace Nerith.UI;

/// <summary>Fades the object with all below it between two values.</summary>
public sealed class ScriptAnimAlphaData : ScriptAnimData
{
    [Authored] public float From { get; set; }

    [Authored] public float To { get; set; } = 1;

    public CanvasGroup? Group { get; private set; }

    protected override bool Initialize() => (Group = Node!.GetOrAdd<CanvasGroup>()) is not null;

    protected override void Update(float rate) => Group!.Alpha = float.Lerp(From, To, rate);

    /// <summary>
    /// Shifts both ends by one step: 0 to 0.25 becomes 0.25 to 0.5.
    /// </summary>
    protected override void NextInitialize() => (From, To) = (To, 2 * To - From);
}
