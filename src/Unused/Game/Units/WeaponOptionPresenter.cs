namespace Nerith.UI;

/// <summary>
/// Lists the options that a weapon may get. They are drawn by chance when it is made, so the screen shows a cross for
/// each.
/// </summary>
public sealed class WeaponOptionPresenter : UIPresenter<int>
{
    [Authored] readonly List<Text> listPercentOption = [], listNumOption = [];

    protected override void OnAwake(int weaponId)
    {
        foreach (var (percent, number) in listPercentOption.Zip(listNumOption))
            percent.Value = number.Value = "×";
    }
}
