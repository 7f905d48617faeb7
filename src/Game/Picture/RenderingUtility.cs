/*
 * Gathers the names of lighting and colour values as shared ShaderName fields, so that code
 * setting them need not repeat the strings.
 */
namespace Qel.Graphics;

public static class RenderingUtility
{
    /// <summary>What the shaders of stages and figures call the values of light.</summary>
    public static class ShaderID
    {
        /// <summary>
        /// The string must match the shader's spelling, here with a small l, whatever the field is
        /// called.
        /// </summary>
        public static readonly ShaderName LightTransform = "_LightTransform",
            LightColorAndDecays = "_lightColorAndDecays";
        public static readonly ShaderName GlobalAmbientColor = "_GlobalAmbientColor",
            RealTimeShadowColor = "_ShadowColor";
        public static readonly ShaderName DiffuseRemapColor = "_DiffuseRemapColor",
            SpecularRemapColor = "_SpecularRemapColor";
        public static readonly ShaderName EmissionRemapColor = "_EmissionRemapColor",
            DamageEmissiveWeight = "_DamageEmissiveWeight";
    }
}
