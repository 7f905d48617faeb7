namespace Nerith.Battle;

/// <summary>Measures how much room a body needs in a picture.</summary>
static class BodyShape
{
    /// <summary>Height in metres of an enemy's plate, above the point at which it hangs.</summary>
    const float PlateHeight = 0.3f;

    /// <summary>Every so many vertices one is measured. That is enough, because they lie close together.</summary>
    const int Stride = 5;

    static readonly Vector3[] directions =
    [
        .. from x in Enumerable.Range(-1, 3)
           from y in Enumerable.Range(-1, 3)
           from z in Enumerable.Range(-1, 3)
           select new Vector3(x, y, z)
    ];

    /// <summary>
    /// The outermost points of a body in the space of its slot. Call it before weapons or effects are attached to the body.
    /// </summary>
    public static Vector3[] Of(CharacterCommon body)
    {
        var points = body.Node.AllBelow<MeshRenderer>(inactive: true).SelectMany(Points).Append(body.Transform.Position).ToList();
        if (body.TGaugeLocator is { } plate && !body.Character.Status.Data.IsAccentHpBar)
            points.Add(plate.Position + Vector3.UnitY * PlateHeight);
        var outermost = directions.Select(direction => points.MaxBy(point => Vector3.Dot(point, direction))).Distinct();
        return [.. outermost.Select(body.Transform.Parent!.ToLocal)];
    }

    static IEnumerable<Vector3> Points(MeshRenderer renderer) => (renderer.Mesh?.Points ?? [])
        .Where(static (_, i) => i % Stride == 0).Select(point => renderer.Transform.ToWorld(point.Position));
}
