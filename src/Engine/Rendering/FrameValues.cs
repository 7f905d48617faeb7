using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>What all shaders know while one camera draws; the block "Frame" of Common.glsl, in the same order.</summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameValues
{
    public Matrix4x4 ViewProjection, FromClip, ShadowNear, ShadowAll;
    public Vector4 CameraPosition, CameraForward, Screen, Clip, Clock;
    public Vector4 SunDirection, SunColor, SkyLight, GroundLight;

    static (Display?, uint) buffer;

    /// <summary>Tells all shaders what a camera sees, or, given a matrix, what lies before another eye such as the light's.</summary>
    public static void Send(Camera camera, Matrix4x4? toClip = null)
    {
        var gl = Display.Current!.Gl;
        if (buffer.Item1 != Display.Current)
            buffer = (Display.Current, gl.GenBuffer());
        float width = camera.PixelWidth, height = camera.PixelHeight;
        var view = toClip ?? camera.ViewProjection;
        Matrix4x4.Invert(view, out var fromClip);
        var light = Light.Key;
        var mood = Atmosphere.Current?.Now ?? clear;
        var values = new FrameValues
        {
            ViewProjection = view,
            FromClip = fromClip,
            ShadowNear = ShadowMap.Near,
            ShadowAll = ShadowMap.All,
            CameraPosition = new(camera.Transform.Position, 1),
            CameraForward = new(camera.Transform.Forward, 0),
            Screen = new(width, height, 1 / width, 1 / height),
            Clip = new(camera.Near, camera.Far, ShadowMap.Split, 0),
            Clock = new((float)(Time.Now % 3600)),
            SunDirection = new(-(light?.Transform.Forward ?? Vector3.Normalize(new(0.4f, -0.8f, 0.5f))), 0),
            SunColor = light is null ? Vector4.One : light.Color.ToVector() * light.Intensity,
            SkyLight = mood.SkyLight.ToVector(),
            GroundLight = mood.GroundLight.ToVector()
        };
        gl.BindBuffer(BufferTargetARB.UniformBuffer, buffer.Item2);
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)Marshal.SizeOf<FrameValues>(), in values, BufferUsageARB.DynamicDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, ShaderProgram.FrameBlock, buffer.Item2);
    }

    static readonly Mood clear = new();
}
