namespace Nerith.Battle;

/// <summary>Opens the battle scene and passes its arguments to the <see cref="BattleManager"/>.</summary>
public sealed class BattleSceneManager : SceneManagerBase
{
    /// <summary>The scene argument that is 1 if the battle is resumed that the server has kept.</summary>
    public const string RetryFlagKey = "retryFlag";

    /// <summary>The scene argument for another source of the battle's data than the server.</summary>
    public const string ProviderKey = "provider";

    [Authored] readonly BattleManager battleManager = null!;
    [Authored] readonly StageResolutionCamera resolutionCamera = null!;

    public override void OnDataLoaded(IReadOnlyDictionary<string, object?> data)
    {
        LocalUser.Instance.ClearQuestDatas();
        // Whoever fights again has seen what the last battle brought.
        UnseenVictory.Forget();
        // The header stays, without its parts, because the tutorial's guard belongs to it.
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
