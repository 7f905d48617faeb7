/*
 * Turns the active cameras into finished pictures. Draw gathers the cameras that are not overlays,
 * sorts them, poses the meshes once for all of them, and gives each a temporary picture. The
 * overlays in its Stack go over that same picture, which is then copied to the camera's Target.
 * The one DrawList is refilled for every camera, so cameras must be drawn one after another.
 */
using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>Draws the pictures of all cameras, once a frame, under the interface.</summary>
public static class SceneDrawing
{
    static readonly List<Camera> bases = [];
    static readonly DrawList list = new();

    internal static void Draw()
    {
        if (Display.Current is not { } display)
            return;
        bases.Clear();
        for (var i = 0; i < Camera.Active.Count; i++)
            if (!Camera.Active[i].IsOverlay)
                bases.Add(Camera.Active[i]);
        if (bases.Count == 0)
            return;
        // The lowest Order is drawn first. List.Sort is not stable, so cameras with equal Order
        // may come in either order.
        bases.Sort(static (a, b) => a.Order.CompareTo(b.Order));
        Gpu.Begin(display.Gl);
        Posing.PoseAll(MeshRenderer.Active);
        foreach (var camera in bases)
            Guard.Run(Draw, camera);
        display.IsDrawn = true;
        display.ResetSkia();
    }

    static void Draw(Camera camera)
    {
        var picture = Gpu.Temporary(camera.PixelWidth, camera.PixelHeight, PixelKind.Color, hasDepth: true);
        DrawInto(picture, camera);
        // A camera that has stopped being an overlay is in the list of bases itself; without the
        // check it would be drawn twice.
        foreach (var overlay in camera.Stack)
            if (overlay.Alive() is { IsActive: true, IsOverlay: true })
                DrawInto(picture, overlay);
        Gpu.Copy(picture, camera.Target);
        Gpu.Return(picture);
    }

    static void DrawInto(RenderTexture picture, Camera camera)
    {
        // Hooks run before the target is set and the camera's values are sent, so a change they
        // make to the camera still counts in this picture.
        foreach (var hook in camera.Node.GetAll<IBeforeDraw>())
            Guard.Run(() => hook.BeforeDraw(camera), hook);
        Gpu.SetTarget(picture);
        Gpu.Clear(camera.Clear is ClearMode.Sky or ClearMode.Color ? camera.Background : null, camera.Clear != ClearMode.Nothing);
        FrameValues.Send(camera);
        list.Collect(camera);
        list.Draw(list.Solid, "Outline");
        list.Draw(list.Solid, "Colour");
        list.Draw(list.Mixed, "Colour");
    }
}
