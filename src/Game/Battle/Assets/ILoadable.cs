namespace Nerith.Battle;

/// <summary>What all handles of a storage have in common.</summary>
public interface ILoadable
{
    Status<AssetState> Status { get; }

    void Load();
    void LoadAsync();

    /// <summary>Unloads the asset. Without force, this only happens when nobody uses it or waits for it.</summary>
    void Unload(bool force);
}

/// <summary>How far an asset has come.</summary>
public enum AssetState { NotLoaded, Loaded }

/// <summary>A state with its progress, from 0 to 1.</summary>
public readonly record struct Status<T>(T State, float Progress);
