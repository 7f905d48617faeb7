namespace Nerith.Auralis;

/// <summary>Loads banks when they are asked for, after the two master banks, and finds cues in them.</summary>
public sealed class SoundLoader : Component, iSoundLoader
{
    readonly SoundBankList bank_list = new();

    /// <summary>
    /// The loader of the banks, also while the built-in clips are played: a bank's sound may still be fading then.
    /// </summary>
    internal static SoundLoader Current => (SoundLoader)SoundManager.BankBackEnd.SoundLoader;

    public static string AddressableAssetPath(string bankName) => $"Assets/AuralisBanks/{bankName}.bytes";

    public string[] GetBanks() => [.. bank_list.Datas.Select(static bank => bank.Name)];

    public bool IsNeedLoadBank(string bankName) => bank_list.Find(bankName)?.IsLoadable ?? true;

    public bool IsLoadedBank(string bankName) => bank_list.Find(bankName)?.IsAvailable ?? false;

    /// <summary>Ends when the bank has been loaded or has failed; <see cref="IsLoadedBank"/> says which.</summary>
    public IEnumerator<Wait> LoadBank(string bankName, Action? onComplete = null)
    {
        if (!ResourceLoader.IsLoadCatalog)
            yield return Wait.Until(static () => ResourceLoader.IsLoadCatalog);
        var bank = bank_list.Find(bankName) ?? bank_list.Add(bankName);
        if (!bank.IsAvailable)
        {
            yield return Wait.For(LoadMasterBanks());
            yield return Wait.For(bank.Load(bank_list.MasterString.Names.FileOf(bankName)));
        }
        onComplete?.Invoke();
    }

    public IEnumerator<Wait> LoadMasterBanks()
    {
        yield return Wait.For(bank_list.MasterString.Load(SoundBankList.MasterStringBank));
        yield return Wait.For(bank_list.Master.Load(SoundBankList.MasterBank));
    }

    public IEnumerator<Wait> UnloadBank(string bankName, Action? onComplete = null)
    {
        if (bankName is not (SoundBankList.MasterBank or SoundBankList.MasterStringBank))
            bank_list.Find(bankName)?.Unload();
        onComplete?.Invoke();
        yield break;
    }

    public void Dispose() => bank_list.Dispose();

    internal bool HasFailed(string bankName) => bank_list.Find(bankName)?.HasFailed ?? false;

    internal SoundClip? Find(MSoundData row) =>
        SoundBank.Find(row.CueSheet, bank_list.MasterString.Names.CueOf(row.VoiceName));

    protected override void OnDestroy() => Dispose();
}

public static class SoundRows
{
    /// <summary>The bank that holds a row's cue; empty for no row.</summary>
    public static string BankName(this MSoundData? row) => row?.CueSheet ?? "";
}
