namespace Nerith.Engine;

/// <summary>The moments at which a camera runs commands: after what the name says, in this order.</summary>
public enum DrawMoment
{
    Solid = 300,
    Sky = 400,
    /// <summary>After everything is drawn, before the effects of volumes.</summary>
    Things = 550,
    Effects = 600,
    /// <summary>After the finished picture has been written to the camera's target. Commands draw there.</summary>
    Output = 1000
}

/// <summary>
/// Commands for the renderer that the game records and a camera runs. Null for a picture means the camera's own. Values
/// that are set here hold for all shaders from that command on.
/// </summary>
public sealed class CommandList : ShaderInput
{
    readonly record struct Step(Action<Step, CameraPicture> Run)
    {
        public Texture? Source { get; init; }
        public RenderTexture? Target { get; init; }
        public Material? Material { get; init; }
        public Mesh? Mesh { get; init; }
        public Matrix4x4 Matrix { get; init; }
        public int Number { get; init; }
        public ShaderValue Value { get; init; }
    }

    readonly List<Step> steps = [];
    readonly List<RenderTexture> borrowed = [];

    /// <summary>Removes all commands and returns the temporary pictures.</summary>
    public void Clear()
    {
        steps.Clear();
        foreach (var texture in borrowed)
            Gpu.Return(texture);
        borrowed.Clear();
    }

    /// <summary>Borrows a picture that belongs to the list until it is cleared.</summary>
    public RenderTexture Temporary(int width, int height, PixelKind kind = PixelKind.Color, bool isSmooth = true)
    {
        var texture = Gpu.Temporary(width, height, kind, isSmooth);
        borrowed.Add(texture);
        return texture;
    }

    public void SetTarget(RenderTexture? target) =>
        steps.Add(new(static (step, camera) => camera.SetTarget(step.Target)) { Target = target });

    /// <summary>Copies a picture, stretched to the target's size.</summary>
    public void Copy(Texture? source, RenderTexture? target) =>
        steps.Add(new(static (step, camera) => camera.Copy(step.Source, step.Target)) { Source = source, Target = target });

    /// <summary>
    /// Draws the source, which the shader reads as "_MainTex", over the whole target: the pass of which all image
    /// effects are made. With null for both it filters the camera's picture.
    /// </summary>
    public void Pass(Texture? source, RenderTexture? target, Material material, int pass = 0) =>
        steps.Add(new(static (step, camera) => camera.Pass(step.Source, step.Target, step.Material!, step.Number))
        {
            Source = source, Target = target, Material = material, Number = pass
        });

    /// <summary>Draws a mesh with one pass of its material's shader.</summary>
    public void Draw(Mesh mesh, Matrix4x4 matrix, Material material, int pass = 0) =>
        steps.Add(new(static (step, _) =>
            Gpu.Draw(step.Mesh!.Array, step.Mesh, Range.All, step.Matrix, step.Material!,
                step.Material!.Shader.Pass(step.Number), null))
        {
            Mesh = mesh, Matrix = matrix, Material = material, Number = pass
        });

    internal void Run(CameraPicture picture)
    {
        if (steps.Count == 0)
            return;
        picture.SetTarget(null);
        foreach (var step in steps)
            step.Run(step, picture);
        picture.SetTarget(null);
    }

    private protected override void Put(int id, in ShaderValue value) =>
        steps.Add(new(static (step, _) => Shader.Globals.Take(step.Number, step.Value)) { Number = id, Value = value });
}
