using Nerith.Api.DataUserInventory;
using Nerith.Api.DataUserRank;
using Nerith.Api.Pvp;
using Nerith.Battle;
using Nerith.Networking;
using Fighter = Nerith.Api.DataUserBattle.BattleCharacter;

namespace Nerith.UI;

/// <summary>
/// Whom the player may challenge. A tap on a rival leads over the choice of her own deck to the two sides face to face.
/// </summary>
public sealed class RivalList : Component
{
    const float RIVAL_UPDATE_WATE_TIME = 5;

    [Authored] readonly List<RivalPlayerInformation> rivalPlayerInformationList = [];
    [Authored] readonly Button rivalUpdateButton = null!;
    [Authored] readonly Scenode none = null!;

    PvPType type;
    bool isChallengable = true;

    /// <summary>What brings a ticket back, if the player has any.</summary>
    static TUserItemInventory? Letter => MasterData.GetMItemAll()
        .Where(static item => item.Type == (int)eItemType.RecoverItemPvP)
        .Select(static item => LocalUser.Instance.GetTUserItemInventoryFromItemID(item.Id))
        .FirstOrDefault(static held => held is { Quantity: > 0 });

    /// <summary>Otherwise the rows look disabled, and a tap says why nothing happens.</summary>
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

    /// <summary>Where the caller has brought nobody, it asks the server, which must have been asked for the arena before.</summary>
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
        foreach (var (place, row) in rivalPlayerInformationList.Index())
        {
            row.Node.ActiveSelf = place < known.Count;
            if (row.Node.ActiveSelf)
                row.Show(known[place].First, known[place].Second.RivalBattleCharacterList, type, Challenge);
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
            UIManager.CreateToast("挑戦回数が不足しています");
    }

    void OfferRecovery(TUserItemInventory letter)
    {
        var name = MasterData.GetMItem(letter.ItemId)!.Name;
        var question = $"挑戦回数が不足しています。\n「{name}」を使って回復しますか？\n\n所持数 {letter.Quantity}";
        Dialog.Instance.AddYesNoDialog("挑戦回数の回復", question).Where(static isYes => isYes)
            .SelectMany(_ => API.UseItem([(letter.Id, 1)])).Subscribe(static used =>
            {
                LocalUser.Instance.UpdateTUserItemInventory(used.Response.TUserItemInventory);
                LocalUser.Instance.UpdateUser(used.Response.UserData);
            }).AddTo(this);
    }
}

/// <summary>A rival at a glance: her name and rank, her four heroines and how strong they are together.</summary>
public sealed class RivalPlayerInformation : Component
{
    [Authored] readonly TextEx playerNameText = null!;
    [Authored] readonly Text bountyEtherNumText = null!, rankNumText = null!, eventRankingText = null!, totalPowerText = null!;
    [Authored] readonly Scenode bounty = null!, rank = null!, eventRanking = null!;
    [Authored] readonly List<ItemIcon> cardInfoList = [];
    [Authored] readonly ButtonEx selfButton = null!;

    Action? tapped;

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
        foreach (var (place, icon) in cardInfoList.Index())
            icon.SetItem(deck.ElementAtOrDefault(place)?.ToInventory());
    }

    void Click() => tapped?.Invoke();
}

static class Fighters
{
    /// <summary>Another player's heroine as she has grown her, for what shows the player's own.</summary>
    public static TUserCharacterInventory ToInventory(this Fighter fighter) =>
        new() { CharacterId = fighter.CharacterId, Level = fighter.Level, Rare = fighter.Rare };
}
