using Nerith.Api.DataUserDeck;

namespace Nerith.UI;

/// <summary>
/// One row of a party, summed up: the main character, her sub characters, cards and weapon. It is made anew whenever it is needed.
/// Whatever the player does not own adds nothing.
/// </summary>
public sealed class DeckCharacterData
{
    readonly ValueParam hp = new(), atk = new(), def = new(), magic_atk = new(), mgr = new(), agi = new(), rsp = new();
    readonly RateParam cri = new(), cd = new(), reg = new();

    public DeckCharacterData() : this(new Deck()) { }

    public DeckCharacterData(Deck row)
    {
        var user = LocalUser.Instance;
        DeckNumber = row.DeckNo;
        CharacterData = new CharacterData(user.GetTUserCharacterInventoryByCharaId(row.CharacterId));
        CharacterData[] subs = [.. row.SubCharacterIds().Select(id => new CharacterData(user.GetTUserCharacterInventoryByCharaId(id)))
            .ExistsByInventoryId()];
        CardData[] cards = [.. row.CardIds().Select(id => new CardData(user.GetTUserCardInventoryByCardId(id))).ExistsByInventoryId()];
        var weapon = new WeaponData(user.GetTUserWeaponInventory(row.MainUserWeaponInventoryId), is_seal: true);
        CalcStatus(subs, cards, weapon);
        CalcStatusRate(subs, cards, weapon);
    }

    public int ID => 1;
    public int DeckNumber { get; }
    public CharacterData CharacterData { get; }

    public int Hp => hp.Value;
    public int Atk => atk.Value;
    public int Def => def.Value;
    public int Int => magic_atk.Value;
    public int Mgr => mgr.Value;
    public int Agi => agi.Value;
    public int Sp => CharacterData.Sp;
    public int Sp_Resilience => rsp.Value;
    public float CRI => cri.Value;
    public float CD => cd.Value;
    public float Immunity => reg.Value;

    public int Power => StatusUtil.CalcStatusPower(Hp, Atk, Def, Int, Mgr, Agi, CRI, CD);

    ValueParam[] AsEnumerableStatus() => [hp, atk, def, magic_atk, mgr, agi, rsp];

    RateParam[] AsEnumerableStatusRate() => [cri, cd, reg];

    void CalcStatus(CharacterData[] subs, CardData[] cards, WeaponData weapon)
    {
        Sum(AsEnumerableStatus(), StatusUtil.AsEnumerableStatus(CharacterData), StatusUtil.AsEnumerableStatus(subs),
            StatusUtil.AsEnumerableStatus(cards), StatusUtil.AsEnumerableStatus(weapon));
        foreach (var (param, rate) in AsEnumerableStatus().Zip(StatusRateUtil.AsEnumerableStatusValueRate(weapon)))
            param.AddWeapon(rate);
    }

    void CalcStatusRate(CharacterData[] subs, CardData[] cards, WeaponData weapon) =>
        Sum(AsEnumerableStatusRate(), StatusRateUtil.AsEnumerableStatusRate(CharacterData), StatusRateUtil.AsEnumerableStatusRate(subs),
            StatusRateUtil.AsEnumerableStatusRate(cards), StatusRateUtil.AsEnumerableStatusRate(weapon));

    static void Sum<T>(IEnumerable<IParam<T>> sums, IEnumerable<T> main, IEnumerable<T> subs, IEnumerable<T> cards, IEnumerable<T> weapon)
    {
        foreach (var (sum, own, (lent, carried, wielded)) in sums.Zip(main, subs.Zip(cards, weapon)))
            sum.Init(own).Add(lent).Add(carried).AddWeapon(wielded);
    }
}
