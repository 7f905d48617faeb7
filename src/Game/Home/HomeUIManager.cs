using Nerith.UI;

namespace Nerith.Home;

/// <summary>Opens what lies over the home's stage: the header and the top screen.</summary>
public sealed class HomeUIManager : Component
{
    public void OnAwake(Api.Myhome.ResponseGet home)
    {
        Header.Instance.SetHomeResponse(new(home.IsDispBeginnerMission));
        Header.Instance.Show();
        MainCanvas.AddHomeTopView();
        Header.Instance.ChangeHeaderMode(HeaderMode.Home);
    }
}
