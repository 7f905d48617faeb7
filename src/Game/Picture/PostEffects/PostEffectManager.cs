using Qel.Graphics.Lighting;

namespace Qel.Graphics.PostEffect;

/// <summary>Lets the camera beside it draw into textures, and shows them through one set of passes at a time.</summary>
public sealed class PostEffectManager : RenderTextureGetter, IUpdate, IBeforeDraw
{
    [Authored] readonly bool isHdrCamera = false;
    [Authored] PostEffectSet? showPostEffectSet;
    PostEffectSet? oldPostEffectSet;
    RenderTexture? cameraColorTexture, cameraDepthTexture;
    Camera? postCamera;
    CommandList? given;

    /// <summary>Another manager, into whose result this one's camera draws.</summary>
    [Authored] public RenderTextureGetter? InputTexture { get; set; }

    /// <summary>Off, the camera's picture is shown unchanged.</summary>
    [Authored] public bool EnablePostEffect { get; set; } = true;

    /// <summary>Whether the result is kept for another manager instead of being shown.</summary>
    [Authored] public bool IsOutputRT { get; }

    public Camera? PostCamera
    {
        get
        {
            postCamera = postCamera.Alive() ?? Node.Get<Camera>();
            if (postCamera is null)
                Log.Warn("このコンポーネントはカメラオブジェクトにセットして下さい。");
            return postCamera;
        }
        set => postCamera = value;
    }

    public Camera? InputCamera => InputTexture.Alive()?.Node.Get<Camera>();

    /// <summary>The first set below, until another is chosen. That one is made ready in the next update.</summary>
    public PostEffectSet? ShowPostEffectSet
    {
        get => showPostEffectSet.Alive() ?? (ShowPostEffectSet = FirstSet(Node));
        set
        {
            showPostEffectSet = value;
            value?.MyManager = this;
        }
    }

    public int ShowPackageIndex
    {
        get => ShowPostEffectSet?.ShowPackageIndex ?? -1;
        set => ShowPostEffectSet?.ShowPackageIndex = value;
    }

    public int ShowPackageMaxIndex => ShowPostEffectSet?.ShowPackageMaxIndex ?? -1;

    public RenderTexture? CameraColorTexture =>
        InputTexture.Alive()?.GetColorTexture()
            ?? Own(ref cameraColorTexture, isHdrCamera ? PixelKind.Bright : PixelKind.Color);

    public RenderTexture? CameraDepthTexture =>
        InputTexture.Alive()?.GetDepthTexture() ?? Own(ref cameraDepthTexture, PixelKind.Depth);

    public override RenderTexture? GetColorTexture() => IsOutputRT ? ShowPostEffectSet?.OutputRT : null;

    /// <summary>No depth is handed on, so this is the colour texture too.</summary>
    public override RenderTexture? GetDepthTexture() => GetColorTexture();

    /// <summary>Initializes the shown set; false if that has been done.</summary>
    public bool TryInitialize()
    {
        if (PostCamera is not { } camera || ShowPostEffectSet is not { } set || set == oldPostEffectSet)
            return false;
        oldPostEffectSet = set;
        set.MyManager = this;
        set.Initialize(camera);
        return true;
    }

    public void ResetCameraBuffer()
    {
        if (PostCamera is not { } camera)
            return;
        camera.ColorBuffer = CameraColorTexture;
        camera.DepthBuffer = CameraDepthTexture is { IsDepth: true } depth ? depth : null;
    }

    /// <summary>Records the passes of this frame.</summary>
    public void CreateCommandBuffer()
    {
        if (PostCamera is not { } camera)
            return;
        Withdraw(camera);
        // A pass for depth of field may narrow the shadows again.
        QelLightManager.Existing?.ResetShadows();
        if (ShowPostEffectSet is not { } set)
            return;
        given = set.GetCommandBuffer();
        if (given is null)
            Log.Info("commandBuffer is null");
        else
            camera.AddCommands(DrawMoment.Output, given);
    }

    public void Update()
    {
        if (postCamera.Alive() is not { } camera)
            return;
        if (InputCamera is { } input)
        {
            camera.Near = input.Near;
            camera.Far = input.Far;
        }
        TryInitialize();
        ResetCameraBuffer();
    }

    public void BeforeDraw(Camera camera)
    {
        // The window or the quality may have changed since the update.
        ResetCameraBuffer();
        oldPostEffectSet.Alive()?.Fit(camera);
        CreateCommandBuffer();
    }

    protected override void OnStart()
    {
        TryInitialize();
        ResetCameraBuffer();
    }

    protected override void OnEnable() => ResetCameraBuffer();

    protected override void OnDisable()
    {
        if (postCamera is null)
            return;
        Withdraw(postCamera);
        postCamera.ColorBuffer = null;
        postCamera.DepthBuffer = null;
    }

    protected override void OnDestroy()
    {
        cameraColorTexture?.Dispose();
        cameraDepthTexture?.Dispose();
    }

    /// <summary>
    /// Removes this manager's commands from the camera. Those of others, such as a timeline's dissolve, stay.
    /// </summary>
    void Withdraw(Camera camera)
    {
        if (given is not null)
            camera.RemoveCommands(given);
        given = null;
    }

    RenderTexture? Own(ref RenderTexture? texture, PixelKind kind)
    {
        if (PostCamera is not { } camera)
            return null;
        texture ??= new RenderTexture(camera.PixelWidth, camera.PixelHeight, kind);
        texture.Resize(camera.PixelWidth, camera.PixelHeight);
        return texture;
    }

    /// <summary>
    /// The first set on or below a node. A manager without a set asks for it in every frame, so this allocates nothing.
    /// </summary>
    static PostEffectSet? FirstSet(Scenode node)
    {
        var found = node.Get<PostEffectSet>();
        for (var i = 0; found is null && i < node.Children.Count; i++)
            found = FirstSet(node.Children[i]);
        return found;
    }
}
