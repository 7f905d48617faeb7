namespace Nerith.Engine;

/// <summary>Puts the canvases of a camera into its picture. Things that stand before a canvas cover it.</summary>
static class CanvasDrawing
{
    /// <summary>Canvases at one distance before one camera, with what is painted of them so far.</summary>
    sealed record Sheet(Camera Camera, float Distance)
    {
        public SheetPicture Picture { get; } = new();
        public int Frame { get; set; }
    }

    static readonly List<Sheet> sheets = [];
    static readonly List<float> distances = [];
    static Material? material;

    /// <param name="isFar">Whether those in the far half of the camera's view are drawn: they come before transparent things, the others after.</param>
    public static void Draw(Camera camera, CameraPicture picture, bool isFar)
    {
        distances.Clear();
        for (var i = 0; i < Canvas.Active.Count; i++)
            if (Canvas.Active[i] is { IsSheet: true } canvas && canvas.DrawnBy == camera
                && canvas.Root.Distance is var distance && distance > camera.Far / 2 == isFar && !distances.Contains(distance))
                distances.Add(distance);
        distances.Sort(static (a, b) => b.CompareTo(a));
        foreach (var distance in distances)
            Draw(camera, picture, distance);
    }

    static void Draw(Camera camera, CameraPicture picture, float distance)
    {
        var sheet = Find(camera, distance);
        if (sheet.Picture.Refresh(picture.Width, picture.Height, camera, distance))
            sheet.Picture.Paint();
        var texture = sheet.Picture.Texture;
        picture.TakeThings();
        var clip = Vector4.Transform(new Vector4(0, 0, distance, 1), camera.Projection);
        material ??= new Material("Canvas") { Blend = Blend.Premultiplied };
        material.Set("_MainTex", texture);
        // The far plane's own depth is the last that shows.
        material.Set("_Depth", MathF.Min(clip.Z / clip.W, 1));
        Gpu.DrawPicture(material, 0);
    }

    static Sheet Find(Camera camera, float distance)
    {
        for (var i = sheets.Count - 1; i >= 0; i--)
        {
            if (sheets[i].Camera == camera && sheets[i].Distance == distance)
            {
                sheets[i].Frame = Time.Frame;
                return sheets[i];
            }
            // What has not been seen for a while gives its memory back.
            if (sheets[i].Camera.IsGone() || Time.Frame - sheets[i].Frame is > 100 or < 0)
            {
                sheets[i].Picture.Dispose();
                sheets.RemoveAt(i);
            }
        }
        var sheet = new Sheet(camera, distance) { Frame = Time.Frame };
        sheets.Add(sheet);
        return sheet;
    }
}
