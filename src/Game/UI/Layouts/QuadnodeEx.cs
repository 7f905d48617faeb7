namespace Nerith.UI;

/// <summary>Extensions for interface elements that may be null or destroyed.</summary>
public static class QuadnodeEx
{
    public static void SetActive(this Quadnode? node, bool isActive) => node.Alive()?.Node.ActiveSelf = isActive;

    public static bool Active(this Quadnode? node) => node.Alive()?.Node.ActiveSelf == true;

    /// <summary>The centre of the element in world space.</summary>
    public static Vector3 CenterPosition(this Quadnode node) => node.ToWorld(new Vector3(node.Rect.Center, 0));
}
