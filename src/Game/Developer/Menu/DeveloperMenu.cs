namespace Nerith.Developer;

/// <summary>
/// The menu of all tools. F12 opens it over the running game, and closes it again. Only development builds call <see
/// cref="Start"/>; without that, no key opens it.
/// </summary>
public sealed partial class DeveloperMenu : DebugWindow
{
    const Key Opens = Key.F12;
    const int Columns = 4;

    static readonly PerGame<bool> isAvailable = new(static () => false);

    readonly DebugRuntimeWindow rw = new(170, 40, 1000, 20);
    OptionPage? page;

    /// <summary>Whether this is a development build.</summary>
    public static bool IsAvailable => isAvailable.Value;

    /// <summary>Listens for the key until the engine is started anew.</summary>
    public static void Start()
    {
        if (IsAvailable)
            return;
        isAvailable.Value = true;
        Loop.On(Phase.Update, static () =>
        {
            if (Input.WentDown(Opens))
                Toggle();
        });
        // Another game of the same process may have begun to listen.
        ResourceLoader.OnStart -= NoteLoad;
        ResourceLoader.OnStart += NoteLoad;
    }

    static void NoteLoad(string path)
    {
        DebugLog.Log(LogMode.ResourceLoader, path);
        General.ResourceDevopt.Instance.Note(path);
    }

    static void Toggle()
    {
        if (Scenes.FindFirst<DeveloperMenu>() is { } open)
            open.Close();
        else
            Open<DeveloperMenu>();
    }

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window(page is null ? "Developer" : $"Developer - {page.Title}", Close))
            return;
        if (page is not null)
        {
            if (rw.Button("< All tools"))
                page = null;
            else
                page.Draw(rw);
            return;
        }
        Draw("Windows", Windows, static tool => tool.Name, Enter);
        Draw("Options", [.. Pages, .. OptionPage.Added], static page => page.Title, chosen => page = chosen);
        Draw("Test scenes", TestScenes, static tool => tool.Name, Enter);
    }

    void Enter(Tool tool)
    {
        Close();
        tool.Open();
    }

    void Draw<T>(string heading, IReadOnlyList<T> entries, Func<T, string> name, Action<T> choose)
    {
        rw.LabelField(heading);
        using var indent = rw.IndentScope();
        foreach (var line in entries.Chunk(Columns))
        {
            T? chosen = default;
            var isChosen = false;
            using (rw.HorizontalScope())
                for (var i = 0; i < Columns; i++)
                    if (i >= line.Length)
                        rw.LabelField("");
                    else if (rw.Button(name(line[i])))
                    {
                        chosen = line[i];
                        isChosen = true;
                    }
            if (isChosen)
                choose(chosen!);
        }
    }

    /// <summary>An entry of the menu and what it opens.</summary>
    public sealed record Tool(string Name, Action Open);
}
