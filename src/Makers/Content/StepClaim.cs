namespace Nerith.Makers.Content;

/// <summary>The right to make a step, which only one process has at a time. It ends with the process at the latest.</summary>
static class StepClaim
{
    /// <summary>What the name of a claim adds to that of the step's stamp.</summary>
    public const string Ending = ".claim";

    /// <returns>Null while another process makes the step.</returns>
    public static IDisposable? TryTake(string stamp)
    {
        try
        {
            return new FileStream(stamp + Ending, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
        }
        catch (IOException)
        {
            return null;
        }
    }

    public static IDisposable Take(string stamp, Action? onWait = null)
    {
        while (true)
        {
            if (TryTake(stamp) is { } claim)
                return claim;
            onWait?.Invoke();
            onWait = null;
            Thread.Sleep(100);
        }
    }
}
