using Nerith.Api.DataUserDeck;
using Nerith.Tutorial;
using static Nerith.UI.ChangeFilterType;

namespace Nerith.UI;

/// <summary>Picks the support card of one of a row's five card slots.</summary>
public sealed class FormationSupportChangePresenter
    : FormationChangePresenter<FormationSupportChangePresenter.Context, FormationSupportChangeModel>
{
    public sealed record Context(Deck Deck, int Position, int SelectedEventId);

    protected override void OnAwake(Context data)
    {
        Open(new FormationSupportChangeModel(data), data.SelectedEventId);
        if (data.Position < DeckSlot.AbilityCards)
            View.AbilityTab?.IsOn = true;
        if (FormationTutorial.IsRunning)
            Run(ShowTutorial(TutorialFlag.Local_Flag.FORMATION_SUPPORT_CHANGED));
    }
}

public sealed class FormationSupportChangeModel(FormationSupportChangePresenter.Context context)
    : FormationChangeModel(context.Deck, DeckSlot.Cards[context.Position], ListManager.DisplayType.Card)
{
    public override string BaseKey => "FormationSupportChangeSettings{0}";

    public override string DoneText => Word.EQUIP_CARD_DECISION;

    protected override ChangeFilterType[] GroupOrder =>
        [IsUsedMyAbility, IsUsedMyStatus, IsUsedOtherAbility, IsUsedOtherStatus];

    public override void ApplyChange() =>
        LocalUser.Instance.UpdateSupportCard(Row.DeckNo, Row.Idx, context.Position, PickedId);

    public override void Compare()
    {
        if (Equipped is CardData equipped && Picked is CardData picked && picked != equipped)
            MainCanvas.AddSupportCompareView(new(equipped, picked));
        else
            UIManager.CreateToast("カードが選択されていないため、比較できません");
    }

    protected override int IdOf(InventoryData unit) => ((CardData)unit).Card_ID;

    protected override ChangeFilterType FilterTypeOf(InventoryData unit)
    {
        var isAbility = IsInDeck(unit, DeckSlot.Cards.Take(DeckSlot.AbilityCards));
        if (IsInMyRow(unit, DeckSlot.Cards))
            return isAbility ? IsUsedMyAbility : IsUsedMyStatus;
        return isAbility ? IsUsedOtherAbility : IsInDeck(unit, DeckSlot.Cards) ? IsUsedOtherStatus : None;
    }

    protected override void Put(List<Deck> deck, Deck row) => deck.Put(row, Slot, PickedId, DeckSlot.Cards);
}
