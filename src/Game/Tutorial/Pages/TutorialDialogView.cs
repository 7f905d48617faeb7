namespace Nerith.General;

/// <summary>A title, a strip of pictures that slides, dots, a text, and the buttons that turn the pages.</summary>
public sealed class TutorialDialogView : DialogView
{
    const float SlideSeconds = 0.3f;

    /// <summary>The tangent of 30 degrees: what is steeper is not a swipe.</summary>
    const float SteepestSwipe = 0.57735026f;

    [Authored] readonly Text title = null!, mainText = null!;
    [Authored] readonly Button prevArrowButton = null!, nextArrowButton = null!;
    [Authored] readonly Button prevButton = null!, nextButton = null!, closeButton = null!;
    [Authored] readonly Scenode dotOriginal = null!, pictureArea = null!, emblem = null!;
    [Authored] readonly PointerTrigger imageTextArea = null!;

    /// <summary>
    /// Holds the pictures side by side. It is as large as one picture and is moved to the left to show the next.
    /// </summary>
    [Authored] readonly Quadnode strip = null!;

    IReadOnlyList<TutorialPage> pages = [];
    List<int> imageList = [];
    List<Shape> dots = [];
    Tween? slide;

    /// <summary>The number of the page that is shown, from 1.</summary>
    public int CurrentPage { get; private set; } = 1;

    public int TotalPage => pages.Count;

    /// <summary>1 for a swipe to the right, −1 for one to the left.</summary>
    public Observable<int> OnSwipe => imageTextArea.WentUp.Select(SwipeOf).Where(static towards => towards != 0);

    public void InitInfo(IReadOnlyList<TutorialPage> contents)
    {
        pages = contents;
        SetCloneDots();
        InitImage();
        UpdatePageContent(1);
        if (TotalPage == 1)
            HidePageContent();
    }

    public void UpdatePageContent(int page)
    {
        CurrentPage = page;
        title.Value = pages[page - 1].Title;
        mainText.Value = pages[page - 1].Text;
        prevButton.Interactable = prevArrowButton.Interactable = page > 1;
        nextButton.Node.ActiveSelf = nextArrowButton.Interactable = page < TotalPage;
        closeButton.Node.ActiveSelf = page == TotalPage;
        foreach (var (index, dot) in dots.Index())
            dot.State = index + 1 == page ? ShapeState.Selected : ShapeState.Normal;
        UpdateImage();
    }

    /// <summary>Has arrow keys to the side turn the pages, wherever the selection is.</summary>
    public void SteerPages(Action<int> turn)
    {
        foreach (var button in (Button[])[prevArrowButton, nextArrowButton, prevButton, nextButton, closeButton])
            button.Steer = direction =>
            {
                if (direction.X == 0)
                    return false;
                turn(Math.Sign(direction.X));
                return true;
            };
    }

    void HidePageContent()
    {
        foreach (var node in (Scenode[])[prevArrowButton.Node, nextArrowButton.Node, prevButton.Node, dotOriginal.Parent!])
            node.ActiveSelf = false;
    }

    void SetCloneDots()
    {
        dots = [.. pages.Select(_ => dotOriginal.Clone().Get<Shape>()!)];
        dotOriginal.ActiveSelf = false;
    }

    /// <summary>
    /// Adds each picture to the strip once, also if several pages show it. Without any picture, an emblem is shown.
    /// </summary>
    void InitImage()
    {
        imageList = [.. pages.Select(static page => page.Picture).Where(static picture => picture > 0).Distinct()];
        pictureArea.ActiveSelf = imageList.Count > 0;
        emblem.ActiveSelf = imageList.Count == 0;
        foreach (var (index, number) in imageList.Index())
            (TutorialPicture.Find(number)?.Instantiate(strip.Node).Transform as Quadnode)?.AnchoredPosition =
                new(index * strip.Width, 0);
    }

    /// <summary>A page without a picture leaves the strip where it is.</summary>
    void UpdateImage()
    {
        var index = imageList.IndexOf(pages[CurrentPage - 1].Picture);
        if (index < 0)
            return;
        slide?.Kill();
        slide = strip.SlideTo(new(-index * strip.Width, 0), SlideSeconds).Ease(Ease.CubicOut).Unscaled();
    }

    int SwipeOf(Pointer pointer)
    {
        var offset = strip.FromScreen(pointer.Position) - strip.FromScreen(pointer.PressPosition) ?? default;
        return MathF.Abs(offset.X) > strip.Width / 2 && MathF.Abs(offset.Y / offset.X) < SteepestSwipe ? MathF.Sign(offset.X) : 0;
    }
}
