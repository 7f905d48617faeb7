using SkiaSharp;

namespace Nerith.Engine;

/// <summary>
/// A picture for both the interface, as a Skia image, and the 3D renderer, as an OpenGL texture. Each form is made when
/// it is first asked for.
/// </summary>
public class Texture : IDisposable
{
    internal const int AllHalvings = 16;

    /// <summary>
    /// The longest side of a picture in pixels. Graphics cards take no larger ones, and a small file can claim a size
    /// for which no memory suffices.
    /// </summary>
    const int LongestSide = 16384;

    /// <summary>The number of pixels from which on a picture is large: decoded, it takes a megabyte and more.</summary>
    const int ManyPixels = 512 * 512;

    SKImage? image, packed, undecoded;
    Task<SKImage?>? unpacking;
    Task<Mipmaps?>? prepared;
    int halvings = AllHalvings;
    AssetFile? source;
    uint id;
    readonly bool ownsId;

    public Texture(SKImage image) => (this.image, Width, Height, ownsId) = (image, image.Width, image.Height, true);

    /// <summary>
    /// For a derived class that owns an OpenGL texture, which it names with <see cref="Show(uint,int,int)"/>.
    /// </summary>
    protected Texture() { }

    public string Name { get; init; } = "";

    public int Width { get; protected set; }

    public int Height { get; protected set; }

    /// <summary>Raised when something has been drawn into the texture, so that whoever shows it draws again.</summary>
    public event Action? Changed;

    public void MarkChanged() => Guard.Raise(Changed, this);

    /// <summary>The picture for the interface.</summary>
    public SKImage Image => image ??= Unpacked() ?? ReadAgain() ?? Drawn();

    /// <summary>The OpenGL texture for the 3D renderer.</summary>
    public virtual uint Id => id != 0 || !ownsId ? id : id = Upload();

    internal bool IsUploaded => id != 0;

    /// <summary>Whether the picture is only a file so far, and <see cref="DecodeAhead"/> has something to do.</summary>
    internal bool IsUndecoded => undecoded is not null;

    /// <summary>
    /// Reads a picture file, and decodes it now instead of when it is first drawn. On the game's thread, another thread
    /// does that, and whoever draws the picture meanwhile waits.
    /// </summary>
    public static Texture Decode(ReadOnlySpan<byte> file, string name = "") => Decode(file, name, mayWait: false);

    /// <param name="mayWait">Whether a large picture is decoded only when <see cref="DecodeAhead"/> is called.</param>
    static Texture Decode(ReadOnlySpan<byte> file, string name, bool mayWait)
    {
        var packed = Open(file, name);
        if (Loop.DrawsRarely || mayWait && packed.Width * packed.Height >= ManyPixels)
            return new Texture(packed) { Name = name, image = null, undecoded = packed };
        if (MainThread.IsCurrent)
            return new Texture(packed) { Name = name, image = null, unpacking = UnpackElsewhere(packed) };
        return new Texture(Unpack(packed) ?? throw Unreadable(name)) { Name = name };
    }

    internal static Texture Decode(AssetFile file)
    {
        using var content = file.ReadBriefly();
        // Templates that come with the program are those of menus, which are read ahead and may open much later, or never.
        var mayWait = Templates.IsReading && file is (ContentFile or PackedFile);
        var texture = Decode(content.Memory.Span, file.Path, mayWait);
        texture.source = file;
        return texture;
    }

    /// <summary>
    /// Begins to decode a picture that has waited, because something that shows it is switched on and will soon be drawn.
    /// </summary>
    internal void DecodeAhead()
    {
        if (undecoded is null || Loop.DrawsRarely)
            return;
        unpacking = UnpackElsewhere(undecoded);
        undecoded = null;
    }

    /// <summary>
    /// Releases the pixels of a picture from a file. They are read again when the picture is next drawn.
    /// </summary>
    public void Rest()
    {
        if (source is null || id != 0)
            return;
        image?.Dispose();
        image = null;
    }

    /// <summary>
    /// Reads a picture that the 3D renderer is likely to need. All the work on its pixels is done now, on the calling
    /// thread; once the renderer has them, only the file is kept.
    /// </summary>
    /// <param name="halvings">
    /// How many mipmap levels are made. In an atlas, smaller levels would mix neighbouring pictures.
    /// </param>
    internal static Texture DecodeForSurfaces(ReadOnlySpan<byte> file, string name, int halvings = AllHalvings)
    {
        var packed = Open(file, name);
        if (Loop.DrawsRarely)
            return new Texture(packed) { Name = name, halvings = halvings };
        using var content = packed.EncodedData;
        var levels = Mipmaps.Decode(content, halvings) ?? throw Unreadable(name);
        return new Texture(levels.ToImage())
        {
            Name = name,
            packed = packed,
            prepared = Task.FromResult<Mipmaps?>(levels),
            halvings = halvings
        };
    }

