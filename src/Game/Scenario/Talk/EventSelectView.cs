namespace Nerith.ADV;

/// <summary>Offers answers, a button for each.</summary>
public sealed class EventSelectView : Component
{
    [Authored] readonly SoftPanel panel = null!;

    /// <summary>The button that the others are copies of.</summary>
    [Authored] readonly Button tab = null!;

    Subject<int>? chosen;

    public bool IsWaiting => chosen is not null;

    /// <summary>Tells the number of the first answer that is tapped.</summary>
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

    /// <summary>Takes the answers away unchosen.</summary>
    public void End()
    {
        chosen?.OnCompleted();
        chosen = null;
        panel.HideAtOnce();
    }

    void Clear()
    {
        End();
        foreach (var copy in tab.Node.Parent!.Children.Where(node => node != tab.Node).ToList())
            copy.DestroyNow();
    }

    void Choose(int index)
    {
        var asker = chosen;
        chosen = null;
        panel.Show(false);
        asker?.OnNext(index);
        asker?.OnCompleted();
    }
}
