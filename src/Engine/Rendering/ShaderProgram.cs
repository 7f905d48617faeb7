/*
 * Compiles and links one variant of a pass, then feeds it values for each draw. The constructor
 * asks OpenGL which uniforms the linked program really has and keeps that list; Use walks it,
 * looks up each value by name and sends it. Programs also enter a shared list, from which
 * ForgetUnused deletes those that the present scene has not used. A deleted program reports that
 * it is not alive, which tells ShaderPass to compile a new one.
 */
using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>
/// A compiled pass. It reads its values by name from the renderer, the material, the globals and its own defaults, in
/// this order.
/// </summary>
sealed class ShaderProgram
{
    /// <summary>The binding of the values that hold for a whole camera picture.</summary>
    public const uint FrameBlock = 0;

    static readonly List<ShaderProgram> all = [];

    readonly GL gl = Display.Current!.Gl;
    readonly Display display = Display.Current!;
    readonly Uniform[] uniforms;
    readonly ShaderValues defaults;
    readonly uint id;
    /// <summary>
    /// Compiling counts as use, so a program made in this scene is kept even before its first draw.
    /// </summary>
    int lastUsed = Time.Frame;
    bool isDeleted;

    sealed class Uniform
    {
        /// <summary>
        /// Size is the number of array elements, 1 for a plain uniform. Unit is the texture unit
        /// and has a meaning for samplers only.
        /// </summary>
        public int Name, Location, Size, Unit;
        public UniformType Type;
        public Vector4 Last;
        public bool IsSet;
    }

