/*
 * Joins a card's owned record, or just an id for a preview, with its master row, and derives its
 * ability, status and support effects when they are first asked for. Those derived objects are
 * cached, so correctness rests on clearing them when their source changes: the Card_ID setter does
 * so for a new card, and UpdateInventoryData for a new state of the same card.
 */
using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>
/// A support card: one that the player owns, or a preview. Without a master row it has no name and no strength.
/// </summary>
public sealed class CardData : UnitData<TUserCardInventory>, ICardUnit
{
    /// <summary>
    /// A lookup that finds no row is not remembered: ??= tries again at the next access.
    /// </summary>
    MCard? masterCardData;
    SkillData? abilityData;
    UnitStatus? cardParameter;
    SupportEffect? supportEffect;

    public CardData(TUserCardInventory? inventory) : base(inventory) => UpdateInventoryData(inventory);

    public CardData(int cardId) => Card_ID = cardId;

    /// <summary>
    /// The id has to be set first, by the chained constructor, because the rarity is read from the
    /// master row that it selects.
    /// </summary>
    public CardData(int cardId, int level, int abilityLevel) : this(cardId) =>
        (Level, Ability_Lv, Rare) = (level, abilityLevel, MCard?.Rare ?? 0);

    public int Card_ID
    {
        get;
        set
        {
            // All four caches derive from the card's row, so a new id drops them, while setting
            // the same id again keeps them.
            if (field != value)
            {
                masterCardData = null;
                abilityData = null;
                cardParameter = null;
                supportEffect = null;
            }
            field = value;
        }
    }

    public int Limit_Break_Times { get; private set; }
    public int Ability_Lv { get; private set; }
    public int Ability_Exp { get; private set; }

    /// <summary>The offset of the picture at which it shows the face.</summary>
    public float X { get; private set; }
    public float Y { get; private set; }

    public MCard? MCard => masterCardData ??= MasterData.GetMCard(Card_ID);
    public int Book_ID => MCard?.BookId ?? 0;
    public int Ability_ID => MCard?.AbilityId ?? 0;
    public int Heroine_ID => MCard?.HeroineId ?? 1;
    public string Card_Name => MCard?.Name ?? "";
    public string Heroine_Name => Card_Name;
    public override float Immunity => GetImmunity();
    public override int Max_Level => GetMaxLevel();

    public SkillData Ability => abilityData ??= new SkillData(this);

    public eElementType Attribute => Ability.Attribute;

    public SupportEffect SupportEffect => supportEffect ??= new SupportEffect(this);

    protected override (int, int)? Special => MCard is { } row ? (row.SpecialEventId, row.SpecialRate) : null;

    public void UpdateInventoryData(TUserCardInventory? inventory)
    {
        // Set before the null check, so an entry made with a null record still counts as an
        // inventory entry, with id 0.
        is_inventory = true;
        if (inventory is null)
            return;
        inventory_id = inventory.Id;
        Card_ID = inventory.CardId;
        Rare = inventory.Rare;
        Level = inventory.Level;
        Exp = inventory.Exp;
        Limit_Break_Times = inventory.LimitBreakTimes;
        Ability_Lv = inventory.SkillLevel;
        Ability_Exp = inventory.SkillExp;
        GetTime = GameCalendar.Parse(inventory.GetAt) ?? default;
        // The ability keeps the level and experience it was made with. The Card_ID setter leaves
        // it alone when the id is unchanged, so it must be dropped here for a card that has only
        // grown.
        abilityData = null;
        // The passives depend on the card alone, so an existing object only needs its reached
        // slots recomputed. This must follow the assignment of Level. After a change of id it is
        // null, and is built later from the new level.
        supportEffect?.UpadeteEffectIndex(Level);
        if (MasterData.GetMCardView(Card_ID) is { } view)
        {
            X = view.X;
            Y = view.Y;
        }
    }

    public bool IsSame(TUserCardInventory inventory) => inventory.Id == inventory_id;

    public int GetMaxLevel() => GameDefine.GetCardMaxLevel(Rare, Limit_Break_Times);

    public float GetImmunity() => MCard?.ImmunityRate ?? 0;

    public override UnitStatus GetParam(int level)
    {
        // Holds one level at a time; asking for another replaces it. The cached object itself is
        // returned, so a caller that wants to change it should take GetStatusFromLevel instead.
        if (cardParameter?.CalcLevel != level)
            cardParameter = GetStatusFromLevel(level);
        return cardParameter;
    }

    /// <summary>The status at a level, as a new object that the caller may change.</summary>
    public UnitStatus GetStatusFromLevel(int level) => CardDataUtil.GetCardStatus(MCard, level);

    /// <summary>
    /// The experience table is chosen by the master row's rarity, whereas the cap comes from the
    /// card's own Rare and its limit breaks.
    /// </summary>
    public override (int Level, int Floor, int Next) CalcExp(int addExp) =>
        Calculator.CalcExp(MCard?.Rare ?? 0, Exp + addExp, Max_Level,
        static (rarity, level) => MasterData.GetMCardExpStageByRarityAndLevel(rarity, level)?.Exp ?? Calculator.NoLevel);
}

public static class CardDataUtil
{
    public static UnitStatus GetCardStatus(MCard? row, int level) => UnitStatus.Of(row, level);
}
