using Nerith.Figures;
using Nerith.UI;

namespace Nerith.Home;

/// <summary>
/// Loads the home's files in the background: from the title's last steps on, while the scene changes, the server answers and
/// the top screen is laid out. They stay until the home is left.
/// </summary>
public sealed class HomePrefetch
{
    /// <summary>What is built from files of the program as soon as the home opens.</summary>
    static readonly string[] templates =
        [HomeManager.Template, AssetPath.VIEW_NEW + AssetPath.VIEW_HOME_TOP, Achievement.Template];

    /// <summary>The title's heroine, whose file is like those of the characters at home.</summary>
    const string Heroine = "Stages/heroine";

    /// <summary>The runtime counts how often code runs only after a moment in which no new code has run.</summary>
    static readonly TimeSpan betweenRehearsals = TimeSpan.FromSeconds(0.25);

    /// <summary>Begun once, as the program keeps the code that it has compiled.</summary>
    static readonly Lazy<Task> rehearsals = new(Rehearse);

    static readonly PerGame<HomePrefetch> instance = new(static () => new HomePrefetch());

    readonly AssetScope assets = new();
    readonly HashSet<string> begun = [];

    public static HomePrefetch Instance => instance.Value;

    /// <summary>
    /// Reads the home's templates in the background, while the title's opening plays. Later the game would have to wait
    /// for them, as characters and stage are being read at the same time. They stay until the home has opened.
    /// </summary>
    public static void ReadTemplates() => Task.Run(static () =>
    {
        foreach (var path in templates)
            Guard.Run(ReadTemplate, path);
        _ = rehearsals.Value;
    });

    public void Begin()
    {
        // The copy of the stage that comes with the program has no address.
        if (!ResourceLoader.IsFeatureLoad)
            Load<SceneTemplate>(HomeStageManager.Address);
        LoadCast();
    }

    /// <summary>
    /// Loads the characters who will stand on the terrace: the player's own, and the heroines who are not among them.
    /// Members whom the player has chosen for the home are only known after the server's first answer.
    /// </summary>
    public void LoadCast()
    {
        var own = HomeCharacterManager.UserPlacementList.Select(MasterData.GetMCharacter).OfType<MCharacter>().ToList();
        if (own.Count == 0)
            return;
        var guests = MasterData.GetMHeroineAll().Select(static heroine => heroine.Id)
            .Except(own.Select(static character => character.HeroineId))
            .Select(HeroineUtility.Dressed).Select(MasterData.GetMCharacter).OfType<MCharacter>();
        foreach (var character in own.Concat(guests).Take(MapLocator.CHARACTER_MAX))
        {
            Load<Scenode>(LiveFigure.AddressOf(character));
            Load<AnimatorController>(HomeCharacterManager.ControllerAddressOf(character.HeroineId));
        }
    }

    /// <summary>Releases everything, also what is still being loaded.</summary>
    public void End()
    {
        assets.Clear();
        begun.Clear();
    }

    /// <summary>Reads a heroine twice as a rehearsal, after which eight at once take a third of the work.</summary>
    static async Task Rehearse()
    {
        Guard.Run(static () => Assets.Rehearse<Model>(Heroine));
        await Task.Delay(betweenRehearsals);
        Guard.Run(static () => Assets.Rehearse<Model>(Heroine));
    }

    static void ReadTemplate(string path) => Assets.Load<Scenode>(path);

    void Load<T>(string address) where T : class
    {
        if (begun.Add(address))
            assets.Load<T>(address).Subscribe();
    }
}
