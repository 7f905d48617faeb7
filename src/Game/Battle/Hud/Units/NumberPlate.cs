namespace Nerith.Battle;

/// <summary>The SP that an ally has gained, which jumps out of her card once.</summary>
public sealed class NumberPlate : Component
{
    [Authored] readonly Text amount = null!;
    [Authored] readonly Animator animator = null!;

    int number;

    /// <summary>Keeps a gain for the next <see cref="Render"/>, in place of an earlier one.</summary>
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
