using Nerith.Api.DataUserDating;

namespace Nerith.Date;

/// <summary>Experience of the place and of the heroine at one moment of an outing.</summary>
public sealed record DateRewardData(int SpotExp = 0, int HeroineExp = 0)
{
    public DateRewardData(DateResult result) : this(result.SpotExp)
    {
    }

    public override string ToString() => $"{nameof(DateRewardData)}( SpotExp:{SpotExp}, HeroineExp:{HeroineExp} )";
}
