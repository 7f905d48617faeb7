using Nerith.Api.DataUserDating;

namespace Nerith.Date;

/// <summary>The experience of a place and of its heroine at one moment of an outing.</summary>
public sealed record DateRewardData(int SpotExp = 0, int HeroineExp = 0)
{
    public DateRewardData(DateResult result) : this(result.SpotExp)
    {
    }

    public override string ToString() => $"{nameof(DateRewardData)}( SpotExp:{SpotExp}, HeroineExp:{HeroineExp} )";
}
