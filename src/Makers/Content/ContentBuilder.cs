using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Xml;
using Nerith.Makers.MasterData;

namespace Nerith.Makers.Content;

/// <summary>
/// Brings the built content in line with the authored: makes what is new or changed, on all cores, and removes what
/// nothing makes any more. A stamp beside the outputs of each step tells what it was made from.
/// </summary>
/// <param name="cache">A folder in which outputs are kept by what they were made from, for other checkouts to take.</param>
public sealed class ContentBuilder(string content, string build, Action<string> say, string? cache = null)
{
    readonly string content = Path.GetFullPath(content);
    readonly string build = Path.GetFullPath(build);

    /// <summary>
    /// Keeps existing pictures and films, even outdated ones. This saves minutes while somebody works on a figure.
    /// </summary>
    public bool KeepsPictures { get; init; }

    internal BuildProgress? Progress { get; init; }

    /// <summary>Whether further processes of this program may make pictures and films beside it.</summary>
    internal bool HasHelpers { get; init; }

    /// <summary>
    /// Runs the makers, phase by phase. A phase is completed even if steps fail; then all faults are thrown together.
    /// The files of phases without makers belong to another program and stay.
    /// </summary>
    public void Run(IReadOnlyList<IContentMaker> makers)
    {
        // Beside another build of the same folder, this one would take half-written files for finished.
        using var building = StepClaim.Take(Path.Combine(Directory.CreateDirectory(Path.Combine(build, ".stamps")).FullName, "build"),
            () => Progress?.Say("Waits for another build of the game's content."));
        foreach (var phase in makers.GroupBy(maker => maker.Phase).OrderBy(phase => phase.Key))
            Run(phase.Key, phase);
    }

    /// <summary>
    /// Makes steps of a phase in which another process is already busy. What fails here is left for that process, which
    /// tells of it.
    /// </summary>
    internal void Help(BuildPhase phase, IEnumerable<IContentMaker> makers, CancellationToken dismissal)
    {
        ForEach(phase, StepsOf(phase, makers.Where(maker => maker.Phase == phase)), hasHelpers: true, step =>
        {
            if (dismissal.IsCancellationRequested)
                return;
            using var claim = StepClaim.TryTake(step.Stamp);
            try
            {
                if (claim is not null)
                    MakeIfOld(step, isShared: true);
            }
            catch (Exception)
            {
                dismissal = new(canceled: true);
            }
        });
    }

    void Run(BuildPhase phase, IEnumerable<IContentMaker> makers)
    {
        var steps = StepsOf(phase, makers);
        RemoveOrphans(FolderOf(phase), [.. steps.Select(step => step.Stamp)],
            [.. steps.SelectMany(step => step.Step.Outputs).Select(Path.GetFullPath)]);

        var failures = new ConcurrentQueue<string>();
        Progress?.Begin(phase, steps.Count);
        using (var helpers = HasHelpers && phase is BuildPhase.Pictures or BuildPhase.Films ? new BuildHelpers(phase) : null)
        {
            var madeElsewhere = new ConcurrentQueue<StampedStep>();
            ForEach(phase, steps, helpers is not null, MakeUnlessClaimed);
            foreach (var step in madeElsewhere)
                using (StepClaim.Take(step.Stamp))
                    Make(step, null);

            void MakeUnlessClaimed(StampedStep step)
            {
                using var claim = helpers is null ? null : StepClaim.TryTake(step.Stamp);
                if (claim is null && helpers is not null)
                    madeElsewhere.Enqueue(step);
                else
                    Make(step, helpers);
            }
        }
        if (!failures.IsEmpty)
            throw new ContentException(failures);

        void Make(StampedStep step, BuildHelpers? helpers)
        {
            if (KeepsPictures && phase is BuildPhase.Pictures or BuildPhase.Collages or BuildPhase.Films
                && step.Step.Outputs.All(File.Exists))
                return;
            try
            {
                // The names of bundles follow from their content, so that packing cannot list all that it writes.
                var isMade = MakeIfOld(step, isShared: phase != BuildPhase.Packing, helpers);
                Progress?.Count(isMade);
            }
            catch (Exception error)
            {
                foreach (var fault in FaultText.Of(error, content, FileOf(step.Step)))
                    failures.Enqueue(fault);
            }
        }
    }

    static void ForEach(BuildPhase phase, List<StampedStep> steps, bool hasHelpers, Action<StampedStep> make)
    {
        // The running game belongs to one thread.
        if (phase == BuildPhase.Films)
            steps.ForEach(make);
        else
            Workers.ForEach(steps, make, most: hasHelpers ? BuildHelpers.StepsAtOnce : int.MaxValue);
    }

