using Nerith.Developer;

namespace Nerith;

/// <summary>
/// A log of its own for one thing that is being tried out, in the folder of the game's data. Only development builds
/// write it.
/// </summary>
public sealed class DebugLogFile : IDisposable
{
    StreamWriter? writer;

    public DebugLogFile() { }

    public DebugLogFile(string name) => Open(name);

    public void Open(string name)
    {
        Close();
        if (!DeveloperMenu.IsAvailable)
            return;
        var folder = Directory.CreateDirectory(DataFolder.At("Logs")).FullName;
        var file = string.Join('_', name.Split(Path.GetInvalidFileNameChars()));
        writer = new StreamWriter(Path.Combine(folder, $"{file}.log"), append: true);
    }

    public void WriteLine(string message) => writer?.WriteLine(message);

    public void Close()
    {
        writer?.Dispose();
        writer = null;
    }

    public void Dispose() => Close();
}
