using Nerith.Api.DataUserInventory;
using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// A weapon, owned or as a preview: two main statuses that grow with its level, and three options that came with it.
/// </summary>
public sealed class WeaponData : InventoryData<TUserWeaponInventory>, IWeaponUnit
{
    MWeapon? masterWeaponData;
    MainStatus[]? mainStatus;
    OptionStatus[]? optionStatus;
    Subject<bool>? lockChanged;
    int lockCalls;
    bool isLockedOnServer;

    /// <param name="is_seal">Leaves out the options that its level has not opened yet.</param>
    public WeaponData(TUserWeaponInventory? inventory, bool is_seal = false) : base(inventory) =>
        UpdateInventoryData(inventory, is_seal);

    public WeaponData(int weaponId, int level) => (Weapon_ID, Level) = (weaponId, level);

    public int Weapon_ID
    {
        get;
        set
        {
            if (field != value)
                ResetInfo();
            field = value;
        }
    }

    public int Level { get; private set; }
    public int Exp { get; private set; }
    public int Option_Status_ID1 { get; private set; }
    public int Option_Status_ID2 { get; private set; }
    public int Option_Status_ID3 { get; private set; }
    public int Option_Status_Rank1 { get; private set; }
    public int Option_Status_Rank2 { get; private set; }
    public int Option_Status_Rank3 { get; private set; }
    public bool Is_Lock { get; private set; }

    /// <summary>Raised when the lock is set, confirmed or taken back.</summary>
    public Observable<bool> LockChanged => lockChanged ??= new();

    /// <summary>Whether a party carried it when the record was last read.</summary>
    public bool Is_Equip { get; private set; }

    public DateTime GetTime { get; private set; }

    /// <summary>What the weapon adds to each status; null for a weapon that nobody owns.</summary>
    public Status? Status { get; private set; }

    public MWeapon? MWeapon
    {
        get => masterWeaponData ??= MasterData.GetMWeapon(Weapon_ID);
        set => masterWeaponData = value;
    }

    public int Rare => MWeapon?.Rare ?? 0;
    public int Main_Status_ID1 => MWeapon?.WeaponMainStatusId1 ?? 0;
    public int Main_Status_ID2 => MWeapon?.WeaponMainStatusId2 ?? 0;
    public int Book_ID => MWeapon?.BookId ?? 0;
    public string Name => MWeapon?.Name ?? "";
    public string Description => MWeapon?.Description ?? "";
    public eWeaponType WeaponType => MWeapon is { } row ? (eWeaponType)row.WeaponType : eWeaponType.Sword;
    public int Sell_Price => MWeapon?.SellPrice ?? 0;
    public int Max_Level => GameDefine.GetWeaponMaxLevel(Math.Max(Rare, 1));
    public int BattlePower => GetBattlePower();

    public MainStatus[] MainStatus
    {
        get => mainStatus ??=
        [
            new(MasterData.Tables, Main_Status_ID1, Level, Max_Level),
            new(MasterData.Tables, Main_Status_ID2, Level, Max_Level)
        ];
        set => mainStatus = value;
    }

    public OptionStatus[] OptionStatus
    {
        get => optionStatus ??=
        [
            new(MasterData.Tables, Option_Status_ID1, Option_Status_Rank1),
            new(MasterData.Tables, Option_Status_ID2, Option_Status_Rank2),
            new(MasterData.Tables, Option_Status_ID3, Option_Status_Rank3)
        ];
        set => optionStatus = value;
    }

    IEnumerable<IWeaponStatus> Statuses => MainStatus.Concat<IWeaponStatus>(OptionStatus);

    public void UpdateInventoryData(TUserWeaponInventory? inventory, bool is_seal = false)
    {
        is_inventory = true;
        if (inventory is null)
            return;
        ResetInfo();
        inventory_id = inventory.Id;
        Weapon_ID = inventory.WeaponId;
        Level = inventory.Level;
        Exp = inventory.Exp;
        Option_Status_ID1 = inventory.WeaponOptionLotId1;
        Option_Status_Rank1 = inventory.WeaponOptionRank1;
        var showsSecond = !is_seal || !IsLockedOption(1);
        Option_Status_ID2 = showsSecond ? inventory.WeaponOptionLotId2 : 0;
        Option_Status_Rank2 = showsSecond ? inventory.WeaponOptionRank2 : 0;
        var showsThird = !is_seal || !IsLockedOption(2);
        Option_Status_ID3 = showsThird ? inventory.WeaponOptionLotId3 : 0;
        Option_Status_Rank3 = showsThird ? inventory.WeaponOptionRank3 : 0;
        Is_Lock = inventory.IsLock == 1;
        Is_Equip = IsEquip();
        Status = new Status(new Status.Context(GetStatus, GetStatusRate));
        GetTime = GameCalendar.Parse(inventory.GetAt) ?? default;
    }

    public void ResetInfo()
    {
        masterWeaponData = null;
        mainStatus = null;
        optionStatus = null;
    }

    public bool IsSame(TUserWeaponInventory inventory) => inventory.Id == inventory_id;

    public bool IsEquip() => LocalUser?.GetAllDeckEquipWeaponInventoryId().Contains(inventory_id) == true;

    public bool IsLockedOption(int index) => !WeaponStatuses.IsOptionOpen(index, Level);

    public int GetBattlePower() => MainStatus[0].Value;

    public int GetStatus(eStatusType type) => Statuses.Points(type);

    public float GetStatusRate(eStatusType type) => Statuses.Rate(type);

    /// <summary>The main statuses alone, for every type: points as x, thousandths as y.</summary>
    public Dictionary<eStatusType, Vector2> GetParamValues() =>
        Enum.GetValues<eStatusType>()
            .ToDictionary(static type => type, type => new Vector2(MainStatus.Points(type), MainStatus.Rate(type)));

    public (int Level, int Floor, int Next) CalcExp(int addExp) => Calculator.CalcExp(Rare, Exp + addExp, Max_Level,
        static (rarity, level) =>
            MasterData.GetMWeaponExpStageByRarityAndLevel(rarity, level)?.Exp ?? Calculator.NoLevel);

    /// <summary>
    /// The lock shows at once, and goes back to what the server has if the call fails. A preview cannot be locked.
    /// </summary>
    public override IDisposable SetLock(bool isLock)
    {
        if (Is_Lock == isLock || LocalUser is not { } user)
            return Disposable.Empty;
        if (lockCalls++ == 0)
            isLockedOnServer = Is_Lock;
        ShowLock(isLock);
        return API.WeaponLock(inventory_id, isLock).Do(onDispose: EndLockCall).Subscribe(request =>
        {
            isLockedOnServer = isLock;
            user.ReplaceTUserWeapon(request.Response.TUserWeaponInventoryList);
        }, onCompleted: static _ => { /* The player has been told of a failure already. */ });
    }

    void EndLockCall()
    {
        if (--lockCalls == 0)
            ShowLock(isLockedOnServer);
    }

    void ShowLock(bool isLock)
    {
        Is_Lock = isLock;
        LocalUser!.LockTUserWeapon(inventory_id, isLock ? 1 : 0);
        lockChanged?.OnNext(isLock);
    }
}
