using System.Globalization;

namespace Nerith.General;

/// <summary>The label of a loading screen: a text, and the progress as soon as it is known.</summary>
public sealed class NowLoading : Component
{
    [Authored] readonly Text word = null!;
    [Authored] readonly Text? progress = null;
    [Authored] readonly Quadnode? bar = null;
    [Authored] readonly List<LoadingWordTexture> settings = [];

    Parameters? parameter;
    float reached;

    /// <summary>
    /// Shows a text. The progress is kept while the label is visible, because several loads in a row look like one.
    /// </summary>
    public Parameters Show(LoadingMini.WordType type)
    {
        Node.ActiveSelf = true;
        if (settings.Find(setting => setting.Type == type) is { } found)
            word.Value = found.Text;
        return parameter = new Parameters(this);
    }

    public void Hide()
    {
        Node.ActiveSelf = false;
        progress?.Node.ActiveSelf = false;
        bar?.Node.ActiveSelf = false;
        reached = 0;
        var former = parameter;
        parameter = null;
        former?.Dispose();
    }

    /// <summary>Shows the progress, which never decreases.</summary>
    public void ChangeProgress(float share)
    {
        reached = MathF.Max(reached, share);
        progress?.Node.ActiveSelf = true;
        progress?.Value = reached.ToString("0.00%", CultureInfo.InvariantCulture);
        bar?.Node.ActiveSelf = reached > 0;
        bar?.AnchorMax = bar.AnchorMax with { X = reached };
    }

    [AuthoredRecord]
    public sealed class LoadingWordTexture
    {
        [Authored] public LoadingMini.WordType Type { get; }
        [Authored] public string Text { get; } = "";
    }

    /// <summary>
    /// The progress of one load. It updates the label until that is shown for another load. Disposing it hides the
    /// label.
    /// </summary>
    public sealed class Parameters(NowLoading label) : IDisposable
    {
        public event Action? OnFinish;

        public int Loaded
        {
            get;
            set => Change(ref field, value);
        }

        public int LoadNum
        {
            get;
            set => Change(ref field, value);
        }

        public float Progress => LoadNum < 1 ? 0 : Math.Clamp((float)Loaded / LoadNum, 0, 1);

        public void Dispose()
        {
            // If the label is used by a later load, it must stay visible.
            var finish = label.parameter is null || label.parameter == this ? OnFinish : null;
            OnFinish = null;
            if (label.parameter == this)
                label.Hide();
            finish?.Invoke();
        }

        void Change(ref int count, int value)
        {
            if (count == value)
                return;
            count = value;
            if (label.parameter == this)
                label.ChangeProgress(Progress);
        }
    }
}
