using Nerith.UI;

namespace Nerith.ADV;

/// <summary>
/// Shows the answers of a choice as buttons. The first key only frames one: whoever reads on with Enter takes none unseen.
/// </summary>
public sealed class EventSelectView : Component, IUpdate
{
    [Authored] readonly SoftPanel panel = null!;

    /// <summary>The template of the buttons.</summary>
    [Authored] readonly Button tab = null!;

    Subject<int>? chosen;
    int? answer;
    bool isOffered;

    public bool IsWaiting => chosen is not null;

    /// <summary>Shows the answers and emits the index of the one that is tapped, as soon as they are gone from the picture.</summary>
    public Observable<int> Select(IEnumerable<string> answers)
    {
        Clear();
        foreach (var (index, answer) in answers.Index())
        {
            var copy = tab.Node.Clone();
            copy.Name = $"choice{index}";
            copy.Below<Text>(inactive: true)!.Value = answer;
            copy.ActiveSelf = true;
            copy.Get<Button>()!.Clicked.Subscribe(_ => Choose(index)).AddTo(copy.Transform);
        }
        panel.Show(true);
        return chosen = new Subject<int>();
    }

    public void Update()
    {
        if (isOffered != (IsWaiting && panel.TakesTouches))
            Offer(!isOffered);
        if (answer is { } index && !panel.Node.ActiveSelf)
            Answer(index);
    }

    /// <summary>Removes the answers. The observable completes without a value.</summary>
    public void End()
    {
        chosen?.OnCompleted();
        chosen = null;
        answer = null;
        panel.HideAtOnce();
        Offer(false);
    }

    void Offer(bool isOpen)
    {
        isOffered = isOpen;
        FrontWindow.Show(panel.Node, isOpen);
        if (isOpen)
            Selection.Hide();
    }

    void Clear()
    {
        End();
        foreach (var copy in tab.Node.Parent!.Children.Where(node => node != tab.Node).ToList())
            copy.DestroyNow();
    }

    void Choose(int index)
    {
        answer ??= index;
        panel.Show(false);
        Offer(false);
    }

    void Answer(int index)
    {
        var asker = chosen;
        chosen = null;
        answer = null;
        asker?.OnNext(index);
        asker?.OnCompleted();
    }
}
