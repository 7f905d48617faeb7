using System.Runtime.CompilerServices;

namespace Nerith.Battle;

/// <summary>Plays the commands of the rules. Each kind of command has its <see cref="CommandView{T}"/>.</summary>
public sealed class ViewCommandPlayer : IViewCommandPlayer
{
    static readonly Dictionary<Type, Type> kinds = typeof(CommandView).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(CommandView)))
        .ToDictionary(CommandOf);

    // Keyed by reference, because two equal blows are still two commands.
    readonly ConditionalWeakTable<IViewCommand, CommandView> views = [];

    internal static bool CanShow(Type command) => kinds.ContainsKey(command);

    public IEnumerator<Wait> Play(IViewCommand command, ViewCommandPlayState state)
    {
        using var plays = new Plays(this, state);
        plays.Start(command, null);
        yield return plays.Ended;
        state.Context.Effects.Alive()?.RefreshMarks();
    }

    /// <summary>The one view of a command, which lives as long as the command does.</summary>
    public CommandView ViewOf(IViewCommand command) => views.GetValue(command, Make);

    /// <summary>Lets the caller's own view show a command, in place of the one for its type.</summary>
    public void Use(IViewCommand command, CommandView view) => views.AddOrUpdate(command, view.For(command, this));

    CommandView Make(IViewCommand command) => kinds.TryGetValue(command.GetType(), out var kind)
        ? ((CommandView)Activator.CreateInstance(kind)!).For(command, this)
        : throw new NotSupportedException($"Nothing shows a {command.GetType().Name}: write a CommandView<{command.GetType().Name}>.");

    static Type CommandOf(Type view) =>
        view.IsGenericType && view.GetGenericTypeDefinition() == typeof(CommandView<>)
            ? view.GenericTypeArguments[0]
            : CommandOf(view.BaseType!);
}

/// <summary>Plays what the rules have decided. In tests, a battle can have another player.</summary>
public interface IViewCommandPlayer
{
    /// <summary>
    /// Plays a tree of commands to its end. Commands that need no time cost no frame. Stopping the routine stops the whole tree.
    /// </summary>
    IEnumerator<Wait> Play(IViewCommand command, ViewCommandPlayState state);
}

/// <summary>Whether all commands are played, or only those that the battle's display needs to be right.</summary>
public enum ViewCommandPlayFilter { All, RequiredOnly }

/// <summary>What a view is given to play its command.</summary>
public readonly record struct ViewCommandPlayState(BattleContext Context, ViewCommandPlayFilter Filter = ViewCommandPlayFilter.All)
{
    /// <summary>
    /// The views of an event group that still have something to show if their event does not come again. Null outside such
    /// groups.
    /// </summary>
    internal List<CommandView>? Unfinished { get; init; }
}
