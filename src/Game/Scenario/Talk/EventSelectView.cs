namespace Nerith.ADV;

/// <summary>Shows the answers of a choice as buttons.</summary>
public sealed class EventSelectView : Component
{
    [Authored] readonly SoftPanel panel = null!;

    /// <summary>The template of the buttons.</summary>
    [Authored] readonly Button tab = null!;

    Subject<int>? chosen;

    public bool IsWaiting => chosen is not null;

    /// <summary>Shows the answers and emits the index of the one that is tapped.</summary>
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

    /// <summary>Removes the answers. The observable completes without a value.</summary>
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
