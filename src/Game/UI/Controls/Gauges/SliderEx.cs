namespace Nerith.UI;

/// <summary>
/// The game's slider. At its lowest value the fill is hidden, because its rounded ends would still show.
/// </summary>
[StandsIn]
public class SliderEx : Slider
{
    public override float Value
    {
        get => base.Value;
        set
        {
            base.Value = value;
            ShowFill();
        }
    }

    protected override void OnCreate() => ShowFill();

    void ShowFill() => Fill.Alive()?.Node.ActiveSelf = Value != Least;
}
