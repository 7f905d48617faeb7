using Nerith.UI;

namespace Nerith.Home;

// The screens that open again when a feature sends the player home; SendParameter.AddSubView names them.
public sealed partial class HomeManager
{
    public const string DATA_KEY_SUB = "sub", SUB_RAID = "raid", SUB_CHARACTER = "character", SUB_PVP = "pvp",
        SUB_SHOP = "shop";

    /// <summary>Keys that open one more screen. Their values don't matter.</summary>
    public const string DATA_KEY_PVP_MOCK = "mock", DATA_KEY_CHARACTER_DATE = "date", DATA_KEY_CHARACTER_HEART_SCOPE = "heart";

    IReadOnlyDictionary<string, object?>? restorationView;

    public enum RestoreView { Raid, Character, Character_Date, Character_HeartScope, PvP, PvP_Gumbit, Shop, Empty }

    /// <summary>Opens the screen of the current character's heroine over the home; the action follows its opening.</summary>
    public void OpenHomeCharacterTop(Action? opened = null)
    {
        Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: false);
        CharacterTopView = MainCanvas.AddHeroineTopView(new(null, CharacterData?.Heroine_ID ?? 0));
        CharacterTopView?.AfterOpen += () => opened?.Invoke();
        CharacterTopView?.BeforeClose += () =>
        {
            CharacterTopView = null;
            HomeCharacterCamera(isInit: true);
        };
    }

    static void HideLoading() => Loading.Instance.Hide();

    static void RestorePvP(bool isMock) => MainCanvas.AddPvPTopView(new(new(), new(), PvPType.NormalRank))
        .WhenOpen(() => (isMock ? MainCanvas.AddPvPDefenseDeckView() : null).WhenOpen(HideLoading));

    /// <summary>
    /// Ends the loading screen. After the photo studio, it first waits for the heroine's screen, which opens as soon as
    /// the stage is there; otherwise the home's own buttons would flash up.
    /// </summary>
    IEnumerator<Wait> UncoverWhenSettled()
    {
        yield return Wait.Frame;
        yield return Wait.Frame;
        CharacterTopView.WhenOpen(HideLoading);
    }

    void RestoreHeartScope(HeartScope.HeartScopeData board)
    {
        OpenHomeCharacterTop(() => HeartScope.Utility.View.AddHeartScopeView(board).Subscribe());
    }

    void RestoreSubView()
    {
        var data = restorationView;
        restorationView = null;
        switch (data?[DATA_KEY_SUB] as string)
        {
            case SUB_PVP:
                Routine.Start(UIManager.Instance.WaitHomeTopOpen())
                    .WhenEnded(() => RestorePvP(data.ContainsKey(DATA_KEY_PVP_MOCK)));
                return;
            case SUB_CHARACTER when data.ContainsKey(DATA_KEY_CHARACTER_DATE):
                OpenHomeCharacterTop(() => DatePresenter.Open(new(CharacterData?.Heroine_ID ?? 0)).Subscribe());
                break;
            case SUB_CHARACTER when data.ContainsKey(DATA_KEY_CHARACTER_HEART_SCOPE):
                RestoreHeartScope(new() { CharacterID = data.GetHeartScopeCharacterID(), NodeID = data.GetHeartScopeNodeID() });
                // The board ends the loading screen when it is drawn.
                return;
            case SUB_SHOP:
                // The shop shows a loading screen of its own while its goods come.
                HideLoading();
                Header.Instance.SetSection(Section.Shop, isCallOnValueChanged: true);
                return;
        }
        Routine.Start(UncoverWhenSettled());
    }
}
