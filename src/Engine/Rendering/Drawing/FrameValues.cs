using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Nerith.Engine;

/// <summary>
/// The values that all shaders know while one camera draws: the block "Frame" of Common.glsl, in the same order.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
struct FrameValues
{
    static readonly ShaderName prefersSpeed = "_PrefersSpeed", sideLights = "_SideLights";
    static readonly ShaderName lightColors = "_lightColorAndDecays";
    static readonly Mood clear = new();

    public Matrix4x4 ViewProjection, FromClip, ToShadows;
    public Vector4 NearScale, NearShift;
    public Vector4 CameraPosition, CameraForward, Screen, Clip, Clock;
    public Vector4 SunDirection, SunColor, SkyLight, GroundLight;

    static (Display?, uint) buffer;

    /// <summary>
    /// Sends the values of a camera to all shaders. A matrix replaces its view, such as by that of the light.
    /// </summary>
    /// <param name="water">The height of the surface that mirrors the camera, if its mirror image looks.</param>
    public static void Send(Camera camera, Matrix4x4? toClip = null, float? water = null)
    {
        var gl = Display.Current!.Gl;
        if (buffer.Item1 != Display.Current)
            buffer = (Display.Current, gl.GenBuffer());
        float width = camera.PixelWidth, height = camera.PixelHeight;
        var view = toClip ?? camera.ViewProjection;
        Matrix4x4.Invert(view, out var fromClip);
        var light = Light.Key;
        var mood = Atmosphere.Current?.Now ?? clear;
        var eye = camera.Transform.Position;
        var forward = camera.Transform.Forward;
        if (water is { } level)
        {
            eye.Y = 2 * level - eye.Y;
            forward.Y = -forward.Y;
        }
        var values = new FrameValues
        {
            ViewProjection = view,
            FromClip = fromClip,
            ToShadows = ShadowMap.All,
            NearScale = new(ShadowMap.Near.Scale, 0),
            NearShift = new(ShadowMap.Near.Shift, 0),
            CameraPosition = new(eye, 1),
            CameraForward = new(forward, 0),
            Screen = new(width, height, 1 / width, 1 / height),
            Clip = new(camera.Near, camera.Far, ShadowMap.Split, 0),
            Clock = new((float)(Time.Now % 3600)),
            SunDirection = new(-(light?.Transform.Forward ?? Vector3.Normalize(new(0.4f, -0.8f, 0.5f))), 0),
            SunColor = Light.KeyColor,
            SkyLight = mood.SkyLight.ToVector(),
            GroundLight = mood.GroundLight.ToVector()
        };
        gl.BindBuffer(BufferTargetARB.UniformBuffer, buffer.Item2);
        gl.BufferData(BufferTargetARB.UniformBuffer, (nuint)Marshal.SizeOf<FrameValues>(), in values,
            BufferUsageARB.DynamicDraw);
        gl.BindBufferBase(BufferTargetARB.UniformBuffer, ShaderProgram.FrameBlock, buffer.Item2);
        Shader.Globals.Set(prefersSpeed, RenderQuality.PrefersSpeed ? 1 : 0);
        // With a graphics card, compiling new shaders when a light appears costs more than lights that are off.
        Shader.Globals.Set(sideLights, !RenderQuality.PrefersSpeed || HasSideLights() ? 1 : 0);
    }

    static bool HasSideLights() => Shader.Globals.TryGet(lightColors.Id, out var value) && value.Object is Vector4[] colors
        && Array.FindLastIndex(colors, static color => color.AsVector3() != Vector3.Zero) > 0;
}
