using static Nerith.General.LevelManager;

namespace Nerith.UI;

public sealed class FormationSection : SectionEntrance<FormationTopView>
{
    public override Section Section => Section.Formation;

    public override bool Enter(Arguments? wish) => IsIn(SceneType.Formation)
        ? Replace(static () =>
            MainCanvas.AddFormationTopView(new FormationTopPresenter.Context(0, HeaderMode.UITop, IsChangeBGM: true)))
        : ChangeScene(SceneType.Formation, new() { [SendParameter.FORMATION_MAIN_KEY] = "formation" });
}
