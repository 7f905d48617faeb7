namespace Nerith.Makers.Figures.Motions;

/// <summary>
/// The numbers of all channels at one time of a movement. Some channels are read earlier or later: the hips lead, and
/// outer parts follow. Feet and weapons have no delay.
/// </summary>
readonly record struct Pose(Motion Motion, float Time)
{
    /// <summary>
    /// Seconds in which the parts fall out of step at the start of a movement, and back into it at its end.
    /// </summary>
    const float Gathering = 0.15f;

    const float HipsLead = 0.04f;

    public Key this[Channel channel] => At(channel, LagOf(channel));

    /// <summary>The <see cref="Channel.Body"/> as the hips have it.</summary>
    public Key Leading => At(Channel.Body, -HipsLead);

    public bool Has(Channel channel) => Motion.Tracks.ContainsKey(channel);

    public Footing Foot(int side) => Motion.FootAt(side > 0 ? Channel.FootL : Channel.FootR, Time);

    /// <summary>How fast one number of a channel has lately been changing, per second.</summary>
    public float Speed(Channel channel, int index)
    {
        const float Lately = 0.16f;
        return (At(channel, 0)[index] - At(channel, Lately)[index]) / Lately;
    }

    /// <summary>A channel as it was some seconds ago.</summary>
    public Key At(Channel channel, float lag)
    {
        var share = Motion.IsLoop ? 1 : Easing.Step(0, Gathering, MathF.Min(Time, Motion.Length - Time));
        return new(Time, Motion.At(channel, Time - lag * share));
    }

    static float LagOf(Channel channel) => channel switch
    {
        Channel.Body => -0.012f,
        Channel.Chest => 0.02f,
        Channel.Neck or Channel.ArmL or Channel.ArmR => 0.035f,
        Channel.Head or Channel.Look => 0.05f,
        Channel.HandL or Channel.HandR => 0.07f,
        _ => 0,
    };
}
