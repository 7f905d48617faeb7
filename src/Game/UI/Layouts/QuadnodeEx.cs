namespace Nerith.UI;

/// <summary>Short ways with interface elements that may be missing.</summary>
public static class QuadnodeEx
{
    public static void SetActive(this Quadnode? node, bool isActive) => node.Alive()?.Node.ActiveSelf = isActive;

    public static bool Active(this Quadnode? node) => node.Alive()?.Node.ActiveSelf == true;

    /// <summary>Where the middle of its rectangle lies in the world.</summary>
    public static Vector3 CenterPosition(this Quadnode node) => node.ToWorld(new Vector3(node.Rect.Center, 0));
}