    public ShaderProgram(string name, string vertex, string fragment, ShaderValues defaults)
    {
        this.defaults = defaults;
        id = gl.CreateProgram();
        var parts =
            new[] { Compile(name, ShaderType.VertexShader, vertex), Compile(name, ShaderType.FragmentShader, fragment) };
        foreach (var part in parts)
            gl.AttachShader(id, part);
        // Attribute locations take effect only at linking, so they must be bound before it. Each
        // part of a vertex gets its enum value as location in every program, and one vertex layout
        // therefore fits them all.
        foreach (var attribute in Enum.GetValues<VertexPart>())
            gl.BindAttribLocation(id, (uint)attribute, $"_{attribute}");
        gl.LinkProgram(id);
        if (gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException($"Shader {name} does not link: {gl.GetProgramInfoLog(id)}");
        foreach (var part in parts)
        {
            gl.DetachShader(id, part);
            gl.DeleteShader(part);
        }
        // OpenGL answers with the largest uint if the program has no block of this name, as when
        // the compiler has dropped it because nothing reads it.
        var block = gl.GetUniformBlockIndex(id, "Frame");
        if (block != uint.MaxValue)
            gl.UniformBlockBinding(id, block, FrameBlock);
        uniforms = [.. Inspect()];
        all.Add(this);
    }

    /// <summary>Whether the program can be used. It ends with the display that compiled it.</summary>
    public bool IsAlive => display == Display.Current && !isDeleted;

    /// <summary>
    /// Deletes programs that have drawn nothing in this scene. Where the processor draws, each takes a megabyte.
    /// </summary>
    public static void ForgetUnused()
    {
        // A scene that has just begun has not shown yet which programs it needs, and mostly needs those of the last
        // one.
        var start = Scenes.Active.FirstFrame;
        // If the scene began at frame 100, calls in frames 100 and 101 delete nothing; from frame
        // 102 on, programs last used before frame 100 go.
        if (Time.Frame - start is 0 or 1)
            return;
        // The count of frames starts again with the engine.
        foreach (var program in all.Where(program => program.IsAlive && (program.lastUsed < start || program.lastUsed > Time.Frame)))
        {
            program.gl.DeleteProgram(program.id);
            program.isDeleted = true;
        }
        // This also drops programs of a former display. They are not deleted through OpenGL here,
        // since their display is no longer the current one.
        all.RemoveAll(static program => !program.IsAlive);
    }

    /// <summary>
    /// Makes the program current and sends its values, so it must come before the draw call that
    /// needs them. A uniform whose name is found in none of the four sources keeps the value it has
    /// in the program.
    /// </summary>
    public void Use(ShaderValues? renderer, ShaderValues material, in Matrix4x4 world)
    {
        lastUsed = Time.Frame;
        gl.UseProgram(id);
        foreach (var uniform in uniforms)
        {
            // The world matrix comes from the argument and is never looked up. It is sent without
            // transposing: Numerics lays out matrices for row vectors, and OpenGL reads the same
            // 16 floats as columns, which suits matrix * vector in GLSL.
            if (uniform.Name == worldName.Id)
                gl.UniformMatrix4(uniform.Location, 1, false, in world.M11);
            else if (renderer is not null && renderer.TryGet(uniform.Name, out var value)
                     || material.TryGet(uniform.Name, out value)
                     || Shader.Globals.TryGet(uniform.Name, out value)
                     || defaults.TryGet(uniform.Name, out value))
                Send(uniform, value);
        }
    }

    static readonly ShaderName worldName = "_World";

    /// <summary>
    /// Textures, matrices and arrays are sent at every use, because texture units are shared
    /// between programs and an array's content can change while the object stays the same. Only
    /// plain vectors are compared with what was sent last.
    /// </summary>
    void Send(Uniform uniform, in ShaderValue value)
    {
        switch (uniform.Type)
        {
            case UniformType.Sampler2D or UniformType.Sampler2DShadow:
                // The unit is chosen before Id is read, because a RenderTexture may create and
                // bind its texture at that moment; this way it lands in this uniform's own unit.
                gl.ActiveTexture(TextureUnit.Texture0 + uniform.Unit);
                gl.BindTexture(TextureTarget.Texture2D, (value.Object as Texture ?? BuiltInTextures.White).Id);
                return;
            case UniformType.FloatMat4:
                var matrix = value.Object as Matrix4x4? ?? Matrix4x4.Identity;
                gl.UniformMatrix4(uniform.Location, 1, false, in matrix.M11);
                return;
            case UniformType.Float when value.Object is float[] numbers:
                // The shorter length wins: 5 numbers for an array of 8 set the first 5 elements
                // and leave the other 3 as they were.
                gl.Uniform1(uniform.Location, (uint)Math.Min(uniform.Size, numbers.Length), numbers);
                return;
            // An empty array has no first element to point to, so it falls through to the plain
            // vector below.
            case UniformType.FloatVec4 when value.Object is Vector4[] { Length: > 0 } vectors:
                gl.Uniform4(uniform.Location, (uint)Math.Min(uniform.Size, vectors.Length), in vectors[0].X);
                return;
        }
        var v = value.Vector;
        // A program keeps its uniforms while others are in use, so an equal value need not be sent
        // again. IsSet is needed because Last starts at zero: a first value of zero must still
        // replace an initial value written in the shader.
        if (uniform.IsSet && uniform.Last == v)
            return;
        uniform.IsSet = true;
        uniform.Last = v;
        switch (uniform.Type)
        {
            case UniformType.Float: gl.Uniform1(uniform.Location, v.X); break;
            case UniformType.FloatVec2: gl.Uniform2(uniform.Location, v.X, v.Y); break;
            case UniformType.FloatVec3: gl.Uniform3(uniform.Location, v.X, v.Y, v.Z); break;
            case UniformType.FloatVec4: gl.Uniform4(uniform.Location, v.X, v.Y, v.Z, v.W); break;
            // Integers and booleans arrive as the X of a vector, cut to a whole number: 2.7
            // becomes 2.
            default: gl.Uniform1(uniform.Location, (int)v.X); break;
        }
    }

    IEnumerable<Uniform> Inspect()
    {
        // Uniform1 below writes to the current program, so this one must be current while the
        // samplers get their units.
        gl.UseProgram(id);
        var units = 0;
        var count = gl.GetProgram(id, ProgramPropertyARB.ActiveUniforms);
        for (var i = 0u; i < count; i++)
        {
            // OpenGL reports an array as "name[0]"; values are stored under the bare name.
            var name = gl.GetActiveUniform(id, i, out var size, out var type).Split('[')[0];
            var location = gl.GetUniformLocation(id, name);
            // Uniforms of the frame block have no location of their own.
            if (location < 0)
                continue;
            var uniform = new Uniform { Name = ((ShaderName)name).Id, Location = location, Size = size, Type = type };
            // Samplers are numbered from 0 in the order in which OpenGL lists them. The number is
            // stored in the program once, so Send only has to bind a texture to that unit.
            if (type is UniformType.Sampler2D or UniformType.Sampler2DShadow)
                gl.Uniform1(location, uniform.Unit = units++);
            yield return uniform;
        }
    }

    uint Compile(string name, ShaderType stage, string text)
    {
        var shader = gl.CreateShader(stage);
        gl.ShaderSource(shader, text);
        gl.CompileShader(shader);
        return gl.GetShader(shader, ShaderParameterName.CompileStatus) != 0
            ? shader
            : throw new InvalidOperationException($"Shader {name} ({stage}) does not compile: {gl.GetShaderInfoLog(shader)}");
    }
}
