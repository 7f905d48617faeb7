/*
 * Fits a slider that lives in the scene to windows that ask for their controls anew with each
 * draw. Build makes the track and handle and notes changes in isNew; Show then either reports a
 * change or takes over the caller's value. The methods in DebugSliders lead to Show.
 */
namespace Nerith;

/// <summary>A number that is dragged, for developer windows.</summary>
sealed class DebugSlider : DebugCell
{
    Slider slider = null!;
    bool isNew;

    protected override void Build()
    {
        var track = Stretched("Way", Node, gap: 9);
        track.Add<Shape>().Style = "debugTrack";
        var handle = new Scenode("Handle", track);
        handle.Add<Shape>().Style = "debugHandle";
        slider = Node.Add<Slider>();
        slider.Handle = (Quadnode)handle.Transform;
        slider.Handle.SizeDelta = new(12, 20);
        slider.Changed.Subscribe(_ => isNew = true);
    }

    public float Show(float value, float least, float most)
    {
        // A drag wins over the value passed in: given 3 after a drag to 5, this returns 5 once.
        // The caller must keep it, or the next call sets the slider back to 3.
        if (isNew)
        {
            isNew = false;
            return slider.Value;
        }
        slider.Least = least;
        slider.Most = most;
        slider.Value = value;
        // Drops any change that the assignments above may have raised, as it is no drag.
        isNew = false;
        return value;
    }
}

public static class DebugSliders
{
    extension(DebugGUI)
    {
        public static float HorizontalSlider(Rect rect, float value, float minValue, float maxValue) =>
            DebugGUI.Cells.Control<DebugSlider>(rect).Show(value, minValue, maxValue);
    }

    extension(DebugRuntimeWindow window)
    {
        public float HorizontalSlider(float value, float minValue, float maxValue, EditorOptionsWrap? options = null) =>
            window.Edit(value, options, (rect, now) => DebugGUI.HorizontalSlider(rect, now, minValue, maxValue));
    }
}
