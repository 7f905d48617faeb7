using Nerith.Api.DataReward;
using Nerith.Api.DataUserDating;
using Nerith.Api.DataUserInventory;
using Nerith.ADV;
using Nerith.EventMacro;

namespace Nerith.Date;

/// <summary>
/// The outing that is running: its rows, which are looked up when they are first asked for, what the player has chosen, and what
/// the day has brought.
/// </summary>
public sealed class DateShare : Component
{
    [Authored] public DateSceneManager DateSceneManager { get; } = null!;

    [Authored] public Date3D Date3D { get; } = null!;

    /// <summary>Holds the panels of the states.</summary>
    [Authored] public Canvas Canvas { get; } = null!;

    /// <summary>What is borrowed from the scenario scene hangs below it meanwhile. Its space is that in which stories count.</summary>
    [Authored] public Transform RentEventMacroParent { get; } = null!;

    public DateSceneArgument? DateSceneArgument { get; set; }

    public Scene? DateScene { get; set; }

    /// <summary>The scenario scene, once it is there.</summary>
    public Scene? EventMacroScene { get; set; }

    public ADVSceneManager? ADVSceneManager { get; set; }

    // The cast and the stage, once a story has left them.
    public CharacterModel? CharacterModel { get; set; }
    public MapModel? MapModel { get; set; }
    public ADVScenarioStillUI? BackGround { get; set; }
    public ScenarioLocator? ScenarioLocator { get; set; }

    /// <summary>Covers the screen from the end of the presents to the beginning of the last story.</summary>
    public UI.Date.PresentFade? Fade { get; set; }

    /// <summary>The player's record of the place.</summary>
    public DateSpot? DateSpot
    {
        get => field ??= DateSceneArgument is { } argument ? LocalUser.Instance.GetDatingData(argument.mDatingDataID) : null;
        set;
    }

    /// <summary>Greetings that have been exchanged on this outing.</summary>
    public int GreetingNum { get; set; }

    /// <summary>How many of which present she is to get.</summary>
    public Dictionary<int, int>? ConsumeItemDictionary { get; set; }

    public DateRewardData? DateRewardDataBefore { get; set; }
    public DateRewardData? DateRewardDataAfter { get; set; }

    /// <summary>What she has given in return.</summary>
    public MHeroineMemorabilia? Memorabilia { get; set; }

    public List<Reward> RewardList { get; } = [];
    public List<Reward> HeroineLevelUpReward { get; } = [];

    /// <summary>The scenario that the day has opened; 0 for none.</summary>
    public int RankUpScenarioID { get; set; }

    /// <summary>How the day went, once it is over.</summary>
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

    /// <summary>Her first character, who has the same id.</summary>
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

    /// <summary>0 without an outing.</summary>
    public int HeroineId => DatingData?.HeroineId ?? 0;
}
