namespace Nerith.Engine;

/// <summary>Finds the colliders that a ray hits. There is no simulation.</summary>
public static class Physics
{
    /// <summary>All layers but the one that rays pass through.</summary>
    public const uint UsualLayers = ~(1u << Layers.NoRaycast);

    /// <summary>The nearest collider on one of the layers.</summary>
    public static RayHit? Cast(Ray ray, uint layers = UsualLayers, float reach = float.PositiveInfinity)
    {
        RayHit? nearest = null;
        foreach (var collider in BoxCollider.Active)
            if (Try(collider, ray, layers, nearest?.Distance ?? reach) is { } hit)
                nearest = hit;
        return nearest;
    }

    static RayHit? Try(BoxCollider collider, Ray ray, uint layers, float reach) =>
        (Layers.Mask(collider.Node.Layer) & layers) != 0 && collider.Hit(ray) is { } distance && distance < reach
            ? new RayHit(collider, distance, ray.At(distance))
            : null;
}

public readonly record struct RayHit(BoxCollider Collider, float Distance, Vector3 Point);
