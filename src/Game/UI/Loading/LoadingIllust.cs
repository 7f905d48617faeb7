namespace Nerith.General;

/// <summary>
/// Shows one of several pictures with its title, each time the next one in an order that is shuffled once. After a
/// short break the same picture is shown again, so that two loads in a row look like one.
/// </summary>
public sealed class LoadingIllust : Component
{
    const float FadeInSec = 0.3f, RestoreSpan = 1;

    [Authored] readonly Text title = null!;
    [Authored] readonly Text? caption = null, story = null;
    [Authored] readonly RawImage picture = null!;
    [Authored] readonly CanvasGroup group = null!;
    [Authored] readonly List<LoadingIllustData> illustDatas = [];

    LoadingIllustData[]? order;
    int index;
    Tween? fadeIn;
    IDisposable? load;
    bool isEnable;
    double stopTime = double.NegativeInfinity;

    public void Play()
    {
        if (isEnable || illustDatas.Count == 0)
            return;
        isEnable = true;
        if (Time.UnscaledNow - stopTime > RestoreSpan)
            SetUp(GetNext());
        else
            SetAlpha(1);
    }

    public void Stop()
    {
        if (!isEnable)
            return;
        SetAlpha(0);
        isEnable = false;
        stopTime = Time.UnscaledNow;
        Routine.Start(Rest());
    }

    public void SetAlpha(float alpha)
    {
        fadeIn?.Kill();
        group.Alpha = alpha;
    }

    public LoadingIllustData GetNext()
    {
        order ??= [.. illustDatas.Shuffle()];
        index = (index + 1) % order.Length;
        return order[index];
    }

    public void SetUp(LoadingIllustData data)
    {
        title.Value = data.Title;
        caption?.Value = data.Caption;
        story?.Value = data.Story;
        SetAlpha(0);
        // The screen appears at once, and its picture as soon as it is loaded.
        load?.Dispose();
        load = ResourceLoader.LoadAsync<Texture>(data.IllustPath).Subscribe(texture =>
        {
            picture.Texture = texture;
            if (isEnable)
                fadeIn = group.FadeTo(1, FadeInSec).Ease(Ease.SineInOut).Unscaled();
        }).AddTo(this);
    }

    /// <summary>Releases the picture's memory when it will not be shown again after a short break.</summary>
    IEnumerator<Wait> Rest()
    {
        yield return Wait.Until(() => isEnable || Time.UnscaledNow - stopTime > RestoreSpan);
        if (isEnable || this.Alive() is null)
            yield break;
        picture.Texture?.Rest();
        picture.Texture = null;
    }
}

[AuthoredRecord]
public sealed class LoadingIllustData
{
    [Authored] public string Title { get; } = "";

    /// <summary>The text above the title.</summary>
    [Authored] public string Caption { get; } = "";

    /// <summary>The text below the title.</summary>
    [Authored] public string Story { get; } = "";

    /// <summary>The path of a picture that comes with the program.</summary>
    [Authored] public string IllustPath { get; } = "";
}
