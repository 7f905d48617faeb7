using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>Returns memory that the program no longer uses to the system.</summary>
public static class UnusedMemory
{
    /// <summary>
    /// The time after which a scene's first pictures are decoded and its shaders compiled, so that the memory for that
    /// can be returned too.
    /// </summary>
    static readonly TimeSpan firstPictures = TimeSpan.FromSeconds(2);

    /// <summary>Whether <see cref="ReturnEarly"/> has been called.</summary>
    static bool staysSmall;

    /// <summary>
    /// Releases unused assets, garbage, and the caches of the renderers. It takes a moment, and as long again at the
    /// beginning of the next frame.
    /// </summary>
    public static void Release()
    {
        Assets.ForgetUnused();
        EffectPictures.ForgetUnused();
        if (Display.Current is { IsSoftware: true })
            ShaderProgram.ForgetUnused();
        ReleaseGarbage();
        GC.WaitForPendingFinalizers();
        // Finalizers have posted the release of what is on the graphics card, which must come first.
        MainThread.Post(ReleaseDrawings);
    }

    /// <summary>
    /// Releases only garbage, such as what loading many files has left behind. It takes a moment, best while a loading screen is shown.
    /// A program that need not stay small keeps the memory for what it loads next.
    /// </summary>
    public static void ReleaseGarbage() => GC.Collect(GC.MaxGeneration,
        staysSmall ? GCCollectionMode.Aggressive : GCCollectionMode.Forced, blocking: true, compacting: staysSmall);

    static void ReleaseDrawings()
    {
        SKGraphics.PurgeAllCaches();
        Display.Current?.Skia.PurgeUnlockedResources(scratchResourcesOnly: false);
        if (Display.Current is { IsSoftware: true })
            Gpu.ForgetDeleted();
        Trim();
        Task.Delay(firstPictures).ContinueWith(static _ => Trim(), TaskScheduler.Default);
    }

    /// <summary>Returns memory that the C library has kept from freed pictures. It may be called on any thread.</summary>
    static unsafe void Trim()
    {
        var trim = Native("malloc_trim");
        if (trim != 0)
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }

    /// <summary>
    /// Limits the memory that the C library keeps for the threads that begin from now on. Each of dozens would soon
    /// hold megabytes.
    /// </summary>
    public static void KeepTogether()
    {
        const int mostArenas = -8;
        Set(mostArenas, 8);
    }

    /// <summary>
    /// Returns memory to the system as soon as it is free: large pictures, which the C library soon stops doing by itself, and what a
    /// release of garbage leaves. That takes a little time, and is for programs that must stay small.
    /// </summary>
    public static void ReturnEarly()
    {
        staysSmall = true;
        const int trimThreshold = -1, topPad = -2, mapThreshold = -3, megabyte = 1 << 20;
        Set(mapThreshold, megabyte);
        // It keeps as much free memory as frames need again and again.
        Set(trimThreshold, 4 * megabyte);
        Set(topPad, 3 * megabyte);
    }

    static unsafe void Set(int option, int value)
    {
        var set = Native("mallopt");
        if (set != 0)
            ((delegate* unmanaged<int, int, int>)set)(option, value);
    }

    /// <summary>The address of a function of the C library; 0 where there is none.</summary>
    internal static nint Native(string function) =>
        OperatingSystem.IsLinux()
        && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), function, out var found)
            ? found
            : 0;
}
