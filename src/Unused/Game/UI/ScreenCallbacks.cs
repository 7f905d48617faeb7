/*
 * Gives the lifecycle events of a UIPanel a second set of names, as write-only properties in an
 * extension block. Assigning subscribes with += and replaces nothing, so two assignments leave
 * both actions in place, and none of these properties can read or remove an action.
 */
namespace Nerith.UI;

/// <summary>Other names for the events of a screen: setting one adds an action to those that are there.</summary>
public static class ScreenCallbacks
{
    extension(UIPanel panel)
    {
        public Action AddOpenBeforCallback { set => panel.BeforeOpen += value; }
        public Action AddOpenStartCallback { set => panel.OpenStarted += value; }
        public Action AddOpenComplateCallback { set => panel.AfterOpen += value; }
        public Action AddShowBeforCallback { set => panel.BeforeShow += value; }
        public Action AddShowStartCallback { set => panel.ShowStarted += value; }
        public Action AddShowComplateCallback { set => panel.AfterShow += value; }
        public Action AddHideBeforCallback { set => panel.BeforeHide += value; }
        public Action AddHideStartCallback { set => panel.HideStarted += value; }
        public Action AddHideComplateCallback { set => panel.AfterHide += value; }
        public Action AddCloseBeforCallback { set => panel.BeforeClose += value; }
        public Action AddCloseStartCallback { set => panel.CloseStarted += value; }
        public Action AddCloseComplateCallback { set => panel.AfterClose += value; }
        // Destroying has a single name here, while opening, showing, hiding and closing each have
        // a before, a start and an after event.
        public Action AddDestroyBeforCallback { set => panel.BeforeDestroy += value; }
    }
}
