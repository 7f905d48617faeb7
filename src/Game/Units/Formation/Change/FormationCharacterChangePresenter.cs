using Nerith.Api.DataUserDeck;
using Nerith.Tutorial;
using static Nerith.UI.ChangeFilterType;

namespace Nerith.UI;

/// <summary>Picks the main character of a row, or one of her sub characters.</summary>
public sealed class FormationCharacterChangePresenter
    : FormationChangePresenter<FormationCharacterChangePresenter.Context, FormationCharacterChangeModel>
{
    public sealed record Context(Deck Deck, bool IsMain, int SubIndex, int SelectedEventId);

    protected override InventoryData? HeldCharacter => Model.Picked ?? base.HeldCharacter;

    protected override void OnAwake(Context data)
    {
        View.Title.Value = data.IsMain ? "キャラ変更" : "サブキャラ変更";
        Open(new FormationCharacterChangeModel(data), data.SelectedEventId);
        if (FormationTutorial.IsBeginning)
            Run(ShowTutorial(TutorialFlag.Local_Flag.FORMATION_CHARA_CHANGED));
    }
}

public sealed class FormationCharacterChangeModel(FormationCharacterChangePresenter.Context context)
    : FormationChangeModel(
        context.Deck, context.IsMain ? DeckSlot.Main : DeckSlot.Subs[context.SubIndex], ListManager.DisplayType.Character)
{
    public override string BaseKey => "FormationCharacterChangeSettings{0}";

    public override string DoneText => context.IsMain ? Word.EQUIP_CHARA_DECISION : Word.EQUIP_SUB_CHARA_DECISION;

    public override string? Refusal =>
        !context.IsMain && Picked is { } picked && IsInDeck(picked, DeckSlot.Main) ? Word.IS_USED_MAIN_CHARA : null;

    protected override ChangeFilterType[] GroupOrder => context.IsMain
        ? [IsUsedOtherMainChara, IsUsedMyMainChara, IsUsedOtherSubChara, IsUsedMySubChara]
        : [IsUsedOtherSubChara, IsUsedMySubChara, IsUsedOtherMainChara, IsUsedMyMainChara];

    static OwnedUnits Owned => LocalUser.Instance.Units;

    bool IsWeaponTypeChange => Owned.WeaponTypeOf(PickedId) != Owned.WeaponTypeOf(Row.CharacterId);

    public override void ApplyChange()
    {
        if (context.IsMain)
            LocalUser.Instance.UpdateChara(Row.DeckNo, Row.Idx, PickedId, IsWeaponTypeChange);
        else
            LocalUser.Instance.UpdateSubChara(Row.DeckNo, Row.Idx, context.SubIndex, PickedId);
    }

    public override void Compare()
    {
        if (Equipped is CharacterData equipped && Picked is CharacterData picked && picked != equipped)
            MainCanvas.AddCharacterCompareView(new(equipped, picked));
        else
            UIManager.CreateToast("キャラクターが選択されていないため、比較できません");
    }

    protected override int IdOf(InventoryData unit) => ((CharacterData)unit).Character_ID;

    protected override ChangeFilterType FilterTypeOf(InventoryData unit) =>
        IsInMyRow(unit, DeckSlot.Main) ? IsUsedMyMainChara
        : IsInDeck(unit, DeckSlot.Main) ? IsUsedOtherMainChara
        : IsInMyRow(unit, DeckSlot.Subs) ? IsUsedMySubChara
        : IsInDeck(unit, DeckSlot.Subs) ? IsUsedOtherSubChara
        : None;

    protected override void Put(List<Deck> deck, Deck row)
    {
        if (context.IsMain)
            deck.PutMain(row, PickedId, Owned.RarityOf(PickedId), IsWeaponTypeChange);
        else
            deck.Put(row, Slot, PickedId, DeckSlot.Subs);
    }
}
