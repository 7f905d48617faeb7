/*
 * Maps each bank name to one record, which carries that bank's load state; the two master banks
 * get theirs when first read.
 */
namespace Nerith.Auralis;

/// <summary>Every bank that was ever asked for, in that order.</summary>
sealed class SoundBankList : IDisposable
{
    public const string MasterBank = "Master", MasterStringBank = "Master.strings";

    readonly OrderedDictionary<string, SoundBankData> datas = [];

    public IEnumerable<SoundBankData> Datas => datas.Values;

    public SoundBankData Master => Find(MasterBank) ?? Add(MasterBank);

    public SoundBankData MasterString => Find(MasterStringBank) ?? Add(MasterStringBank);

    public SoundBankData? Find(string bank_name) => datas.GetValueOrDefault(bank_name);

    /// <summary>
    /// An entry already under this name is replaced without being unloaded, so callers try Find
    /// first and add only on null.
    /// </summary>
    public SoundBankData Add(string bank_name) => datas[bank_name] = new SoundBankData(bank_name);

    public void Dispose()
    {
        foreach (var bank in Datas)
            bank.Unload();
    }
}
