namespace Nerith.Engine;

/// <summary>Something whose fields can be wrong although each can be read, such as a name that nobody knows.</summary>
interface IChecked
{
    /// <summary>Called when a template has set everything. Throws what is wrong.</summary>
    void Check();
}
