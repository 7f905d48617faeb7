namespace Nerith.UI;

/// <summary>The screen over the 3D home.</summary>
public sealed partial class HomeTopPresenter : UIPresenter
{
    public static void TransitionBattlePassView() => NotBuilt.YetAskedFor("シーズンパス");

    public void EmphasisMissionButton(Action action) => NotBuilt.Yet("the home's mission button");

    public IEnumerator<Wait> WaitViewOpen() => NotBuilt.Yet("the home screen", Enumerable.Empty<Wait>().GetEnumerator());

    protected override void OnAwake() => NotBuilt.Yet("the home screen");

    /// <summary>What the server has said about the home.</summary>
    public sealed partial record AwakeData;
}
