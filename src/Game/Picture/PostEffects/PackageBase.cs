namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>
/// One full-screen pass of a <see cref="PostEffectSet"/>. A new kind is a class that sends its values, and a shader of the
/// same name in content/Shaders/Qel/PostEffects:
/// <code>
/// public sealed class Posterize : PackageBase
/// {
///     static readonly ShaderName steps = "_Steps";
///
///     [Authored] public int Steps { get; set; } = 4;
///
///     protected override void SetShaderProperty(CommandList commands) => commands.Set(steps, Steps);
/// }
/// </code>
/// While its node is inactive, it hands its input on unchanged.
/// </summary>
public abstract class PackageBase : Component
{
    const int IntoTexture = 0, IntoCameraTarget = 1;

    [Authored] readonly string? effectShader = null;
    [Authored] readonly InputRTSelecter inputRTSelecter = new();
    [Authored] readonly bool isDisplaySizeTexture = true;

    /// <summary>
    /// The output's size in pixels if it is not the display's. A side below 1 stands for the camera's.
    /// </summary>
    [Authored] readonly Vector2 outputRTSize = Vector2.Zero;

    [Authored] readonly Vector2 outputRTScale = Vector2.One;
    [Authored] readonly FilterMode outputRTFilterMode = FilterMode.Point;
    [Authored] readonly PixelKind outputRTFormat = PixelKind.Color;
    Material? effectMaterial;

    public Shader EffectShader => Shader.Find(effectShader ?? $"Qel/PostEffects/{GetType().Name}");

    public RenderTexture? OutputRenderTexture { get; set; }

    public RenderTexture? InputRenderTexture => Input(inputRTSelecter);

    public PostEffectSet? EffectSet
    {
        get
        {
            field = field.Alive() ?? Node.Parent?.Get<PostEffectSet>();
            if (field is null)
                Log.Error("ShaderPackageの親にPostEffectSetが存在しません。");
            return field;
        }
    }

    public PostEffectManager? EffectManager
    {
        get
        {
            var manager = EffectSet?.MyManager.Alive();
            if (manager is null)
                Log.Error($"{Node.Name}を管理しているPostEffectSet若しくは、PostEffectManagerが存在しません。");
            return manager;
        }
    }

    /// <summary>Called whenever its set is shown.</summary>
    public virtual void Initialize() => effectMaterial = new Material(EffectShader);

    /// <summary>Creates the output texture, or fits it to the camera's size.</summary>
    public virtual void CreateRenderTexture(Camera camera) => OutputRenderTexture = Fitted(OutputRenderTexture, camera);

    /// <summary>Records the pass into its own texture.</summary>
    public void GetCommandBuffer(CommandList commands) => Record(OutputRenderTexture, IntoTexture, commands);

    /// <param name="target">Null is the target of the camera.</param>
    public void GetCommandBuffer(RenderTexture? target, CommandList commands) =>
        Record(target, IntoCameraTarget, commands);

    /// <summary>Runs once in every frame in which the pass is recorded, whether it draws or hands on.</summary>
    protected virtual void UpdateParameter() { }

    /// <summary>Sets the shader's values. They hold for later passes too, unless those set their own.</summary>
    protected virtual void SetShaderProperty(CommandList commands) { }

    protected RenderTexture? Input(InputRTSelecter selector) =>
        EffectManager is { } manager ? selector.GetInputRT(manager, Node.Name) : null;

    /// <summary>A texture of the output's size and format; an existing one is resized.</summary>
    protected RenderTexture Fitted(RenderTexture? texture, Camera camera)
    {
        var width = (int)(Side(outputRTSize.X, camera.PixelWidth) * outputRTScale.X);
        var height = (int)(Side(outputRTSize.Y, camera.PixelHeight) * outputRTScale.Y);
        texture ??= new RenderTexture(width, height, outputRTFormat, outputRTFilterMode == FilterMode.Bilinear);
        texture.Resize(width, height);
        return texture;
    }

    protected override void OnDestroy() => OutputRenderTexture?.Dispose();

    float Side(float own, int cameras) => isDisplaySizeTexture || own < 1 ? cameras : own;

    void Record(RenderTexture? target, int pass, CommandList commands)
    {
        if (EffectManager is not { } manager)
            return;
        UpdateParameter();
        if (!manager.EnablePostEffect)
            commands.Copy(manager.CameraColorTexture, target);
        else if (!Node.ActiveInHierarchy || effectMaterial is null)
            commands.Copy(InputRenderTexture, target);
        else
        {
            SetShaderProperty(commands);
            commands.Pass(InputRenderTexture, target, effectMaterial, pass);
        }
    }
}

public enum FilterMode { Point, Bilinear }
