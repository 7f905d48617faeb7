using static Nerith.General.SoundDefine;

namespace Nerith.UI;

/// <summary>The scene in which the player visits a heroine. All that they do together begins here.</summary>
public sealed class CommunicateSceneManager : SceneManagerBase
{
    public const string DATA_KEY_HEROINE_ID = "heroineId", HEROINE_COMMUNICATE_STATE_KEY = "heroine_communicate_state";

    const int FirstHeroine = 1;

    [Authored] readonly CommunicateManager communicateManager = null!;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        WindowManager.Instance.ChangeTo(WindowType.Simple);
        Header.Instance.SetSection(Section.Heroine, isCallOnValueChanged: false);
        if (!data.IsSkipPortalBGM())
            SoundUtility.PlayBGM(eSoundIDs.bgm_0032_fm_school_sp01_a, SoundUtility.FADE);
        CommunicateManager.HeroineId = data.GetCommunicateHeroineID(FirstHeroine);
        communicateManager.Datas = data;
        NotifyOnSceneInitialized();
    }
}

/// <summary>What the player has come for. For outings and lessons, the heroine's screen opens those at once.</summary>
public enum HeroineCommunicateState { None, Profile, Date, Lesson, Ivrel, CharacterChange, Scenario }
