namespace Nerith.Battle;

public sealed class AddBuff
{
    /// <summary>A skill has one entry on each side of a parameter: using it again refreshes, and does not stack.</summary>
    public static bool AddBuffImmediately(bool isBuff, ICharacterStatus target, int id, eStatusType type, Permillage rate, int turn)
    {
        var buffs = target.Params.GetParamByType(type).Side(isBuff ? BuffCategory.Buff : BuffCategory.Debuff);
        if (buffs.FirstOrDefault(buff => buff.Id == id) is not { } entry)
        {
            entry = new Buff<EndOfAction>();
            entry.Observe(target);
            buffs.Add(entry);
        }
        return entry.Set(id, turn, rate);
    }
}
