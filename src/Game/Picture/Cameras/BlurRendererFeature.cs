using Qel.Graphics;

namespace Nerith.General;

/// <summary>
/// Passes a blurred picture of everything solid, as "_GrabBlurTexture", to what is drawn later, such as frosted glass.
/// </summary>
public sealed class BlurRendererFeature : RenderFeature
{
    const int Rounds = 2;

    static readonly ShaderName weightsName = "_Weights", offsets = "_Offsets", result = "_GrabBlurTexture";

    readonly float[] weights = new float[10];
    Material? material;

    // Before the sky is drawn, its pixels are undefined.
    public BlurRendererFeature() => Moment = DrawMoment.Sky;

    public bool Active { get; set; }

    /// <summary>
    /// How many panes of frosted glass stand in the scenes. From HIGH on, one is enough to have the picture blurred.
    /// </summary>
    internal int Panes { get; set; }

    /// <summary>Pixels between two samples.</summary>
    public float Offset { get; set; } = 1;

    public float Blur { get; set; } = 100;

    protected override void Record(Camera camera, CommandList commands)
    {
        if (!Active && (Panes == 0 || RenderQuality.Level < (int)QualityLevels.HIGH))
        {
            Shader.Globals.Unset(result);
            return;
        }
        material ??= new Material("Hidden/GrabBlur");
        BlurWeights.Fill(weights, first: 1, step: 2, variance: 0.001f * Blur * Blur);
        var width = camera.PixelWidth;
        var height = camera.PixelHeight;
        var blurred = commands.Temporary(width / 2, height / 2);
        var between = commands.Temporary(width / 2, height / 2);
        commands.Set(weightsName, weights);
        commands.Copy(null, blurred);
        for (var round = 0; round < Rounds; round++)
        {
            commands.Set(offsets, new Vector2(Offset / width, 0));
            commands.Pass(blurred, between, material);
            commands.Set(offsets, new Vector2(0, Offset / height));
            commands.Pass(between, blurred, material);
        }
        commands.Set(result, blurred);
    }
}
