/*
 * Answers the loader interface for clips that need no loading: a bank always counts as loaded, so
 * both coroutines edit a list of names and finish without waiting.
 */
namespace Nerith.OvraSound;

/// <summary>Built-in clips need no banks, so this only remembers which ones were asked for.</summary>
public sealed class InAppSoundLoader : Component, iSoundLoader
{
    readonly List<string> banks = [];

    public string[] GetBanks() => [.. banks];

    public bool IsNeedLoadBank(string bankName) => false;

    public bool IsLoadedBank(string bankName) => true;

    public IEnumerator<Wait> LoadBank(string bankName, Action? onComplete = null)
    {
        // A name loaded twice is listed twice, and each unload takes out one entry.
        banks.Add(bankName);
        onComplete?.Invoke();
        yield break;
    }

    public IEnumerator<Wait> UnloadBank(string bankName, Action? onComplete = null)
    {
        banks.Remove(bankName);
        onComplete?.Invoke();
        yield break;
    }

    public void Dispose() { }
}