    /// <summary>Keeps only the file of a picture for surfaces that nothing has drawn yet.</summary>
    internal void Pack()
    {
        if (packed is null)
            return;
        image!.Dispose();
        image = packed;
        packed = null;
        Forget(prepared);
        prepared = null;
    }

    /// <summary>
    /// Releases the OpenGL texture of a picture for surfaces, of which the file is kept. It is made again when it is next
    /// drawn.
    /// </summary>
    internal void Unload()
    {
        if (id == 0 || image?.EncodedData is not { } file)
            return;
        file.Dispose();
        Display.Current?.Gl.DeleteTexture(id);
        id = 0;
    }

    /// <summary>Begins to decode the pixels again in the background. Whoever draws the picture meanwhile waits.</summary>
    internal void Unpack()
    {
        if (id != 0 || prepared is not null || image?.EncodedData is not { } file)
            return;
        prepared = Task.Run(() =>
        {
            using (file)
                return Mipmaps.Decode(file, halvings);
        });
    }

    /// <summary>A copy of the present picture, which outlives the texture and may be used on any thread.</summary>
    public SKImage ToImage()
    {
        using var pixels = SKBitmap.FromImage(Image);
        pixels.SetImmutable();
        return SKImage.FromBitmap(pixels);
    }

    /// <summary>The texture as the content of a PNG file.</summary>
    public byte[] ToPng()
    {
        using var file = Image.Encode(SKEncodedImageFormat.Png, 100);
        return file.ToArray();
    }

    /// <summary>For the interface, the picture that was drawn into a derived class's OpenGL texture.</summary>
    private protected virtual SKImage Drawn() => throw new ObjectDisposedException($"The texture \"{Name}\"");

    protected void Show(uint texture, int width, int height)
    {
        image?.Dispose();
        image = null;
        id = texture;
        Width = width;
        Height = height;
    }

    /// <summary>Replaces the picture.</summary>
    protected void Show(SKImage picture)
    {
        if (id != 0)
            Display.Current?.Gl.DeleteTexture(id);
        Show(0, picture.Width, picture.Height);
        image = picture;
    }

    /// <summary>Releases the OpenGL texture in the next frame, once nothing refers to this object any more.</summary>
    ~Texture()
    {
        if (ownsId && id != 0)
            MainThread.Post(Dispose);
    }

    public virtual void Dispose()
    {
        image?.Dispose();
        undecoded?.Dispose();
        unpacking?.ContinueWith(static done => done.Result?.Dispose(), TaskContinuationOptions.OnlyOnRanToCompletion);
        packed?.Dispose();
        Forget(prepared);
        image = null;
        undecoded = null;
        packed = null;
        source = null;
        unpacking = null;
        prepared = null;
        if (ownsId && id != 0)
            Display.Current?.Gl.DeleteTexture(id);
        id = 0;
        GC.SuppressFinalize(this);
    }

    SKImage? ReadAgain()
    {
        if (source is null)
            return null;
        using var content = source.ReadBriefly();
        unpacking = Task.FromResult(SKImage.FromEncodedData(content.Memory.Span) is { } file ? Unpack(file) : null);
        return Unpacked();
    }

    SKImage? Unpacked()
    {
        if (undecoded is { } file)
        {
            undecoded = null;
            unpacking = Task.FromResult(Unpack(file));
        }
        if (unpacking is null)
            return null;
        var picture = unpacking.GetAwaiter().GetResult();
        unpacking = null;
        if (picture is not null)
            return picture;
        // An empty picture lets everything around it be drawn.
        Log.Error(Unreadable(Name));
        using var nothing = SKSurface.Create(new SKImageInfo(Width, Height));
        return nothing.Snapshot();
    }

    /// <remarks>Kept apart, as a method allocates for what it hands to another thread even when it returns before.</remarks>
    static Task<SKImage?> UnpackElsewhere(SKImage packed) => Task.Run(() => Unpack(packed));

    /// <summary>The decoded picture; null when the file is damaged behind its header.</summary>
    static SKImage? Unpack(SKImage packed)
    {
        using (packed)
            return packed.ToRasterImage(ensurePixelData: true);
    }

    static void Forget(Task<Mipmaps?>? levels) =>
        levels?.ContinueWith(static done => done.Result?.Dispose(), TaskContinuationOptions.ExecuteSynchronously);

    static SKImage Open(ReadOnlySpan<byte> file, string name) =>
        SKImage.FromEncodedData(file) is { Width: <= LongestSide, Height: <= LongestSide } picture
            ? picture
            : throw Unreadable(name);

    static InvalidDataException Unreadable(string name) => new($"\"{name}\" is not a picture that can be read.");

    uint Upload()
    {
        Unpack();
        using var levels = prepared?.GetAwaiter().GetResult() ?? Mipmaps.Of(Image, halvings);
        prepared = null;
        if (packed is not null)
        {
            image!.Dispose();
            image = packed;
            packed = null;
        }
        return levels.Upload(Display.Current!.Gl);
    }
}
