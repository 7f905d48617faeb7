namespace Nerith.Engine;

/// <summary>Draws the canvases of a camera into its picture. Objects in front of a canvas cover it.</summary>
static class CanvasDrawing
{
    /// <summary>The canvases at one distance from one camera, with their picture.</summary>
    sealed record Sheet(Camera Camera, float Distance)
    {
        public SheetPicture Picture { get; } = new();
        public int Frame { get; set; }
    }

    static readonly List<Sheet> sheets = [];
    static readonly List<float> distances = [];
    static Material? material;

    /// <param name="isFar">
    /// Whether the canvases in the far half of the camera's view are drawn, which come before transparent objects, or
    /// the others, which come after.
    /// </param>
    public static void Draw(Camera camera, CameraPicture picture, bool isFar)
    {
        distances.Clear();
        for (var i = 0; i < Canvas.Active.Count; i++)
        {
            if (Canvas.Active[i] is not { IsSheet: true } canvas || canvas.DrawnBy != camera)
                continue;
            var distance = canvas.Root.Distance;
            if (distance > camera.Far / 2 == isFar && !distances.Contains(distance))
                distances.Add(distance);
        }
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
        // Anything beyond the depth of the far plane would be invisible.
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
            // A picture that was not used for a while is released.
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
