namespace Nerith.Auralis;

/// <summary>One bank on its way from its file into the mixer. Loading goes on whatever becomes of those who wait for it.</summary>
sealed class SoundBankData(string name)
{
    IDisposable? loading;
    byte[]? asset;
    Operation<SoundBank>? opening;

    public string Name => name;

    public SoundLoadStatus Status { get; private set; } = SoundLoadStatus.Invalid;

    public bool IsLoadable => Status is SoundLoadStatus.Unloaded or SoundLoadStatus.Invalid;

    /// <summary>Whether its cues can be played.</summary>
    public bool IsAvailable { get; private set; }

    /// <summary>Whether the last attempt came to nothing. The next one begins afresh.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>What the bank of names holds instead of sounds.</summary>
    public CueNames Names { get; private set; } = CueNames.None;

    /// <summary>Ends when the bank is available, has failed or was unloaded.</summary>
    /// <param name="file">The bank whose file holds its sounds: mostly itself.</param>
    public IEnumerator<Wait> Load(string file)
    {
        if (IsLoadable)
        {
            Status = SoundLoadStatus.Loading;
            HasFailed = false;
            var address = SoundLoader.AddressableAssetPath(file);
            // A bank that the server does not offer is no reason to leave the game.
            if (ResourceLoader.IsExistAddress<byte[]>(address))
                loading = ResourceLoader.AssetBundleLoadAsync<byte[]>(address).Subscribe(Next, Complete);
            else
                Error();
        }
        if (!IsAvailable && !IsLoadable)
            yield return Wait.Until(() => IsAvailable || IsLoadable);
    }

    public void Unload()
    {
        Status = SoundLoadStatus.Unloaded;
        IsAvailable = false;
        loading?.Dispose();
        loading = null;
        // A finished load keeps what it has brought.
        opening = null;
        if (asset is null)
            return;
        SoundBank.Unload(name);
        ResourceLoader.Release(asset);
        asset = null;
    }

    void Next(byte[]? file)
    {
        if (file is null)
            return;
        asset = file;
        Status = SoundLoadStatus.Loaded;
        if (name == SoundBankList.MasterStringBank)
        {
            Names = CueNames.Read(file);
            IsAvailable = true;
            return;
        }
        var mine = opening = SoundBank.Load(name, file);
        mine.Finished += done =>
        {
            if (opening != mine || IsLoadable)
                return;
            IsAvailable = done.Value is not null;
            if (!IsAvailable)
                Error();
        };
    }

    void Complete(Result result)
    {
        if (asset is null)
            Error();
    }

    void Error()
    {
        Unload();
        HasFailed = true;
    }
}

public enum SoundLoadStatus { Loading, Loaded, Unloading, Unloaded, Invalid }
