using Nerith.Home;
using Nerith.UI;
using static Nerith.General.LevelManager;

namespace Nerith.General;

public sealed partial class Header
{
    /// <summary>Keeps the home's data from one visit to the next.</summary>
    public void SetHomeResponse(HomeTopPresenter.AwakeData? awakeData) => Sections.Entrance<HomeSection>().AwakeData = awakeData;

    public HomeTopPresenter.AwakeData? GetHomeResponse() => Sections.Entrance<HomeSection>().AwakeData;
}

public sealed class HomeSection : SectionEntrance<HomeTopView>
{
    public HomeTopPresenter.AwakeData? AwakeData { get; set; }

    public override Section Section => Section.Home;

    public override bool IsAtTop => IsTopInFront || MainCanvas.Instance.ContentViewCount == 0 && IsIn(SceneType.Main);

    public override bool LeadsFurther(Arguments? wish) => false;

    public override bool Enter(Arguments? wish)
    {
        if (!IsIn(SceneType.Main) || HomeManager.IsInstance && HomeManager.Instance.IsReservedStageLoad)
            return ChangeScene(SceneType.Main, null, static () => Header.Instance.ChangeHeaderMode(HeaderMode.Home));
        MainCanvas.Instance.DeleteAllView();
        if (WindowManager.Instance.CurrentWindowType != WindowType.Home)
            WindowManager.Instance.ChangeTo(WindowType.Home);
        MainCanvas.AddHomeTopView();
        HomeManager.Instance.SetCameraAsMain();
        Header.Instance.ChangeHeaderMode(HeaderMode.Home);
        Menu.ClearChangeToFunctionArgumentData();
        HideTips();
        return true;
    }
}
