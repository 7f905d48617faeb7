using Nerith.Battle;
using Nerith.Makers.Movies;
using Nerith.Networking;
using Nerith.Server;
using SkiaSharp;
using static Nerith.General.GamePlayerPrefs;

namespace Nerith.Films;

/// <summary>
/// Records skills in the running game, with a server and a data folder of its own. It must stay on the thread that
/// opened it.
/// </summary>
sealed class SkillRecorder : IDisposable
{
    /// <summary>A movie plays in a window of half the screen's width, and is fetched when it is first seen.</summary>
    const int Width = 640, Height = 360, Quality = 55;

    /// <summary>The game's steps for each frame of a movie.</summary>
    const int StepsPerFrame = 2, StepsPerSecond = 30;

    /// <summary>
    /// The most steps to wait for something. Steps, not minutes, so that a busy machine only takes longer.
    /// </summary>
    const int Patience = 60_000;

    readonly DirectoryInfo device = Directory.CreateTempSubdirectory("films");
    readonly GameServer server;
    readonly Display display;

    public SkillRecorder()
    {
        DataFolder.Use(device.FullName);
        Typeface.PrefersShipped = true;
        Log.Sink = static (level, text) => Console.Error.Write(level == LogLevel.Error ? text + "\n" : "");
        server = Task.Run(static () => GameServer.Start(new ServerOptions(ContentFolder.Public))).Result;
        Environment.Server = server.Address;
        display = Display.Open("Films", Width, Height, hidden: true);
        Loop.Start();
        Loop.IsDrawing = false;
        var login = Routine.Start(LogIn());
        StepUntil(() => login.IsDone && ResourceLoader.IsLoadCatalog, "login");
    }

    /// <summary>Records a skill from beginning to end, without the battle's interface.</summary>
    public byte[] Film(SkillScene scene)
    {
        var manager = Enter(scene);
        var context = manager.Context;
        context.Hud.Node.GetOrAdd<CanvasGroup>().Alpha = 0;
        var user = context.Status.Friends.Statuses[0];
        Rehearsal.Use(manager, user.Skills.First(skill => skill.Data.SkillID == scene.Skill.Id), user);
        StepUntil(() => Playing(context) is not null, "show");

        var show = Playing(context);
        List<byte[]> frames = [];
        for (var step = 0; Playing(context) == show; step++)
        {
            Loop.IsDrawing = step % StepsPerFrame == 0;
            Loop.Step(1f / StepsPerSecond);
            if (!Loop.IsDrawing)
                continue;
            using var picture = display.Capture();
            using var frame = picture.Encode(SKEncodedImageFormat.Webp, Quality);
            frames.Add(frame.ToArray());
        }
        Loop.IsDrawing = false;
        return WebpWriter.Write(Width, Height, StepsPerSecond / StepsPerFrame, frames);
    }

    public void Dispose()
    {
        Loop.Stop();
        display.Dispose();
        Task.Run(() => server.DisposeAsync().AsTask()).Wait();
        device.Delete(recursive: true);
    }

    /// <summary>Opens the scene's battle and stops it where the player would choose.</summary>
    static BattleManager Enter(SkillScene scene)
    {
        var former = Scenes.FindFirst<BattleManager>();
        StoredBattle.Choose(BattleType.Normal, id: 0);
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Battle, new() { [BattleSceneManager.ProviderKey] = scene });
        StepUntil(() => Scenes.FindFirst<BattleManager>() is { IsUserInput: true } found && found != former, "battle");
        var manager = Scenes.FindFirst<BattleManager>()!;
        Rehearsal.TakeOver(manager);
        return manager;
    }

    static Director? Playing(BattleContext context) =>
        context.SkillObject.LastOrDefault().Alive()?.Get<Director>() is { State: DirectorState.Playing } director
            ? director : null;

    static IEnumerator<Wait> LogIn()
    {
        Instance.SetInt(ePlayerPrefsType.Quality, (int)QualityLevels.HIGH);
        yield return Wait.For(API.RegistCreateSmartphone("", "Films", isSkip: true)
            .Do(static request => Instance.SetString(ePlayerPrefsType.UserCode, request.Response.UserCode)));
        using var login = new DataLoader();
        yield return Wait.For(login.Load());
    }

    static void StepUntil(Func<bool> isThere, string what)
    {
        for (var left = Patience; !isThere(); Thread.Sleep(1))
        {
            if (left-- == 0)
                throw new TimeoutException($"The {what} does not come.");
            Loop.Step(1f / StepsPerSecond);
        }
    }
}
