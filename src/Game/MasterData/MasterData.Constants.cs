namespace Nerith.General;

public sealed partial class MasterData
{
    /// <summary>The item types of the candy shop's materials.</summary>
    public const int ENERGY_MATERIAL_TYPE = 10, BOOST_MATERIAL_TYPE = 11, CRYSTAL_MATERIAL_TYPE = 12;

    public const int SHOP_ID_LESSON_TICKET = 1, SHOP_ID_BOOST_PASS = 2, SHOP_ID_SKIP_TICKET = 3,
        SHOP_ID_DUNGEON_TICKET = 4;

    /// <summary>The premium currency as a reward: the free part or the paid one.</summary>
    public const int FREE_CRYSTAL_ID = GameDefine.FREE_CRYSTAL_ID, PAY_CRYSTAL_ID = GameDefine.PAY_CRYSTAL_ID;

    public const int HEROINE_RARITY = 1;
}
