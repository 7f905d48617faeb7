namespace Nerith.Home;

/// <summary>Keeps a place for keys on each heroine who is seen at home, so that they can touch her too.</summary>
public sealed class HeroineAreas : Component, ILateUpdate
{
    [Authored] readonly StageArea[] areas = [];

    public void LateUpdate()
    {
        if (!Selection.IsShown)
            return;
        var home = HomeManager.IsInstance ? HomeManager.Instance : null;
        var camera = home is { IsIllustMode: false } ? home.StageCamera : null;
        var seen = camera is null ? [] : home!.HomeCharacterManager.Necks
            .Where(neck => camera.WorldToViewport(neck) is { X: > 0 and < 1, Y: > 0 and < 1, Z: > 0 }).ToList();
        foreach (var (index, area) in areas.Index())
        {
            area.Node.ActiveSelf = index < seen.Count;
            if (index < seen.Count)
                area.Quad.Position = Node.Above<Canvas>()!.ToWorld(camera!.WorldToScreen(seen[index]).AsVector2());
        }
    }
}
