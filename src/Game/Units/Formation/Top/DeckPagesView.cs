namespace Nerith.UI;

/// <summary>One deck at a time: its four units, its number and its power.</summary>
public abstract class DeckPagesView : UIView
{
    [Authored] readonly Text totalPower = null!;
    [Authored] readonly FormationPointer deckPointer = null!;
    [Authored] readonly CanvasGroup characterPanel = null!;

    /// <summary>Seconds in which a deck slides out; the next one takes as long to slide in.</summary>
    [Authored] readonly float waitTime = 0.2f;

    Routine? transition;

    [Authored] public List<FormationUnitPanel> Cards { get; } = [];

    [Authored] public DeckSwipe Swipe { get; } = null!;

    public void Show(int deckNum, int eventId)
    {
        foreach (var (panel, row) in Cards.Zip(LocalUser.Instance.GetDeckCharactersByNumber(deckNum)))
            panel.Set(row, eventId);
        totalPower.Value = $"{CharaMenuUtility.DeckPower(deckNum)}";
        deckPointer.Show(deckNum);
    }

    /// <summary>Slides the deck out, runs the change, and slides the new deck in from the other side.</summary>
    /// <param name="step">1 slides to the left, as for the next deck; -1 to the right.</param>
    public void Slide(int step, Action change)
    {
        transition?.Stop();
        transition = Run(Transition(step, change));
    }

    IEnumerator<Wait> Transition(int step, Action change)
    {
        var panel = (Quadnode)characterPanel.Transform;
        Tween? move = null;
        Header.Instance.SetActiveTouchGuard(true);
        characterPanel.BlocksTouches = Swipe.Enabled = false;
        try
        {
            yield return Wait.For(move = MoveTo(-step * panel.Width, alpha: 0, Ease.CubicIn));
            change();
            panel.AnchoredPosition = new(step * panel.Width, 0);
            yield return Wait.For(move = MoveTo(0, alpha: 1, Ease.CubicOut));
        }
        finally
        {
            move?.Kill();
            panel.AnchoredPosition = Vector2.Zero;
            characterPanel.Alpha = 1;
            characterPanel.BlocksTouches = Swipe.Enabled = true;
            if (Header.IsInstance)
                Header.Instance.SetActiveTouchGuard(false);
        }

        Tween MoveTo(float x, float alpha, Ease ease) =>
            new Sequence().Append(panel.SlideXTo(x, waitTime).Ease(ease)).Join(characterPanel.FadeTo(alpha, waitTime));
    }
}
