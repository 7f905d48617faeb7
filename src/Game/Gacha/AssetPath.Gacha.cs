/*
 * Builds the names and paths by which the gacha's screens find their assets. The VIEW constants
 * are bare template names, while the material and the methods give whole paths with folder and
 * extension. Ids go into a path as they are, and nothing here checks that the asset exists.
 */
namespace Nerith.UI;

// The templates, pictures and movies of the gacha.
public static partial class AssetPath
{
    public const string VIEW_GACHA_EXCHANGE_LIST = "UI_sub_GachaExchangeList";
    public const string VIEW_GACHA_GEM_COST = "UI_sub_GachaGemCost";
    public const string VIEW_GACHA_SKILL_MOVIE = "UI_sub_GachaSkillMovie";
    public const string VIEW_GACHA_TOP = "UI_view_GachaTop";
    public const string VIEW_GACHA_RESULT = "UI_view_GachaResult";
    public const string VIEW_EVENT_GACHA = "UI_view_GachaEP";
    public const string VIEW_GACHA_PROVISION_RATE = "UI_sub_GachaProvisionRate";

    public const string MATERIAL_GACHA_PERFORMER = "Assets/AssetBundle/UI/Gacha/Prefab/UIEF_MaterialGachaPerformer.prefab";

    public static string ToGachaBannerPath(int gachaId) => $"Assets/AssetBundle/UI/Gacha/gacha_{gachaId}.png";
    public static string ToGachaInfoPath(int gachaId) => $"Assets/AssetBundle/UI/Gacha/gacha_{gachaId}_Info_1.png";
    /// <summary>
    /// The id is both folder and file name, so ticket 7 gives Icons/Gacha/7/7.png.
    /// </summary>
    public static string ToGachaTicketPath(int ticketId) =>
        $"Assets/AssetBundle/UI/Icons/Gacha/{ticketId}/{ticketId}.png";
    public static string ToCharacterPiecePath(int id) => $"Assets/AssetBundle/UI/Icons/Characters/{id}/{id}_P.png";
    public static string ToGachaMoviePath(int gachaId) =>
        $"Assets/AssetBundle/Graphics/Movie/Gacha/gacha_{gachaId}.mp4";
    /// <summary>
    /// Has the same gacha_ prefix as the movies of the draws; only the folder tells them apart.
    /// </summary>
    public static string ToSkillMoviePath(int skillId) =>
        $"Assets/AssetBundle/Graphics/Movie/Skill/gacha_{skillId}.mp4";
}
