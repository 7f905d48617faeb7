using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>What all shaders know while one camera draws; the block "Frame" of Common.glsl, in the same order.</summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameValues
{
    public Matrix4x4 ViewProjection;
    public Vector4 CameraPosition, CameraForward, Screen, Clip, Clock;
    public Vector4 SunDirection, SunColor, SkyLight, GroundLight;

    static (Display?, uint) buffer;

    public static void Send(Camera camera)
    {
        var gl = Display.Current!.Gl;
        if (buffer.Item1 != Display.Current)
            buffer = (Display.Current, gl.GenBuffer());
        float width = camera.PixelWidth, height = camera.PixelHeight;
        var values = new FrameValues
        {
            ViewProjection = camera.ViewProjection,
            CameraPosition = new(camera.Transform.Position, 1),
            CameraForward = new(camera.Transform.Forward, 0),
            Screen = new(width, height, 1 / width, 1 / height),
            Clip = new(camera.Near, camera.Far, 0, 0),
            Clock = new((float)(Time.Now % 3600)),
            SunDirection = new(Vector3.Normalize(new(-0.4f, 0.8f, -0.5f)), 0),
            SunColor = Vector4.One,
            SkyLight = Vector4.One,
            GroundLight = new(0.9f, 0.88f, 0.95f, 1)
        };
        gl.BindBuffer(BufferTargetARB.UniformBuffer, buffer.Item2);
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)Marshal.SizeOf<FrameValues>(), in values, BufferUsageARB.DynamicDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, ShaderProgram.FrameBlock, buffer.Item2);
    }
}
