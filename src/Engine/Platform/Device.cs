using System.Globalization;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Nerith.Engine;

/// <summary>Facts about the machine and its system.</summary>
public static class Device
{
    /// <summary>The manufacturer's name for the machine, or "PC" if the system does not give one.</summary>
    public static string Model { get; } = ReadLine("/sys/devices/virtual/dmi/id/product_name") ?? "PC";

    public static string System => RuntimeInformation.OSDescription;

    /// <summary>The version of OpenGL with its driver; empty where nothing is drawn.</summary>
    public static string Graphics => Display.Current?.Gl.GetStringS(StringName.Version) ?? "";

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20);

    public static int ProcessorCount => Environment.ProcessorCount;

    /// <summary>The clock rate of the processor; 0 where the system does not give it.</summary>
    public static int ProcessorMegahertz { get; } =
        int.TryParse(ReadLine("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq"), CultureInfo.InvariantCulture,
            out var kilohertz)
            ? kilohertz / 1000
            : 0;

    /// <summary>The free bytes on the disk that holds the game's data; −1 where the system does not give them.</summary>
    public static long FreeSpace => Disk();

    /// <summary>The function behind <see cref="FreeSpace"/>; tests put their own here.</summary>
    public static Func<long> Disk { get; set; } = AskFreeSpace;

    /// <summary>Whether the screen stays on while the player does nothing.</summary>
    public static bool KeepsScreenAwake
    {
        get;
        set
        {
            field = value;
            if (Display.Current is { IsHidden: false })
            {
                if (value)
                    SDL_DisableScreenSaver();
                else
                    SDL_EnableScreenSaver();
            }
        }
    }

    /// <summary>
    /// Opens a page outside the game, or throws: by default in the system's browser; tests put their own here.
    /// </summary>
    public static Action<string> Browser { get; set; } = static address =>
    {
        if (!SDL_OpenURL(address))
            throw new InvalidOperationException(SDL_GetError());
    };

    /// <summary>
    /// Shows a web page in the browser. Addresses may come from a server, and the system would start any program for
    /// them: only secure pages are opened, and those of a server on this machine.
    /// </summary>
    public static bool OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out var page)
            || page.Scheme != Uri.UriSchemeHttps && !(page.Scheme == Uri.UriSchemeHttp && page.IsLoopback))
        {
            // The rest of the address may identify the player, so it is not logged.
            Log.Warn($"\"{page?.Scheme}://{page?.Host}\" is not a secure web site and is not opened.");
            return false;
        }
        try
        {
            Browser(page.AbsoluteUri);
            return true;
        }
        catch (InvalidOperationException error)
        {
            Log.Warn($"The system opens no web pages: {error.Message}");
            return false;
        }
    }

    static long AskFreeSpace()
    {
        try
        {
            return Formats.Disk.FreeSpaceAt(Directory.CreateDirectory(DataFolder.Path).FullName);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return -1;
        }
    }

    static string? ReadLine(string path)
    {
        try
        {
            return File.ReadLines(path).FirstOrDefault()?.Trim();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }
}
