namespace Nerith.Engine;

/// <summary>Something with fields that need a check after reading, such as a name that must exist in the theme.</summary>
public interface IChecked
{
    /// <summary>
    /// Called once the template has set everything, on an outer element before those inside it. Throws a <see
    /// cref="FormatException"/> for a fault, which is reported with file and line.
    /// </summary>
    void Check();
}
