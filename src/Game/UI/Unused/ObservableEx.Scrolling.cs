/*
 * Hands on the scroll view's own events, with no filtering or subscription added here.
 */
namespace Nerith.General;

// The events of ScrollRectEx as streams.
public static partial class ObservableEx
{
    public static Observable<Unit> OnBeginScrollAsObservable(this UI.ScrollRectEx scroll) => scroll.onBeginScroll;

    public static Observable<Unit> OnFixScrollAsObservable(this UI.ScrollRectEx scroll) => scroll.onFixScroll;
}
