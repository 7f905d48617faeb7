using System.Numerics;

namespace Nerith.Engine.Tests;

static class Elements
{
    public static Quadnode Add(this Quadnode parent, string name, Vector2 size)
    {
        var quad = (Quadnode)new Scenode(name, parent.Node).Transform;
        quad.SizeDelta = size;
        return quad;
    }

    public static Vector2 InParent(this Quadnode quad, Vector2 point) =>
        point + new Vector2(quad.LocalPosition.X, quad.LocalPosition.Y);
}
