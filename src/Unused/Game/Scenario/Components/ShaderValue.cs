namespace Nerith.QuarnScriptEngine;

/// <summary>Passes the field of view of the drawing camera, in degrees, to all shaders.</summary>
public sealed class ShaderValue : Component, IBeforeDraw
{
    static readonly ShaderName fieldOfView = "_CAMERA_FOV";

    public void BeforeDraw(Camera camera) => Shader.Globals.Set(fieldOfView, camera.FieldOfView);
}
