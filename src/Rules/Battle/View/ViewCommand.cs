using Nerith.Battle.Containers;

namespace Nerith.Battle;

/// <summary>
/// Something to be shown, as plain data. The rules change the units at once and return a tree of these commands. The
/// game plays it afterwards, which changes no unit.
/// </summary>
public interface IViewCommand;

/// <summary>Makes and joins commands for the display.</summary>
public static class ViewCommand
{
    /// <summary>Nothing to show.</summary>
    public static IViewCommand Null { get; } = new NullViewCommand();

    public static T AddTo<T>(this T command, MultipleViewCommand multiple) where T : IViewCommand
    {
        multiple.Add(command);
        return command;
    }

    public static ParallelViewCommand ToParallelViewCommand(this IEnumerable<IViewCommand> source) => new([.. source]);

    /// <summary>The commands of a tree that are not groups, in the order in which they were added.</summary>
    public static IEnumerable<IViewCommand> Leaves(this IViewCommand command) => command switch
    {
        NullViewCommand => [],
        MultipleViewCommand group => group.SelectMany(Leaves),
        EventBasedViewCommand events => events.Groups.SelectMany(static each => each.Commands.Leaves()),
        TimelineViewCommand timeline => timeline.Entries.SelectMany(static each => each.Command.Leaves()),
        _ => [command]
    };

    public sealed class NullViewCommand : IViewCommand
    {
        internal NullViewCommand() { }

        public override string ToString() => "NULL";
    }
}

/// <summary>A group of commands.</summary>
public abstract class MultipleViewCommand(ReadOnlySpan<IViewCommand> commands) : Array<IViewCommand>(commands), IViewCommand
{
    /// <summary>Leaves out the empty command and empty groups, so fill a group before adding it.</summary>
    public new void Add(IViewCommand command)
    {
        if (command is not (ViewCommand.NullViewCommand or MultipleViewCommand { Count: 0 }))
            base.Add(command);
    }
}

/// <summary>Commands that are played one after the other.</summary>
public sealed class SerialViewCommand(params ReadOnlySpan<IViewCommand> commands) : MultipleViewCommand(commands)
{
    public override string ToString() => $"[{string.Join(", ", this)}]";
}

/// <summary>Commands that are played all at once. The group ends with the last of them.</summary>
public sealed class ParallelViewCommand(params ReadOnlySpan<IViewCommand> commands) : MultipleViewCommand(commands)
{
    public override string ToString() => $"<{string.Join(", ", this)}>";
}

/// <summary>
/// Groups that wait for the events of a skill's show. A group is played each time its event is raised.
/// </summary>
public sealed class EventBasedViewCommand(PlaySkill eventSource) : IViewCommand
{
    readonly List<(int EventID, ParallelViewCommand Commands)> groups = [];

    public PlaySkill Source => eventSource;
    public IReadOnlyList<(int EventID, ParallelViewCommand Commands)> Groups => groups;

    public ParallelViewCommand? Find(int eventID)
    {
        foreach (var group in groups)
            if (group.EventID == eventID)
                return group.Commands;
        return null;
    }

    public void AddComand(int eventID, IViewCommand command)
    {
        if (Find(eventID) is { } group)
            group.Add(command);
        else
            groups.Add((eventID, new(command)));
    }
}

/// <summary>Commands that start so many seconds of game time after the group does.</summary>
public sealed class TimelineViewCommand : IViewCommand
{
    readonly List<(float Time, IViewCommand Command)> entries = [];

    public IReadOnlyList<(float Time, IViewCommand Command)> Entries => entries;

    public void Add(float time, IViewCommand command) => entries.Add((time, command));
}

/// <summary>Adds commands to a timeline.</summary>
public static class TimelineViewCommandExtensions
{
    public static T AddTo<T>(this T command, TimelineViewCommand timeline, float time) where T : IViewCommand
    {
        timeline.Add(time, command);
        return command;
    }
}
