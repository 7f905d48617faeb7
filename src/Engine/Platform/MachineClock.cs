using System.Runtime.InteropServices;

namespace Nerith.Engine;

/// <summary>
/// The system's clock, with time stamps that nobody can set and that go on while the machine sleeps. Those of the
/// runtime stand still during a sleep, except on Windows.
/// </summary>
sealed partial class MachineClock : TimeProvider
{
    // CLOCK_BOOTTIME, and the CLOCK_MONOTONIC_RAW of macOS.
    const int LinuxClock = 7, MacClock = 4;
    const long NanosecondsASecond = 1_000_000_000;

    public static TimeProvider Instance { get; } = OperatingSystem.IsLinux() || OperatingSystem.IsMacOS()
        ? new MachineClock()
        : System;

    public override long TimestampFrequency => NanosecondsASecond;

    public override long GetTimestamp()
    {
        if (Read(OperatingSystem.IsLinux() ? LinuxClock : MacClock, out var time) != 0)
            throw new PlatformNotSupportedException("The system has no clock that runs during its sleep.");
        return time.Seconds * NanosecondsASecond + time.Nanoseconds;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int Read(int clock, out Reading time);

    readonly record struct Reading(nint Seconds, nint Nanoseconds);
}
