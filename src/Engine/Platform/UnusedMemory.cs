using System.Runtime.InteropServices;
using SkiaSharp;

namespace Nerith.Engine;

/// <summary>What the program holds without using it goes back to the system.</summary>
public static class UnusedMemory
{
    /// <summary>
    /// A scene's first pictures unpack, compile and read a lot. After so long that is over, and what it took can go back, too.
    /// </summary>
    static readonly TimeSpan firstPictures = TimeSpan.FromSeconds(2);

    /// <summary>
    /// Gives back unused assets, garbage, and what the drawing has kept for later. It takes a moment, and as long again at the
    /// beginning of the next frame.
    /// </summary>
    public static void Release()
    {
        Assets.ForgetUnused();
        if (Display.Current is { IsSoftware: true })
            ShaderProgram.ForgetUnused();
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        GC.WaitForPendingFinalizers();
        // Finalizers have posted the end of what was on the graphics card, and that comes first.
        MainThread.Post(ReleaseDrawings);
    }

    static void ReleaseDrawings()
    {
        SKGraphics.PurgeAllCaches();
        Display.Current?.Skia.PurgeUnlockedResources(scratchResourcesOnly: false);
        if (Display.Current is { IsSoftware: true })
            Gpu.ForgetDeleted();
        Trim();
        Task.Delay(firstPictures).ContinueWith(static _ => Trim(), TaskScheduler.Default);
    }

    /// <summary>This C library keeps what pictures have freed until it is asked. Any thread may ask.</summary>
    static unsafe void Trim()
    {
        if (Native("malloc_trim") is not 0 and var trim)
            ((delegate* unmanaged<nuint, int>)trim)(0);
    }

    /// <summary>
    /// Has threads that begin from now on share what the C library keeps for them. By itself, each of dozens soon holds megabytes.
    /// </summary>
    public static void KeepTogether()
    {
        const int mostArenas = -8;
        Set(mostArenas, 8);
    }

    /// <summary>Has the C library give large pictures back to the system as they are freed; by itself it soon stops doing so.</summary>
    internal static void ReturnEarly()
    {
        const int trimThreshold = -1, topPad = -2, mapThreshold = -3, megabyte = 1 << 20;
        Set(mapThreshold, megabyte);
        // Of what it has free at its end it keeps as much as frames ask for again and again.
        Set(trimThreshold, 4 * megabyte);
        Set(topPad, 3 * megabyte);
    }

    static unsafe void Set(int option, int value)
    {
        if (Native("mallopt") is not 0 and var set)
            ((delegate* unmanaged<int, int, int>)set)(option, value);
    }

    /// <summary>A function of the C library; 0 where there is none.</summary>
    internal static nint Native(string function) =>
        OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), function, out var found) ? found : 0;
}
