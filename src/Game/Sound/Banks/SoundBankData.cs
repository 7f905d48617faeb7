namespace Nerith.Auralis;

/// <summary>One bank, from its file to the mixer. Loading continues even if nobody waits for it any more.</summary>
sealed class SoundBankData(string name)
{
    readonly AssetSlot<byte[]> file = new();
    Pending<SoundBank>? opening;

    public string Name => name;

    public SoundLoadStatus Status { get; private set; } = SoundLoadStatus.Invalid;

    public bool IsLoadable => Status is SoundLoadStatus.Unloaded or SoundLoadStatus.Invalid;

    /// <summary>Whether its cues can be played.</summary>
    public bool IsAvailable { get; private set; }

    /// <summary>Whether the last attempt to load has failed. The next attempt begins anew.</summary>
    public bool HasFailed { get; private set; }

    /// <summary>The names of cues, which only the bank "Master.strings" holds.</summary>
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
                this.file.Load(address, Next, Complete);
            else
                Error();
        }
        if (!IsAvailable && !IsLoadable)
            yield return Wait.Until(() => IsAvailable || IsLoadable);
    }

    public void Unload()
    {
        // A finished load keeps what it has brought.
        opening = null;
        if (IsAvailable || file.Asset is not null)
            SoundBank.Unload(name);
        Status = SoundLoadStatus.Unloaded;
        IsAvailable = false;
        file.Clear();
    }

    void Next(byte[] content)
    {
        Status = SoundLoadStatus.Loaded;
        if (name == SoundBankList.MasterStringBank)
        {
            Names = CueNames.Read(content);
            IsAvailable = true;
            return;
        }
        var mine = opening = SoundBank.Load(name, content);
        mine.Finished += done =>
        {
            if (opening != mine || IsLoadable)
                return;
            IsAvailable = done.Value is not null;
            if (!IsAvailable)
                Error();
            // The open bank has its own copy of the sounds.
            file.Clear();
        };
    }

    void Complete()
    {
        if (file.Asset is null)
            Error();
    }

    void Error()
    {
        Unload();
        HasFailed = true;
    }
}

public enum SoundLoadStatus { Loading, Loaded, Unloading, Unloaded, Invalid }
