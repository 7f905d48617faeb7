using System.Text;
using SDL;
using Silk.NET.OpenGL;
using SkiaSharp;
using static SDL.SDL3;

namespace Nerith.Engine;

/// <summary>
/// The window with its OpenGL context, which the 3D renderer and Skia share. Without a screen, a picture in memory
/// takes the place of the window. All of it belongs to the thread that opened it.
/// </summary>
public sealed unsafe class Display : IDisposable
{
    [ThreadStatic] static Display? current;

    static readonly string[] softwareRenderers = ["llvmpipe", "softpipe", "Software", "Basic Render"];

    const int IconSize = 256;

    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    uint colors, depths;
    readonly List<Pending<Texture>> wanted = [];
    SKSurface? surface;

    Display(SDL_Window* window, SDL_GLContextState* context, GL gl, GRContext skia, bool isHidden)
    {
        this.window = window;
        this.context = context;
        Gl = gl;
        Skia = skia;
        IsHidden = isHidden;
        IsSoftware = DrawsInSoftware(gl);
        PaintsItself = IsSoftware;
        current = this;
    }

    /// <summary>The program's display; null where nothing is drawn at all, and on every other thread.</summary>
    public static Display? Current => current;

    public GL Gl { get; }

    public GRContext Skia { get; }

    /// <summary>Whether there is no screen: pictures can be captured, but nobody sees them.</summary>
    public bool IsHidden { get; }

    /// <summary>Whether the processor draws everything, because there is no graphics card.</summary>
    public bool IsSoftware { get; }

    /// <summary>Whether Skia paints the interface on the processor instead of through OpenGL. Tests try both.</summary>
    internal bool PaintsItself { get; set; }

    /// <summary>The width of the picture in pixels.</summary>
    public int Width { get; private set; }

    public int Height { get; private set; }

    internal SDL_Window* Window => window;

    /// <summary>The OpenGL framebuffer of the picture; 0 is the window's.</summary>
    internal uint Framebuffer { get; private set; }

    /// <summary>
    /// The picture as a Skia surface. After direct calls of OpenGL, <see cref="ResetSkia"/> comes first.
    /// </summary>
    public SKSurface Surface => surface ??= MakeSurface();

    /// <summary>
    /// Whether anything has been drawn since the picture was last presented. If not, the one on the screen stays.
    /// </summary>
    public bool IsDrawn { get; set; }

    /// <summary>Raised when the picture has a new size.</summary>
    public event Action? Resized;

