using Nerith.ADV;
using Nerith.Api.DataReward;
using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserInventory;
using Nerith.EventMacro;

namespace Nerith.Date;

/// <summary>
/// The running outing: its rows, which are looked up on first use, the player's choices, and the results.
/// </summary>
public sealed class DateShare : Component
{
    [Authored] public DateSceneManager DateSceneManager { get; } = null!;

    [Authored] public Date3D Date3D { get; } = null!;

    /// <summary>The canvas on which the states show their panels.</summary>
    [Authored] public Canvas Canvas { get; } = null!;

    /// <summary>
    /// Parent of what is borrowed from the scenario scene. It has the position and rotation of that scene's stage root.
    /// </summary>
    [Authored] public Transform RentEventMacroParent { get; } = null!;

    public DateSceneArgument? DateSceneArgument { get; set; }

    public Scene? DateScene { get; set; }

    /// <summary>The scenario scene; null until it is loaded.</summary>
    public Scene? EventMacroScene { get; set; }

    public ADVSceneManager? ADVSceneManager { get; set; }

    // The cast and the stage that the last story has left; null before.
    public CharacterModel? CharacterModel { get; set; }
    public MapModel? MapModel { get; set; }
    public ADVScenarioStillUI? BackGround { get; set; }
    public ScenarioLocator? ScenarioLocator { get; set; }

    /// <summary>The black cover between the presents and the last story.</summary>
    public UI.Date.PresentFade? Fade { get; set; }

    /// <summary>The player's record of the place.</summary>
    public DateSpot? DateSpot
    {
        get => field ??= DateSceneArgument is { } argument ? LocalUser.Instance.GetDatingData(argument.mDatingDataID) : null;
        set;
    }

    /// <summary>Number of greetings so far on this outing.</summary>
    public int GreetingNum { get; set; }

    /// <summary>The chosen presents: quantities by item id.</summary>
    public Dictionary<int, int>? ConsumeItemDictionary { get; set; }

    public DateRewardData? DateRewardDataBefore { get; set; }
    public DateRewardData? DateRewardDataAfter { get; set; }

    /// <summary>The memento that the heroine has given in return; null without one.</summary>
    public MHeroineMemorabilia? Memorabilia { get; set; }

    public List<Reward> RewardList { get; } = [];
    public List<Reward> HeroineLevelUpReward { get; } = [];

    /// <summary>Id of the scenario that this outing has unlocked; 0 if there is none.</summary>
    public int RankUpScenarioID { get; set; }

    /// <summary>The result of the outing; Invalid until it has ended.</summary>
    public DateResultRank Rank
    {
        get;
        set
        {
            if (field != value)
                MDatingReturnMemorabilia = null;
            field = value;
        }
    } = DateResultRank.Invalid;

    public DatingData? DatingData
    {
        get => field ??= DateSceneArgument?.DatingData;
        set
        {
            if (field == value)
                return;
            field = value;
            MCharm = null;
            MDatingReturnMemorabilia = null;
            MCharacter = null;
            DatingSpotData = null;
            TUserHeroineInventory = null;
        }
    }

    public DatingSpotData? DatingSpotData { get => field ??= DateSceneArgument?.DatingData.SpotData; set; }

    public MHeroine? MHeroine { get => field ??= MasterData.GetMHeroine(HeroineId); set; }

    /// <summary>The heroine's first character, whose id is the same as hers.</summary>
    public MCharacter? MCharacter { get => field ??= MasterData.GetMCharacter(HeroineId); set; }

    public TUserHeroineInventory? TUserHeroineInventory
    {
        get => field ??= LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(HeroineId);
        set;
    }

    public DatingReturnMemorabiliaData? MDatingReturnMemorabilia
    {
        get => field ??= DatingData?.GetDatingReturnMemorabiliaData((int)Rank);
        set
        {
            if (field != value)
                MDatingReturnReward = null;
            field = value;
        }
    }

    public DatingReturnRewardData? MDatingReturnReward { get => field ??= MDatingReturnMemorabilia?.DatingReturnRewardData; set; }

    public MCharm? MCharm
    {
        get => field ??= MasterData.GetMCharm(DatingData?.CharmId ?? 0);
        set
        {
            if (field != value)
                MPassive = null;
            field = value;
        }
    }

    public MPassive? MPassive { get => field ??= MCharm is { } charm ? MasterData.GetMPassive(charm.PassiveId) : null; set; }

    /// <summary>Id of the outing's heroine; 0 without an outing.</summary>
    public int HeroineId => DatingData?.HeroineId ?? 0;
}
