namespace Nerith.Battle;

/// <summary>Shows the SP that a heroine has gained or lost, with a short animation on her card.</summary>
public sealed class NumberPlate : Component
{
    [Authored] readonly Text amount = null!;
    [Authored] readonly Animator animator = null!;

    int number;

    /// <summary>Hides the plate, and adds to how much SP the next <see cref="Render"/> announces.</summary>
    public void Init(int gain)
    {
        number += gain;
        Finish();
    }

    public void Render()
    {
        if (number == 0)
            return;
        amount.Value = $"SP{number:+0;−0}";
        number = 0;
        Node.ActiveSelf = true;
        animator.Play("Animation");
    }

    void Finish() => Node.ActiveSelf = false;
}
