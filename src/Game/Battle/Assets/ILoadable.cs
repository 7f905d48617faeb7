namespace Nerith.Battle;

/// <summary>What every handle of a storage can do.</summary>
public interface ILoadable
{
    Status<AssetState> Status { get; }

    void Load();
    void LoadAsync();

    /// <summary>Without force, only when nobody uses it or waits for it.</summary>
    void Unload(bool force);
}

public enum AssetState { NotLoaded, Loaded }

public readonly record struct Status<T>(T State, float Progress);
