namespace Nerith.UI;

public static class Parameter
{
    /// <summary>Stands for an empty place wherever ids are chosen.</summary>
    public const int REMOVAL_INVENTORY_ID = 0;
}
