using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>What the program holds without using it.</summary>
public static class Leftovers
{
    /// <summary>Gives back unused assets, garbage, and what the drawing has kept for later. It takes a moment.</summary>
    public static void Release()
    {
        Assets.ForgetUnused();
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Display.Current?.Skia.PurgeUnlockedResources(scratchResourcesOnly: false);
        // This C library keeps what pictures have freed until it is asked.
        if (OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
            unsafe
            {
                ((delegate* unmanaged<nuint, int>)trim)(0);
            }
    }
}
