namespace Nerith.UI;

/// <summary>
/// The heroines who have risen a level, and what that brings. Entry i of the three reward lists describes reward i.
/// </summary>
public sealed class HeroineLvUpArgument
{
    public List<(MHeroine Heroine, int Level, int Gained)> HeroineData { get; set; } = [];

    public List<eRewardTypes> RewardTypes { get; set; } = [];

    public List<int> IDs { get; set; } = [];

    public List<int> Quantities { get; set; } = [];

    /// <summary>Appends the second to the first, so that one screen shows both.</summary>
    public static HeroineLvUpArgument operator +(HeroineLvUpArgument a, HeroineLvUpArgument b)
    {
        a.HeroineData.AddRange(b.HeroineData);
        a.RewardTypes.AddRange(b.RewardTypes);
        a.IDs.AddRange(b.IDs);
        a.Quantities.AddRange(b.Quantities);
        return a;
    }
}
