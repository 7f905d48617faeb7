namespace Nerith.UI;

/// <summary>The game's slider: at its least value nothing of the fill is left, not even its rounded ends.</summary>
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
