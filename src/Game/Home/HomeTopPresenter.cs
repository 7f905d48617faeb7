namespace Nerith.UI;

public sealed partial class HomeTopPresenter
{
    public static void TransitionBattlePassView() => NotBuilt.Yet("シーズンパス");
}
