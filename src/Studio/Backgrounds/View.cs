namespace Nerith.Studio.Backgrounds;

/// <summary>A camera's view of a stage. Backgrounds.txt explains the columns.</summary>
sealed record View(string[] Names, string Stage, string Mood, Vector3 Position, Vector3 Angles, float Lens)
{
    public IEnumerable<string> Addresses => Names.Select(name => name.Contains('/') ? name : $"BG/{name}");

    /// <summary>Sets up the stage and, before it, the camera.</summary>
    public Camera Open(Model stage, RenderTexture film)
    {
        stage.Template.Instantiate().Get<Atmosphere>()!.Mood = Mood;
        var camera = new Scenode("Camera").Add<Camera>();
        camera.Target = film;
        camera.FieldOfView = Lens;
        camera.Near = 0.5f;
        camera.Far = 2600;
        camera.HasEffects = true;
        camera.Transform.Position = Position;
        camera.Transform.LocalAngles = Angles;
        return camera;
    }

    public static List<View> ReadAll(string table) => TextLine.ReadAll(table, words =>
        words is [var name, var stage, var mood, .. var rest]
            && rest.Take(6).Select(Wording.ToNumber).ToArray() is [var x, var y, var z, var pitch, var yaw, var lens]
            ? new View([name, .. rest[6..]], stage, mood, new(x, y, z), new(pitch, yaw, 0), lens)
            : throw new FormatException($"a view has 9 columns or more, not {words.Length}"));
}