    /// <summary>Opens the window. A hidden one needs no screen, and the software renderer is enough for it.</summary>
    public static Display Open(string title, int width, int height, bool hidden = false)
    {
        // Until Skia is told to look, it takes every processor for an old one, and draws shaders four times as slowly.
        SKGraphics.Init();
        // On other systems SDL always needs a window of the system.
        if (hidden && OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen");
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO), "start the display");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
        // A hidden window's own memory is never drawn into.
        var window = hidden ? OpenWindow(title, 1, 1, hidden) : OpenWindow(title, width, height, hidden);
        if (hidden)
            ForgetFocus();
        var context = SDL_GL_CreateContext(window);
        Check(context is not null, "start OpenGL 3.3; is a graphics driver installed");
        SDL_GL_SetSwapInterval(0);
        var gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        // Skia also asks for functions of EGL. Calling those crashes where the window system is X11.
        using var functions = GRGlInterface.CreateOpenGl(name => name.StartsWith("egl") ? 0 : SDL_GL_GetProcAddress(name));
        // To fill paths with curves, Skia would use a large picture with four samples a pixel, which stalls a processor
        // that draws.
        var options = new GRContextOptions { AvoidStencilBuffers = DrawsInSoftware(gl) };
        var display = new Display(window, context, gl, GRContext.CreateGl(functions, options), hidden);
        if (hidden)
            display.TakeSize(width, height);
        else
            display.Measure();
        return display;
    }

    static bool DrawsInSoftware(GL gl) => softwareRenderers.Any(gl.GetStringS(StringName.Renderer).Contains);

    /// <summary>
    /// Shows an error in a window of its own, and waits until it is closed. It needs no display.
    /// </summary>
    /// <returns>Whether there was a screen to show it on.</returns>
    public static bool TellFault(string title, string text)
    {
        try
        {
            if (OperatingSystem.IsLinux())
                return FaultWindow.Show(title, text);
        }
        catch (Exception error) when (error is DllNotFoundException or TypeInitializationException)
        {
            // What draws letters is missing itself. The system's own message box has only Latin ones.
            text = string.Join('\n', text.Split('\n').Where(static line => Ascii.IsValid(line))).Trim();
        }
        return SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);
    }

    /// <summary>Sets the icon by which the system shows the window in its lists.</summary>
    public void SetIcon(string file)
    {
        using var picture = SKBitmap.Decode(file,
            new SKImageInfo(IconSize, IconSize, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var icon = SDL_CreateSurfaceFrom(
            picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    /// <summary>Reads the next event of the window system; false when there is none.</summary>
    public bool TryNextEvent(out SDL_Event happened)
    {
        SDL_Event next;
        var any = SDL_PollEvent(&next);
        happened = next;
        if (any && next.Type == SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED && !IsHidden)
            Measure();
        return any;
    }

    public void Resize(int width, int height)
    {
        if (IsHidden)
        {
            TakeSize(width, height);
            return;
        }
        SDL_SetWindowSize(window, width, height);
        SDL_SyncWindow(window);
        Measure();
    }

    /// <summary>Lets the window fill the screen, or gives it its former size again.</summary>
    internal void ToggleFullScreen() =>
        SDL_SetWindowFullscreen(window, (SDL_GetWindowFlags(window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) == 0);

    /// <summary>
    /// Tells Skia that its copy of OpenGL's state is outdated. To be called after direct calls of OpenGL.
    /// </summary>
    public void ResetSkia() => Skia.ResetContext();

    public void Present()
    {
        if (!IsDrawn)
            return;
        IsDrawn = false;
        // Once the picture is on the screen, the content of its memory is undefined.
        if (wanted.Count > 0)
        {
            foreach (var pending in wanted)
                pending.Finish(new Texture(Capture()));
            wanted.Clear();
        }
        surface?.Canvas.Flush();
        Skia.Flush();
        if (!IsHidden)
            SDL_GL_SwapWindow(window);
        // Without a graphics card, Skia's caches lie in the program's own memory.
        if (IsSoftware)
            Skia.PurgeUnusedResources(milliseconds: 2000);
    }

    /// <summary>Whether the next frame must be drawn, because somebody has asked for its picture.</summary>
    internal bool IsWanted => wanted.Count > 0;

    /// <summary>Captures the next picture that the player sees.</summary>
    public Pending<Texture> CaptureNext()
    {
        var pending = new Pending<Texture>();
        wanted.Add(pending);
        return pending;
    }

    /// <summary>Captures the present picture, as long as nothing has been drawn for the next one.</summary>
    public SKImage Capture()
    {
        Surface.Canvas.Flush();
        Skia.Flush(submit: true, synchronous: true);
        // Skia would return its last snapshot again, unless it has drawn since.
        var picture = SKImage.Create(new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var pixels = picture.PeekPixels();
        Surface.ReadPixels(pixels.Info, pixels.GetPixels(), pixels.RowBytes, 0, 0);
        return picture;
    }

    public void Dispose()
    {
        surface?.Dispose();
        Skia.Dispose();
        Gl.Dispose();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        if (Current == this)
            current = null;
    }

    static SDL_Window* OpenWindow(string title, int width, int height, bool hidden)
    {
        var window = SDL_CreateWindow(title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL | (hidden
            ? SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_BORDERLESS
            : SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY));
        Check(window is not null, "open the window");
        return window;
    }

    /// <summary>
    /// Drops the focus events of a hidden window, after which the game would release whatever is pressed.
    /// </summary>
    static void ForgetFocus()
    {
        SDL_PumpEvents();
        SDL_FlushEvents((uint)SDL_EventType.SDL_EVENT_WINDOW_FIRST, (uint)SDL_EventType.SDL_EVENT_WINDOW_LAST);
    }

    static void Check(bool worked, string what)
    {
        if (!worked)
            throw new InvalidOperationException($"Cannot {what}: {SDL_GetError()}").Because(Hindrance.NoGraphics);
    }

    void Measure()
    {
        int width, height;
        SDL_GetWindowSizeInPixels(window, &width, &height);
        TakeSize(width, height);
    }

    void TakeSize(int width, int height)
    {
        if (width == Width && height == Height)
            return;
        Width = width;
        Height = height;
        if (IsHidden)
            ReservePicture();
        surface?.Dispose();
        surface = null;
        Guard.Raise(Resized);
    }

    /// <summary>Makes the picture of a hidden window, whose own memory may lose what is drawn.</summary>
    void ReservePicture()
    {
        if (Framebuffer == 0)
        {
            Framebuffer = Gl.GenFramebuffer();
            colors = Gl.GenRenderbuffer();
            depths = Gl.GenRenderbuffer();
        }
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, Framebuffer);
        Reserve(colors, InternalFormat.Rgba8, FramebufferAttachment.ColorAttachment0);
        Reserve(depths, InternalFormat.Depth24Stencil8, FramebufferAttachment.DepthStencilAttachment);
        ResetSkia();

        void Reserve(uint buffer, InternalFormat form, FramebufferAttachment part)
        {
            Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, buffer);
            Gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, form, (uint)Width, (uint)Height);
            Gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, part, RenderbufferTarget.Renderbuffer, buffer);
        }
    }

    SKSurface MakeSurface()
    {
        const uint rgba8 = 0x8058;
        using var target = new GRBackendRenderTarget(Width, Height, 0, 8, new GRGlFramebufferInfo(Framebuffer, rgba8));
        return SKSurface.Create(Skia, target, GRSurfaceOrigin.BottomLeft, SKColorType.Rgba8888);
    }
}
