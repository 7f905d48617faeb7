using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserInventory;
using Nerith.Api.DataUserRank;
using Nerith.Quests;
using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>Shows the player's attack deck and a rival's defence deck side by side, and starts the match.</summary>
public sealed class PvPTargetDetailsPresenter : UIPresenter<PvPTargetDetailsPresenter.Context>
{
    public sealed record Context(Rival Rival, IReadOnlyList<BattleCharacter> RivalDeck, PvPType Type);

    [Authored] readonly PvPTargetDetailsView view = null!;

    Context context = null!;

    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        GuardExits();
    }

    protected override void OnAwake(Context data)
    {
        context = data;
        view.Show(data);
        view.BeforeClose += view.HideVSEffect;
        view.BeforeDestroy += static () => Header.SetCallBackFuncBeforeHeaderAction(null);
        GuardExits();
        SoundUtility.PlaySE(eSoundIDs.se_0328_btl_pvp_check);
    }

    /// <summary>Hides the VS effect before the header opens another screen, which the effect would cover.</summary>
    void GuardExits() => Header.SetCallBackFuncBeforeHeaderAction((proceed, _) => LeaveThen(proceed));

    void LeaveThen(Action proceed)
    {
        view.Alive()?.HideVSEffect();
        proceed();
    }

    void ClickStart() => Dialog.Instance
        .AddYesNoDialog(Word.PVP_BASIC, $"『{MessageUtility.Quote(context.Rival.UserName)}』と\n戦いますか？")
        .Where(static isYes => isYes).Subscribe(_ => Start()).AddTo(this);

    void Start()
    {
        view.HideVSEffect();
        QuestKind.MatchOf(isEvent: context.Type == PvPType.EventRank)
            .Start(context.Rival.FollowCode, LevelManager.SceneType.Quest).Subscribe();
    }
}

public sealed class PvPTargetDetailsView : UIView
{
    [Authored] readonly PvPSide mySide = null!, targetSide = null!;
    [Authored] readonly Scenode vsEffectObject = null!;

    public void Show(PvPTargetDetailsPresenter.Context context)
    {
        var user = LocalUser.Instance;
        var rows = user.GetDeckCharactersByNumber(ChosenParty.DeckNo);
        var isEvent = context.Type == PvPType.EventRank;
        var rival = context.Rival;
        mySide.Show(user.UserName.CurrentValue,
            isEvent ? PvPUtility.GetRankText(PvPUtility.EventStatus?.EventCurrency ?? 0) : $"{user.Rank.CurrentValue}",
            isEvent ? null : user.Bounty.CurrentValue,
            [.. rows.Select(row =>
                (user.GetTUserCharacterInventoryByCharaId(row.CharacterId), new DeckCharacterData(row).Power))]);
        targetSide.Show(rival.UserName,
            isEvent ? PvPUtility.GetRankText(rival.EventRank) : $"{rival.Rank}",
            isEvent ? null : rival.Bounty,
            [.. context.RivalDeck.Select(static fighter =>
                ((TUserCharacterInventory?)fighter.ToInventory(), StatusUtil.CalcStatusPower(fighter)))]);
    }

    public void HideVSEffect() => vsEffectObject.ActiveSelf = false;
}

/// <summary>One of the two players: name, rank, four heroines and their total power.</summary>
public sealed class PvPSide : Component
{
    [Authored] readonly TextEx playerName = null!;
    [Authored] readonly Text rankText = null!, totalPower = null!, bountyPowerNum = null!;
    [Authored] readonly Scenode bounty = null!;
    [Authored] readonly List<PvPCard> deck = [];

    /// <param name="money">The bounty on the player; null in an event, which has none.</param>
    public void Show(string name, string rank, int? money, IReadOnlyList<(TUserCharacterInventory? Unit, int Power)> units)
    {
        playerName.SetLiteral(name);
        rankText.Value = rank;
        bounty.ActiveSelf = money is not null;
        bountyPowerNum.Value = $"{money:#,0}";
        totalPower.Value = $"{units.Sum(static unit => unit.Power):#,0}";
        foreach (var (index, card) in deck.Index())
            card.Show(units.ElementAtOrDefault(index).Unit);
    }
}

/// <summary>One heroine of a deck.</summary>
public sealed class PvPCard : Component
{
    [Authored] readonly ItemIcon icon = null!;
    [Authored] readonly RarityGems gems = null!;
    [Authored] readonly Text personalName = null!;

    public void Show(TUserCharacterInventory? unit)
    {
        icon.LongClick = null;
        icon.SetItem(unit);
        gems.Show(unit?.Rare ?? 0);
        var row = MasterData.GetMCharacter(unit?.CharacterId ?? 0);
        personalName.Value = row is null ? "" : HeroineUtility.GetPersonalName(row.HeroineId);
    }
}
