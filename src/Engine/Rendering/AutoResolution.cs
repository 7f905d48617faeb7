namespace Nerith.Engine;

/// <summary>
/// Makes the 3D picture coarser on a machine that cannot hold thirty frames a second, and finer again when it can.
/// It goes by the middle one of many frames, so that loading and other single stalls change nothing.
/// </summary>
public sealed class AutoResolution
{
    const double Budget = 1 / 30.0;

    /// <summary>A few frames less are better than a coarser picture.</summary>
    const double Patience = 1.2;

    static readonly float[] shares = [1, 0.8f, 0.65f, 0.5f];

    readonly double[] frames = new double[30];
    int count, step;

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
        if (usual > Budget * Patience)
            step = Math.Min(step + 1, shares.Length - 1);
        // Even if all the time went into pixels, the finer picture must not send it back again.
        else if (step > 0 && usual * Math.Pow(shares[step - 1] / Share, 2) < Budget * Patience)
            step--;
    }
}
