using System.Runtime.CompilerServices;

namespace Nerith.Battle;

/// <summary>Shows what the rules have decided. Each kind of command has its <see cref="CommandView{T}"/>.</summary>
public sealed class ViewCommandPlayer : IViewCommandPlayer
{
    static readonly Dictionary<Type, Type> kinds = typeof(CommandView).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && type.IsSubclassOf(typeof(CommandView)))
        .ToDictionary(CommandOf);

    // By identity: two blows of the same numbers are two commands.
    readonly ConditionalWeakTable<IViewCommand, CommandView> views = [];

    public static bool CanShow(Type command) => kinds.ContainsKey(command);

    public IEnumerator<Wait> Play(IViewCommand command, ViewCommandPlayState state)
    {
        using var plays = new Plays(this, state);
        plays.Start(command, null);
        yield return plays.Ended;
        state.Context.Effects.Alive()?.RefreshMarks();
    }

    /// <summary>The one view of a command, which lives as long as the command does.</summary>
    public CommandView ViewOf(IViewCommand command) => views.GetValue(command, Make);

    /// <summary>Has a command shown by a view of the caller's, such as a timeline made on the spot.</summary>
    public void Use(IViewCommand command, CommandView view) => views.AddOrUpdate(command, view.For(command, this));

    CommandView Make(IViewCommand command) => kinds.TryGetValue(command.GetType(), out var kind)
        ? ((CommandView)Activator.CreateInstance(kind)!).For(command, this)
        : throw new NotSupportedException($"Nothing shows a {command.GetType().Name}: write a CommandView<{command.GetType().Name}>.");

    static Type CommandOf(Type view) =>
        view.IsGenericType && view.GetGenericTypeDefinition() == typeof(CommandView<>)
            ? view.GenericTypeArguments[0]
            : CommandOf(view.BaseType!);
}

public interface IViewCommandPlayer
{
    /// <summary>
    /// Shows a tree of commands to its end. What needs no time costs no frame; stopping the routine stops all of it.
    /// </summary>
    IEnumerator<Wait> Play(IViewCommand command, ViewCommandPlayState state);
}

public enum ViewCommandPlayFilter { All, RequiredOnly }

/// <summary>What every command is given.</summary>
public readonly record struct ViewCommandPlayState(BattleContext Context, ViewCommandPlayFilter Filter = ViewCommandPlayFilter.All)
{
    /// <summary>Below an event group: the views that still have something to show, should their event not come again.</summary>
    internal List<CommandView>? Unfinished { get; init; }
}
