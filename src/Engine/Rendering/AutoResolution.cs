namespace Nerith.Engine;

/// <summary>
/// Makes the 3D picture coarser on a machine that cannot hold thirty frames a second, and finer again when it can.
/// It goes by the middle one of a round of frames, so that loading and other single stalls change nothing.
/// </summary>
public sealed class AutoResolution
{
    const double Budget = 1 / 30.0;

    /// <summary>A few frames less are better than a coarser picture.</summary>
    const double Patience = 1.2;

    const int MostRounds = 256;

    static readonly float[] shares = [1, 0.8f, 0.65f, 0.5f];

    readonly double[] frames = new double[30];
    int count, step, slowRounds, easyRounds;

    /// <summary>After so many easy rounds the finer picture is tried. It doubles with each retreat, so that the picture settles.</summary>
    int roundsToTry = 2;

    /// <summary>The largest share of the window's pixels, along each side, that the machine can afford.</summary>
    public float Share => shares[step];

    /// <summary>Learns how long the work on a frame with a 3D picture took.</summary>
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

    /// <summary>Even if all the time went into pixels.</summary>
    bool SurelyAffordsFiner(double seconds) => seconds * Math.Pow(shares[step - 1] / Share, 2) < Budget * Patience;
}
