namespace Nerith.Engine;

/// <summary>
/// Lowers the resolution of the 3D picture on a machine that cannot hold thirty frames a second, and raises it again
/// when it can. It uses the median of a round of frames, so that loading and other single stalls change nothing.
/// </summary>
public sealed class AutoResolution
{
    const double Budget = 1 / 30.0;

    /// <summary>
    /// How much longer than its budget a frame may take: a few frames less are better than a coarser picture.
    /// </summary>
    const double Patience = 1.2;

    const int MostRounds = 256;

    static readonly float[] shares = [1, 0.8f, 0.65f, 0.5f];

    readonly double[] frames = new double[30];
    int count, step, slowRounds, easyRounds;

    /// <summary>
    /// The number of easy rounds after which the finer picture is tried. It doubles with each retreat, so that the
    /// picture settles.
    /// </summary>
    int roundsToTry = 2;

    /// <summary>The largest share of the window's pixels, along each side, that the machine can afford.</summary>
    public float Share => shares[step];

    /// <summary>Records how long the work on a frame with a 3D picture took.</summary>
    public void Note(double seconds)
    {
        frames[count++] = seconds;
        if (count < frames.Length)
            return;
        count = 0;
        Array.Sort(frames);
        var usual = frames[frames.Length / 2];
        slowRounds = usual > Budget * Patience ? slowRounds + 1 : 0;
        easyRounds = usual < Budget ? easyRounds + 1 : 0;
        // The first second of a scene is always slow.
        if (slowRounds >= 2 && step < shares.Length - 1)
        {
            step++;
            slowRounds = 0;
            roundsToTry = Math.Min(roundsToTry * 2, MostRounds);
        }
        else if (step > 0 && (easyRounds >= roundsToTry || SurelyAffordsFiner(usual)))
        {
            step--;
            easyRounds = 0;
        }
    }

    /// <summary>Whether the finer picture can be afforded even if all the time is spent on pixels.</summary>
    bool SurelyAffordsFiner(double seconds) => seconds * Math.Pow(shares[step - 1] / Share, 2) < Budget * Patience;
}
