using Nerith.ADV;
using Nerith.Home;
using Nerith.Robot;
using Nerith.Server;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.TutorialDefine;
using Account = Nerith.Server.Player;
using Player = Nerith.Robot.Player;

namespace Nerith.Game.Tests.Quests;

/// <summary>Players who have come some way in the quests, and the steps that they take on a map.</summary>
static class Travel
{
    public static QuestStrip Strip => MainCanvas.Instance.GetTopContentView()!.Node.Below<QuestStrip>()!;

    public static SwitchMode LookOf(int questId) => Strip.Find(questId)!.SwitchMode;

    public static bool IsInMiddle(int questId) =>
        MathF.Abs(((Quadnode)Strip.Find(questId)!.Transform).ToScreen(default).X - Canvas.Reference.X / 2) < 1;

    /// <summary>
    /// She has cleared the quests of a kind below an id, with one to three stars each, and has heard all the guide's
    /// lessons.
    /// </summary>
    public static Action<Account> Before(int questId, BattleCategory category = BattleCategory.MainQuest,
        bool isHard = false) => account =>
    {
        foreach (var quest in Server.Quest.All(account.Realm.Master, category).Where(quest => quest.Id < questId))
            if (isHard || quest is not MainStoryQuest { IsHard: true })
            {
                account.Enter(quest).Clears = 1;
                account.Enter(quest).Stars.UnionWith(Enumerable.Range(0, 3 - quest.Id % 3));
            }
        foreach (var step in Enum.GetValues<eTutorialIds>())
            account.Pass(step);
    };

    public static Arrival OnStoryMap(Action<Account> seed, int chapter = 0) =>
        Session.In(LevelManager.SceneType.Quest, seed, arguments =>
        {
            ResumeSettings.Instance.WorldMapChapterID.Value = chapter;
            arguments.AddMainQuest();
        });

    public static Arrival OnEventMap(int eventId, Action<Account> seed) =>
        Session.In(LevelManager.SceneType.Quest, seed, arguments =>
        {
            ResumeSettings.Instance.EventID.Value = eventId;
            TutorialFlag.Instance.SaveFlag(TutorialFlag.Local_Flag.LIMITED_QUEST_FIRST, eventId);
            arguments.AddEventQuest();
        });

    public static Task WaitForFront<T>(this Player player) where T : UIView => player.WaitFor(
        static () => !Loading.IsShown
            && MainCanvas.Instance.CurrentView is T { IsOpen: true, IsAnimation: false }, typeof(T).Name);

    /// <summary>Reads the scenario that is about to begin, and tells what it was started with.</summary>
    public static async Task<ScenarioData> ReadScenario(this Player player)
    {
        await player.WaitFor(static () => ADVCmds.Reference?.Share.ScenarioData is not null && !Story.HasEnded, "a scenario");
        var start = Story.Host.Share.ScenarioData!;
        await player.ReadToEnd();
        return start;
    }

    /// <summary>
    /// Taps through the guide's lines, her pages and plain notices until no dialog is left; these words must be among them.
    /// </summary>
    public static async Task HearGuide(this Player player, params string[] words)
    {
        var heard = new List<string>();
        for (var taps = 0; ; taps++)
        {
            Assert.True(taps < 100, "The dialogs do not end.");
            await player.Wait(0.7);
            if (Dialog.Instance.DialogCount == 0)
                break;
            heard.AddRange(player.Texts());
            var button = ((string[])["closeButton", "nextButton", "btnOk"]).FirstOrDefault(player.CanTap);
            await (button is null ? player.TapAt(900, 300) : player.Tap(button));
        }
        Assert.All(words, word => Assert.Contains(heard, text => text.Contains(word)));
    }

    public static Task<List<string>> ObeyGuide(this Player player, eTutorialIds until) =>
        player.ObeyGuide(() => TutorialFlag.Instance.IsFlag(until));

    /// <summary>Reads whatever opens by itself and presses whatever is pointed at. Tells the names of the latter.</summary>
    /// <param name="tapsOn">While nothing of the kind shows, she taps where results have their main button.</param>
    public static async Task<List<string>> ObeyGuide(this Player player, Func<bool> until, bool tapsOn = false)
    {
        var pointed = new List<string>();
        for (var turn = 0; !until(); turn++)
        {
            Assert.True(turn < 400, $"The guide leads no further than {pointed.LastOrDefault()}, on {MainCanvas.Instance.CurrentView}.");
            await player.Wait(0.4);
            if (await player.Heed(pointed) || Loading.IsShown)
                continue;
            if (ADVCmds.Reference.Alive() is not null && !Story.HasEnded)
                await player.ReadToEnd();
            else if (MainCanvas.Instance.CurrentView is NoticeView or CampaignView or LoginBonusView or LoginBonusGetView)
                MainCanvas.Instance.CurrentView.Close();
            else if (player.CanTap("UI_sub_ST_CharaStrengtheningResult/closeButton"))
                await player.Tap("closeButton");
            else if (player.CanTap("drawControls/skipButton"))
                await player.Tap("drawControls/skipButton");
            else if (tapsOn)
                await player.TapAt(1200, 690);
        }
        return pointed;
    }

    /// <summary>Presses what the guide points at, or reads on in the dialog in front. False when there is neither.</summary>
    /// <param name="pointed">Gets the name of what she pointed at.</param>
    public static async Task<bool> Heed(this Player player, List<string>? pointed = null)
    {
        var raised = UIManager.Instance.Node.Tree().FirstOrDefault(static node =>
            node is { ActiveInHierarchy: true, Parent.Name: "emphasis_touch_guard" });
        if (Dialog.Instance.DialogCount > 0 && (raised is null || !UIManager.Instance.GetDialogCanvas().IsEmphasisButton()))
            await (((string[])["closeButton", "nextButton", "btnOk", "btnYes"]).FirstOrDefault(player.CanTap) is { } button
                ? player.Tap(button)
                : player.TapAt(900, 20));
        else if (raised?.Transform is Quadnode control && !Loading.IsShown)
        {
            pointed?.Add(raised.Name.Replace("(Clone)", ""));
            var middle = control.ToScreen(control.Rect.Center);
            await player.TapAt(middle.X, Canvas.Reference.Y - middle.Y);
        }
        else
            return false;
        return true;
    }

    /// <summary>Takes the picture of a screen that has come to rest, and in which every text can be read.</summary>
    public static async Task Behold(this Player player, string name)
    {
        await player.Wait(0.7);
        await player.Picture("quests/" + name);
        Assert.Empty(Legibility.Faults());
    }
}