    List<StampedStep> StepsOf(BuildPhase phase, IEnumerable<IContentMaker> makers)
    {
        var planned = DateTime.UtcNow;
        List<StampedStep> steps =
        [
            .. from maker in makers
               let code = CodeHash.Of(maker)
               from step in PlanOf(maker)
               select new StampedStep(step, code, Path.Combine(FolderOf(phase), Built(step.Outputs[0]).Replace('/', '~')), planned)
        ];
        RequireOwnFiles(steps);
        return steps;
    }

    /// <summary>Windows and macOS take names that differ only by case for one: there, one output would overwrite the other.</summary>
    void RequireOwnFiles(List<StampedStep> steps)
    {
        var known = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (step, _, _, _) in steps)
            foreach (var output in step.Outputs)
                if (!known.TryAdd(output, output) && known[output] != output)
                    throw new ContentException([$"{FileOf(step)}: error: {Built(known[output])} and {Built(output)} "
                        + "would be one file on Windows and macOS; give one of them another name"]);
    }

    string FolderOf(BuildPhase phase) => Directory.CreateDirectory(Path.Combine(build, ".stamps", $"{phase}")).FullName;

    /// <summary>
    /// Asks a maker for its steps. A fault here ends the build at once: without the plan, orphaned files could not be
    /// told from others.
    /// </summary>
    List<ContentStep> PlanOf(IContentMaker maker)
    {
        try
        {
            return [.. maker.Plan(content, build)];
        }
        catch (Exception error) when (error is InvalidDataException or FormatException or JsonException or XmlException or IOException
            or MasterDataException)
        {
            throw new ContentException(FaultText.Of(error, content, content));
        }
    }

    /// <returns>Whether the step was out of date and has been run.</returns>
    bool MakeIfOld(StampedStep stamped, bool isShared, BuildHelpers? helpers = null)
    {
        var (step, code, stamp, planned) = stamped;
        var key = KeyOf(step, code);
        if (File.Exists(stamp) && File.ReadLines(stamp).FirstOrDefault() == key && step.Outputs.All(File.Exists))
            return false;
        // The stamp goes first, so that an output is made again if this step is interrupted.
        File.Delete(stamp);
        foreach (var output in step.Outputs)
            Directory.CreateDirectory(Path.GetDirectoryName(output)!);
        var clock = Stopwatch.StartNew();
        var shared = isShared && cache is not null ? new SharedOutputs(Path.Combine(cache, key), step.Outputs) : null;
        if (shared?.TryTake() != true)
        {
            helpers?.CountMade();
            step.Make();
            // The plan may have read a source that was edited since: then the key belongs to other outputs, and the
            // next build makes them.
            if (step.Sources.Any(source => WasEditedSince(source, planned)))
                return true;
            shared?.Give();
        }
        File.WriteAllLines(stamp, [key, .. step.Outputs.Select(Built)]);
        say($"{Path.GetRelativePath(content, FileOf(step))}  {clock.Elapsed.TotalSeconds:0.0} s");
        return true;
    }

    /// <summary>A time that is still to come says nothing: some other clock wrote it, and the file would be made anew by each build.</summary>
    static bool WasEditedSince(string file, DateTime time) =>
        File.GetLastWriteTimeUtc(file) is var edited && edited > time && edited <= DateTime.UtcNow;

    /// <summary>
    /// Removes the stamps of steps that no longer exist, and files that an earlier build made and this one does not.
    /// </summary>
    void RemoveOrphans(string folder, HashSet<string> stamps, HashSet<string> outputs)
    {
        // Claims may belong to a helper that outlives an interrupted build.
        foreach (var stamp in Directory.GetFiles(folder).Where(static file => !file.EndsWith(StepClaim.Ending, StringComparison.Ordinal)))
        {
            foreach (var output in File.ReadLines(stamp).Skip(1).Select(path => Path.GetFullPath(path, build)))
                if (!outputs.Contains(output) && File.Exists(output))
                    File.Delete(output);
            if (!stamps.Contains(stamp))
                File.Delete(stamp);
        }
    }

    string Built(string path) => Path.GetRelativePath(build, path).Replace('\\', '/');

    /// <summary>
    /// The authored file that a step is named after in messages. A step without one is named after its first output.
    /// </summary>
    string FileOf(ContentStep step) =>
        step.Sources is [var source, ..] && source.StartsWith(content, StringComparison.Ordinal) ? source : step.Outputs[0];

    string KeyOf(ContentStep step, string code)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        string[] words = [code, .. step.Facts, .. step.Sources.Select(Built), .. step.Outputs.Select(Built)];
        hash.AppendData(Encoding.UTF8.GetBytes(string.Join('\n', words)));
        foreach (var source in step.Sources)
            hash.AppendData(FileHash.Of(source));
        return Convert.ToHexString(hash.GetHashAndReset());
    }

    /// <summary>
    /// A step, the hash of its maker's code, the file that tells from what its outputs were made, and when planning began.
    /// </summary>
    sealed record StampedStep(ContentStep Step, string Code, string Stamp, DateTime Planned);
}
