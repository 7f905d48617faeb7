namespace Nerith.QuarnScriptEngine;

/// <summary>Tells all shaders the field of view of the camera on its node, in degrees.</summary>
public sealed class ShaderValue : Component, IBeforeDraw
{
    static readonly ShaderName fieldOfView = "_CAMERA_FOV";

    public void BeforeDraw(Camera camera) => Shader.Globals.Set(fieldOfView, camera.FieldOfView);
}
