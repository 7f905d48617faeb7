using Nerith.UI;
using static Nerith.General.GameDefine;

namespace Nerith.Home;

/// <summary>
/// Lets the player choose who stands at home and which cards it can show. Nothing changes before the server has accepted
/// it.
/// </summary>
public sealed class HomeLayoutSettingPresenter : UIPresenter
{
    /// <summary>Which of the member cards the top screen shows, counted without empty slots.</summary>
    public const string DisplayIndexKey = "HomeDisplayIndex";

    [Authored] readonly HomeLayoutSettingView view = null!;

    int[] currentCharaIdArray = [], currentCardIdArray = [];

    bool IsFilledWithEmpty => currentCharaIdArray.Any(static id => id < 1);

    bool IsChanged => view.ApplyFormationToggle.IsOn != HomeCharacterManager.AppliesFormation
        || !currentCharaIdArray.SequenceEqual(SlotsOf(LocalUser.Instance.HomeMemberCharacterList))
        || !currentCardIdArray.SequenceEqual(SlotsOf(LocalUser.Instance.HomeMemberCardList));

    /// <summary>The index that the shown card has among the new cards; 0 if it is no longer there.</summary>
    public static int Remap(int displayIndex, IEnumerable<int> formerCards, IEnumerable<int> cards) =>
        Math.Max(cards.Where(static id => id > 0).ToList()
            .IndexOf(formerCards.Where(static id => id > 0).ElementAtOrDefault(displayIndex)), 0);

    protected override void OnAwake()
    {
        currentCharaIdArray = SlotsOf(LocalUser.Instance.HomeMemberCharacterList);
        currentCardIdArray = SlotsOf(LocalUser.Instance.HomeMemberCardList);
        view.ApplyFormationToggle.SetQuietly(HomeCharacterManager.AppliesFormation);
        Refresh();
    }

    static int[] SlotsOf(IEnumerable<int> ids) =>
        [.. Enumerable.Range(0, HOME_MEMBER_FRAME).Select(ids.ElementAtOrDefault)
            .Select(static id => id > 0 ? id : MemberSlot.Empty)];

    void Refresh() => view.Show(currentCharaIdArray, currentCardIdArray, canSave: !IsFilledWithEmpty);

    void CharacterSetAction(int slot) =>
        MainCanvas.AddHomeLayoutCharaSettingView(new(slot, currentCharaIdArray))?.BeforeClose += Refresh;

    void CardSetAction(int slot) =>
        MainCanvas.AddHomeLayoutCardSettingView(new(slot, currentCardIdArray))?.BeforeClose += Refresh;

    void Decide()
    {
        if (IsFilledWithEmpty)
            UIManager.CreateToast(Refusals.HomePartyIncomplete);
        else if (IsChanged)
            Networking.API.MyHomeMember(currentCharaIdArray, currentCardIdArray).Subscribe(_ => Apply()).AddTo(this);
        else
            view.Close();
    }

    void Apply()
    {
        var prefs = GamePlayerPrefs.Instance;
        HomeCharacterManager.AppliesFormation = view.ApplyFormationToggle.IsOn;
        prefs.SetInt(DisplayIndexKey, Remap(prefs.GetInt(DisplayIndexKey), LocalUser.Instance.HomeMemberCardList,
            currentCardIdArray));
        LocalUser.Instance.UpdateHomeMember(currentCharaIdArray, currentCardIdArray);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
    }
}
