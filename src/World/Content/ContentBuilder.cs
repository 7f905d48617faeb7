using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;

namespace Nerith.World.Content;

/// <summary>
/// Brings the built content in line with the authored: makes what is new or changed, on all cores, and removes what
/// nothing makes any more. A stamp beside the outputs of each step tells what it was made from.
/// </summary>
public sealed class ContentBuilder(string content, string build, Action<string> say)
{
    readonly string content = Path.GetFullPath(content);
    readonly string build = Path.GetFullPath(build);

    string Stamps => Path.Combine(build, ".stamps");

    /// <summary>Runs to the end even if steps fail, then throws with all their messages.</summary>
    public void Run(IReadOnlyList<IContentMaker> makers)
    {
        Directory.CreateDirectory(Stamps);
        var steps = (from maker in makers
                     let code = CodeHash.Of(maker)
                     from step in maker.Plan(content, build)
                     select (Step: step, Code: code, Stamp: StampOf(step))).ToList();
        RemoveOrphans(steps.Select(step => step.Stamp).ToHashSet(), steps.SelectMany(step => step.Step.Outputs).ToHashSet());

        var failures = new ConcurrentQueue<Exception>();
        Parallel.ForEach(Partitioner.Create(steps, EnumerablePartitionerOptions.NoBuffering), entry =>
        {
            try
            {
                MakeIfOld(entry.Step, entry.Code, entry.Stamp);
            }
            catch (Exception error)
            {
                failures.Enqueue(new InvalidOperationException($"{Short(entry.Step.Sources[0])}: {error.Message}", error));
            }
        });
        if (!failures.IsEmpty)
            throw new AggregateException(failures);
    }

    void MakeIfOld(ContentStep step, string code, string stamp)
    {
        var key = KeyOf(step, code);
        if (File.Exists(stamp) && File.ReadLines(stamp).First() == key && step.Outputs.All(File.Exists))
            return;
        // Without its stamp a half-made output counts as old.
        File.Delete(stamp);
        foreach (var output in step.Outputs)
            Directory.CreateDirectory(Path.GetDirectoryName(output)!);
        var clock = Stopwatch.StartNew();
        step.Make();
        File.WriteAllLines(stamp, [key, .. step.Outputs.Select(output => Path.GetRelativePath(build, output))]);
        say($"{Short(step.Sources[0])}  {clock.Elapsed.TotalSeconds:0.0} s");
    }

    void RemoveOrphans(HashSet<string> stamps, HashSet<string> outputs)
    {
        foreach (var stamp in Directory.GetFiles(Stamps).Where(file => !stamps.Contains(file)))
        {
            foreach (var output in File.ReadLines(stamp).Skip(1).Select(path => Path.Combine(build, path)))
                if (!outputs.Contains(output))
                    File.Delete(output);
            File.Delete(stamp);
        }
    }

    string StampOf(ContentStep step) =>
        Path.Combine(Stamps, Path.GetRelativePath(build, step.Outputs[0]).Replace(Path.DirectorySeparatorChar, '~'));

    string Short(string path) => Path.GetRelativePath(content, path);

    static string KeyOf(ContentStep step, string code)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.UTF8.GetBytes(code));
        foreach (var source in step.Sources)
            hash.AppendData(SHA256.HashData(File.ReadAllBytes(source)));
        return Convert.ToHexString(hash.GetHashAndReset());
    }
}
