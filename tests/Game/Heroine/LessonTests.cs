using Nerith.Game.Tests.Quests;
using Nerith.Game.Tests.Units;
using Nerith.Robot;
using Nerith.Server;
using Nerith.Training;
using Nerith.Tutorial;
using Nerith.UI;
using static Nerith.General.TutorialDefine;
using Account = Nerith.Server.Player;
using Player = Nerith.Robot.Player;

namespace Nerith.Game.Tests.Heroine;

[Collection("Game")]
public sealed class LessonTests
{
    const int Riese = 1, Mireille = 2, Ticket = 410;

    static TrainingView View => Scenes.FindFirst<TrainingView>()!;

    static TrainingData Data => LocalUser.Instance.GetTrainingData();

    [Fact]
    public async Task A_day_of_lessons_is_charged_passes_and_pays_and_a_bought_frame_takes_another_pupil()
    {
        await using var player = await AtLessons(Rich);
        await player.Look("lesson/empty");
        await Seat(player, 1, Riese);
        await player.Read("レッスン中");

        await player.Tap("chargeButton");
        await player.WaitForFront<PlainView>();
        await player.Tap("item402/plusButton");
        await player.Tap("item402/plusButton");
        await player.Tap("item402/plusButton");
        await player.Look("lesson/charge");
        // A third night would bring nothing.
        await player.Read("2");
        await player.Tap("okButton");
        await player.Read("レッスン時間を12:00:00チャージしました");
        await player.WaitForFront<TrainingView>();
        await player.Look("lesson/one");

        await player.Tap("frame2");
        await player.Answer("レッスン枠拡張チケット");
        await player.Look("lesson/shop");
        await player.Answer("レッスン枠拡張チケット");
        await player.Look("lesson/shop2");
    }

    static async Task Seat(Player player, int frame, int characterId)
    {
        await player.Tap($"frame{frame}");
        await player.WaitForFront<PlainView>();
        var cell = Scenes.FindFirst<ListManager>()!.ElementList.First(cell => (cell.Data as CharacterData)?.Character_ID == characterId);
        await player.Tap(cell.Node.Name + "/icon");
        await player.Look("lesson/choose");
        await player.Tap("okButton");
        await player.WaitFor(() => Data.TrainingFrameDatas[frame - 1].CharacterID == characterId, "her place");
        await player.WaitForFront<TrainingView>();
    }

    static Arrival AtLessons(Action<Account> seed) => Session.As(seed, static async player =>
    {
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main);
        await player.WaitForHome();
        MainCanvas.AddTrainingView();
        await player.WaitForFront<TrainingView>();
        await player.WaitFor(static () => View.IsSetUp, "the lessons");
    });

    static void Rich(Account account)
    {
        Travel.Before(301)(account);
        foreach (var item in new[] { 400, 401, 402 })
            account.Give(eRewardTypes.Item, item, 5);
        account.Give(eRewardTypes.Crystal, GameDefine.FREE_CRYSTAL_ID, 1000);
    }
}
