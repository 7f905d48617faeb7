namespace Nerith.Home;

/// <summary>Keeps a place for keys on each heroine who is seen at home, so that they can touch her too.</summary>
public sealed class HeroineAreas : Component, ILateUpdate
{
    /// <summary>Metres from a neck to the middle of the head.</summary>
    const float HalfHead = 0.13f;

    /// <summary>The smallest area, in units of the interface.</summary>
    const float LeastSize = 88;

    [Authored] readonly StageArea[] areas = [];

    public void LateUpdate()
    {
        if (Selection.IsShown)
            Follow();
    }

    void Follow()
    {
        var home = HomeManager.IsInstance ? HomeManager.Instance : null;
        var camera = home is { IsIllustMode: false } ? home.StageCamera : null;
        var seen = camera is null ? [] : home!.HomeCharacterManager.Necks
            .Where(neck => camera.WorldToViewport(neck) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }).ToList();
        foreach (var (index, area) in areas.Index())
        {
            area.Node.ActiveSelf = index < seen.Count;
            if (index < seen.Count)
                Frame(area, camera!, seen[index]);
        }
    }

    /// <summary>Puts an area around a heroine's head, near or far.</summary>
    void Frame(StageArea area, Camera camera, Vector3 neck)
    {
        var middle = camera.WorldToScreen(neck + new Vector3(0, HalfHead, 0)).AsVector2();
        var half = Vector2.Distance(middle, camera.WorldToScreen(neck).AsVector2()) / Canvas.PixelsPerUnit;
        area.Quad.SizeDelta = new(MathF.Max(2.4f * half, LeastSize));
        area.Quad.Position = Node.Above<Canvas>()!.ToWorld(middle);
    }
}
