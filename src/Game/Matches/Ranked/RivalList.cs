using Nerith.Api.DataUserInventory;
using Nerith.Api.DataUserRank;
using Nerith.Api.Pvp;
using Nerith.Battle;
using Nerith.Networking;
using Fighter = Nerith.Api.DataUserBattle.BattleCharacter;

namespace Nerith.UI;

/// <summary>
/// Lists the rivals that the player can challenge. A tap on one opens the choice of a deck, and then the comparison of
/// both decks.
/// </summary>
public sealed class RivalList : Component
{
    const float RIVAL_UPDATE_WATE_TIME = 5;

    [Authored] readonly List<RivalPlayerInformation> rivalPlayerInformationList = [];
    [Authored] readonly Button rivalUpdateButton = null!;
    [Authored] readonly Scenode none = null!;

    PvPType type;
    bool isChallengable = true;

    /// <summary>The first rival's row; null while there are none.</summary>
    public Control? First => rivalPlayerInformationList.Find(static row => row.Node.ActiveSelf)?.Button;

    /// <summary>The item that restores a ticket; null if the player has none.</summary>
    static TUserItemInventory? Letter => MasterData.GetMItemAll()
        .Where(static item => item.Type == (int)eItemType.RecoverItemPvP)
        .Select(static item => LocalUser.Instance.GetTUserItemInventoryFromItemID(item.Id))
        .FirstOrDefault(static held => held is { Quantity: > 0 });

    /// <summary>Whether the player can challenge rivals. If not, the rows look disabled, and a tap says why.</summary>
    public bool IsChallengable
    {
        get => isChallengable;
        set
        {
            isChallengable = value;
            foreach (var row in rivalPlayerInformationList)
                row.SetButtonInteractable(value);
        }
    }

    /// <summary>
    /// Shows the rivals. If there are none yet, it fetches them; the server must have answered <c>PvPTop</c> before.
    /// </summary>
    public void Open(ResponseGetList rivals, PvPType kind)
    {
        type = kind;
        CreateRivalList(rivals);
        none.ActiveSelf = false;
        if (rivals.RivalList.Count == 0)
            RivalUpdate();
    }

    void CreateRivalList(ResponseGetList rivals)
    {
        var known = rivals.RivalList.Zip(rivals.RivalDeck).ToList();
        none.ActiveSelf = known.Count == 0;
        foreach (var (index, row) in rivalPlayerInformationList.Index())
        {
            row.Node.ActiveSelf = index < known.Count;
            if (row.Node.ActiveSelf)
                row.Show(known[index].First, known[index].Second.RivalBattleCharacterList, type, Challenge);
        }
    }

    void RivalUpdate() => API.PvPGetList().Subscribe(request => CreateRivalList(request.Response)).AddTo(this);

    void ClickUpdate()
    {
        RivalUpdate();
        rivalUpdateButton.Interactable = false;
        Observable.Timer(TimeSpan.FromSeconds(RIVAL_UPDATE_WATE_TIME), GameClock.Unscaled)
            .Subscribe(_ => rivalUpdateButton.Interactable = true).AddTo(this);
    }

    void Challenge(Rival rival, IReadOnlyList<Fighter> deck)
    {
        if (isChallengable)
            MainCanvas.AddPvPAttackDeckView(new PvPAttackDeckPresenter.Context(BattleType.PvP,
                () => MainCanvas.AddPvPTargetDetailsView(new PvPTargetDetailsPresenter.Context(rival, deck, type))));
        else if (type == PvPType.NormalRank && Letter is { } letter)
            OfferRecovery(letter);
        else
            UIManager.CreateToast(Refusals.NoTriesLeft);
    }

    void OfferRecovery(TUserItemInventory letter)
    {
        var name = MasterData.GetMItem(letter.ItemId)!.Name;
        var question = $"挑戦回数が不足しています。\n「{name}」を使って回復しますか？\n\n所持数 {letter.Quantity}";
        Dialog.Instance.AddYesNoDialog("挑戦回数の回復", question, costs: true).Where(static isYes => isYes)
            .SelectMany(_ => API.UseItem([(letter.Id, 1)]))
            .Subscribe(static used => LocalUser.Instance.Merge(used.Response)).AddTo(this);
    }
}

/// <summary>A rival: name, rank, four heroines and their total power.</summary>
public sealed class RivalPlayerInformation : Component
{
    [Authored] readonly TextEx playerNameText = null!;
    [Authored] readonly Text bountyEtherNumText = null!, rankNumText = null!, eventRankingText = null!,
        totalPowerText = null!;
    [Authored] readonly Scenode bounty = null!, rank = null!, eventRanking = null!;
    [Authored] readonly List<ItemIcon> cardInfoList = [];
    [Authored] readonly ButtonEx selfButton = null!;

    Action? tapped;

    public Control Button => selfButton;

    public void SetButtonInteractable(bool isInteractable)
    {
        if (isInteractable)
            selfButton.SetOriginalColor();
        else
            selfButton.SetDisabledColor();
    }

    public void Show(
        Rival rival, IReadOnlyList<Fighter> deck, PvPType type, Action<Rival, IReadOnlyList<Fighter>> challenge)
    {
        tapped = () => challenge(rival, deck);
        playerNameText.SetLiteral(rival.UserName);
        eventRanking.ActiveSelf = type == PvPType.EventRank;
        rank.ActiveSelf = bounty.ActiveSelf = !eventRanking.ActiveSelf;
        rankNumText.Value = $"{rival.Rank}";
        bountyEtherNumText.Value = $"{rival.Bounty:#,0}";
        eventRankingText.Value = PvPUtility.GetRankText(rival.EventRank);
        totalPowerText.Value = $"{deck.Sum(StatusUtil.CalcStatusPower)}";
        foreach (var (index, icon) in cardInfoList.Index())
            icon.SetItem(deck.ElementAtOrDefault(index)?.ToInventory());
    }

    void Click() => tapped?.Invoke();
}

static class Fighters
{
    /// <summary>
    /// Converts another player's heroine into a record like those of the player's own, so that icons can show her.
    /// </summary>
    public static TUserCharacterInventory ToInventory(this Fighter fighter) =>
        new() { CharacterId = fighter.CharacterId, Level = fighter.Level, Rare = fighter.Rare };
}
