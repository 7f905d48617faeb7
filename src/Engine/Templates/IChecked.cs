namespace Nerith.Engine;

/// <summary>Something whose fields can be wrong although each can be read, such as a name that nobody knows.</summary>
public interface IChecked
{
    /// <summary>
    /// Called when a template has set everything, on whoever holds others before those. Throws what is wrong as a
    /// <see cref="FormatException"/>, which is told with file and line.
    /// </summary>
    void Check();
}
