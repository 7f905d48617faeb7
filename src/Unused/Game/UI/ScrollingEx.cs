/*
 * Gives callers the onBeginScroll and onFixScroll of a scroll view as Observable<Unit>, adding no
 * state or subscription itself.
 */
namespace Nerith.General;

/// <summary>The events of ScrollRectEx as streams.</summary>
public static class ScrollingEx
{
    public static Observable<Unit> OnBeginScrollAsObservable(this UI.ScrollRectEx scroll) => scroll.onBeginScroll;

    public static Observable<Unit> OnFixScrollAsObservable(this UI.ScrollRectEx scroll) => scroll.onFixScroll;
}
