using Nerith.Battle;
using static Nerith.General.ResumeSettings;

namespace Nerith.Game.Tests.Battle;

/// <summary>The robot's steps in a battle.</summary>
static class Fighting
{
    /// <summary>The quests with which <see cref="Begin"/> starts the story and the dungeons.</summary>
    public const int UsualQuest = 203, UsualFloor = 101;

    /// <summary>Game seconds within which a whole battle ends.</summary>
    const double LongestBattle = 600;

    public static BattleManager? Manager => Scenes.FindFirst<BattleManager>() is { Context: not null } manager ? manager : null;

    public static BattleContext Context => Manager!.Context;

    /// <summary>The heroine who waits for a command.</summary>
    public static ICharacterStatus Actor => ((CommandWanted)Manager!.Step!).Actor;

    public static bool IsOver => Manager?.Step is BattleWon or BattleLost;

    static Scenode? Guard => Scenes.FindNode("emphasis_touch_guard");

    static Scenode? Raised => Header.Instance.IsEmphasisButton ? Guard?.Children[^1] : null;

    static bool IsFree => Manager is { IsUserInput: true } && Guard is null && Dialog.Instance.DialogCount == 0;

    /// <summary>
    /// Starts a quest as its screen does: one of the story, the first of the experience dungeon, or the tower's first
    /// floor.
    /// </summary>
    public static void Begin(QuestType kind, int storyQuest = UsualQuest)
    {
        var chosen = ResumeSettings.Instance;
        chosen.questType.Value = kind;
        chosen.WorldMapEpisodeID.Value = storyQuest;
        chosen.DungeonQuestID.Value = UsualFloor;
        chosen.TowerQuestID.Value = MasterData.GetMTowerHierarchyAll().First().Id;
        QuestUtility.CoStartQuest();
    }

    /// <summary>Waits for a condition, and taps the panel of the mission away meanwhile.</summary>
    public static async Task Until(this TestPlayer player, Func<bool> condition, string what)
    {
        var usual = player.Patience;
        player.Patience = LongestBattle;
        while (!condition())
        {
            await player.WaitFor(() => condition() || IsAimShown(), what);
            if (!condition())
                await player.TapAt(667, 375);
        }
        player.Patience = usual;

        static bool IsAimShown() => Manager?.Context.Hud is { } hud && (hud.WaveView.IsUseUpdate || hud.WaveBossView.IsUseUpdate);
    }

    /// <summary>Waits until a command can be given. False if the battle has ended instead.</summary>
    public static async Task<bool> WaitForTurn(this TestPlayer player)
    {
        await player.Until(static () => Manager is { IsUserInput: true } || IsOver, "a heroine's turn");
        return !IsOver;
    }

    /// <summary>Taps "btnAttack", "skill1" to "skill3" or "btnAssist", and then the mark of a slot, or the first that is offered.</summary>
    public static async Task Command(this TestPlayer player, string button = "btnAttack", int? slot = null)
    {
        await player.WaitForTurn();
        var turn = Manager!.Step;
        await player.Tap(button);
        await player.Frames();
        // A second tap on the same command has already chosen the target.
        if (ReferenceEquals(Manager!.Step, turn))
            await player.Tap($"selectorPlates/target[{Context.Hud.Binding.Locator.Count(target => target.Index < slot)}]/body");
        await player.WaitFor(() => !ReferenceEquals(Manager!.Step, turn), "the command to be taken");
    }

    /// <summary>Attacks in every turn until the battle is decided.</summary>
    public static async Task FightToEnd(this TestPlayer player)
    {
        while (await player.WaitForTurn())
            await player.Command();
    }

    /// <summary>Follows the guide, and otherwise attacks, until the battle is decided.</summary>
    /// <param name="seen">Called with the name of each dialog and each highlighted control, while it is shown.</param>
    /// <param name="turn">Called in place of an attack in turns without a tutorial.</param>
    public static async Task FollowTutorials(this TestPlayer player, Func<string, Task>? seen = null, Func<Task>? turn = null)
    {
        for (var steps = 0; ; steps++)
        {
            Assert.True(steps < 200, $"The tutorials do not get past {Dialog.Instance.AddDialogPresenter?.Node ?? Raised}.");
            await player.Until(static () => IsOver || Dialog.Instance.DialogCount > 0 || Raised is not null || IsFree, "a tutorial");
            await player.Wait(0.6);
            if (IsOver)
                return;
            var shown = Dialog.Instance.AddDialogPresenter.Alive()?.Node ?? Raised;
            if (shown is not null && seen is not null)
                await seen(shown.Name);
            if ((shown?.FindBelow("closeButton") ?? Raised) is { ActiveInHierarchy: true, Transform: Quadnode control })
            {
                var middle = control.ToScreen(control.Rect.Center);
                await player.TapAt(middle.X, Canvas.Reference.Y - middle.Y);
            }
            else if (shown?.FindBelow("nextButton") is { ActiveInHierarchy: true })
                await player.Tap("nextButton");
            else if (shown is not null)
                await player.TapAt(900, 300);
            else if (IsFree)
                await (turn?.Invoke() ?? player.Command());
        }
    }

    /// <summary>Taps through the results until the battle's scene has closed.</summary>
    public static async Task LeaveBattle(this TestPlayer player)
    {
        for (var (battle, taps) = (Manager, 0); battle is { IsAlive: true }; taps++)
        {
            Assert.True(taps < 200, "The battle cannot be left by tapping.");
            await player.TapAt(1200, 690);
            await player.Wait(0.3);
        }
    }

    /// <summary>Checks that the camera is in the room that the stage keeps free. Outside, trees may hide the battle.</summary>
    public static void AssertInRoom()
    {
        var position = Context.Camera.Transform.Position;
        Assert.True(CameraRoom.Beyond(position) < CameraRoom.Margin, $"The camera stands at {position}, outside of its room.");
    }

    /// <summary>Writes moments of the running game to one sheet in build/pictures.</summary>
    public static async Task Film(this TestPlayer player, string name, int moments = 12, double every = 0.25, int columns = 4)
    {
        var width = 2000 / columns;
        using var sheet = new PictureGrid(moments, columns, width, width * 9 / 16);
        for (var moment = 0; moment < moments; moment++)
        {
            using var picture = await player.Picture(name);
            sheet.Add(picture, $"{moment * every:0.00} {Manager?.Step?.GetType().Name}");
            await player.Frames(Math.Max(0, (int)Math.Round(every * 30) - 1));
        }
        sheet.Save(name);
    }
}
