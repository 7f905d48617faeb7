namespace Nerith.Battle;

/// <summary>Shows the SP that a heroine has gained, with a short animation on her card.</summary>
public sealed class NumberPlate : Component
{
    [Authored] readonly Text amount = null!;
    [Authored] readonly Animator animator = null!;

    int number;

    /// <summary>Hides the plate, and sets how much SP the next <see cref="Render"/> announces.</summary>
    public void Init(int gain)
    {
        number = gain;
        Finish();
    }

    public void Render()
    {
        if (number <= 0)
            return;
        amount.Value = $"SP+{number}";
        number = 0;
        Node.ActiveSelf = true;
        animator.Play("Animation");
    }

    void Finish() => Node.ActiveSelf = false;
}
