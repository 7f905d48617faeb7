namespace Nerith.ADV;

/// <summary>Starts the running animation of a figure when its scene starts.</summary>
public sealed class PCRun : Component
{
    [Authored] public Animator? Animator { get; set; }

    protected override void OnStart() => (Animator ?? Node.Get<Animator>())?.SetBool("lesson_start", true);
}
