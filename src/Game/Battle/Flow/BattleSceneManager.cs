using Nerith.UI;

namespace Nerith.Battle;

/// <summary>The head of the battle scene. It is ready at once; the <see cref="BattleManager"/> goes on from there.</summary>
public sealed class BattleSceneManager : SceneManagerBase
{
    /// <summary>The scene argument that is 1 for a battle which the server still holds.</summary>
    public const string RetryFlagKey = "retryFlag";

    /// <summary>The scene argument that brings a battle from elsewhere than the server's start.</summary>
    public const string ProviderKey = "provider";

    [Authored] readonly BattleManager battleManager = null!;
    [Authored] readonly StageResolutionCamera resolutionCamera = null!;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        LocalUser.Instance.ClearQuestDatas();
        // It stays in place without its parts, because the tutorial's guard lies on it.
        Header.Instance.ChangeHeaderMode(
            main: false, lineHelp: false, back: false, characterRing: false, grand: false, hamburger: false);
        Header.Instance.Show();
        battleManager.RetryFlag = data.GetValueOrDefault(RetryFlagKey) as int? ?? 0;
        if (data.GetValueOrDefault(ProviderKey) is IBattleDataProvider provider)
            battleManager.Provider = provider;
        resolutionCamera.ChangeCamera();
        NotifyOnSceneInitialized();
    }
}
