namespace Nerith.UI;

/// <summary>An entry of a list, and the owned record that it stands for, if any.</summary>
public class InventoryData
{
    protected int inventory_id;
    protected bool is_inventory;

    public virtual int InventoryID => inventory_id;

    public virtual bool IsInventory => is_inventory;

    public static T? Empty<T>() where T : class => null;
}

/// <summary>An entry for a record that the player owns. Whoever creates it disposes it.</summary>
public abstract class InventoryData<T> : InventoryData, IInventoryData, IDisposable where T : class
{
    protected readonly CompositeDisposable disposable = [];

    /// <summary>For an owned record, which the derived class reads.</summary>
    protected InventoryData(T? inventory) => LocalUser = LocalUser.Instance;

    /// <summary>For a preview from master data.</summary>
    protected InventoryData() { }

    /// <summary>The player who owns the unit; null for a preview.</summary>
    protected LocalUser? LocalUser { get; }

    public abstract IDisposable SetLock(bool isLock);

    public virtual void Dispose()
    {
        disposable.Dispose();
        GC.SuppressFinalize(this);
    }
}

/// <summary>An entry in a list of owned things.</summary>
public interface IInventoryData
{
    int InventoryID { get; }

    /// <summary>Whether it stands for something that the player owns, and not for a preview.</summary>
    bool IsInventory { get; }

    /// <summary>Protects it from being sold or used up. Disposing the result stops waiting for the server.</summary>
    IDisposable SetLock(bool isLock);
}
