using Nerith.Home;
using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.General;

public sealed partial class Header
{
    /// <summary>The gacha's top screen reports here that it has opened or closed.</summary>
    public void IsGachaTop(bool isEnable) => Sections.Entrance<GachaSection>().IsTopUp = isEnable;
}

public sealed class GachaSection : SectionEntrance
{
    public bool IsTopUp { get; set; }

    public override Section Section => Section.Gacha;

    public override bool IsAtTop => IsTopUp;

    public override bool Enter(Arguments? wish) => ChangeScene(SceneType.Gacha, wish, static () =>
    {
        HomeManager.KillInstance();
        Header.Instance.ChangeHeaderMode(HeaderMode.Gacha);
        HideTips();
    });
}
