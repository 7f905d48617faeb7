using Google.Protobuf;
using Nerith.Api.Training;
using Nerith.Training;
using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

/// <summary>A player's lessons as they stood at the last call.</summary>
[State("lessons")]
sealed class LessonBook
{
    public TrainingData Lessons { get; init; } = new() { AvarableFrame = LessonRules.FreeFrames };

    /// <summary>Frames whose character has left them with a reward that is still to be handed out.</summary>
    public List<TrainingFrameData> Owed { get; init; } = [];
}

/// <summary>
/// Characters train for pieces and their heroines' experience, by <see cref="LessonRules"/> on the server's clock.
/// </summary>
static class Lessons
{
    [Operation("api/training/get")]
    static ResponseGet Get(Player player, RequestGet request)
    {
        player.Train();
        return player.Report<ResponseGet>();
    }

    [Operation("api/training/charge")]
    static ResponseCharge Charge(Player player, RequestCharge request)
    {
        var lessons = player.Train();
        var ids = request.ItemIdList;
        var counts = request.ItemQuantityList;
        if (ids.Count != counts.Count || ids.Distinct().Count() < ids.Count || counts.All(static count => count == 0))
            throw GameError.WrongCount();
        var isBoosted = player.Realm.IsRunningUntil(player.User.AccelerationLimitAt);
        var most = LessonRules.MaxCharge(isBoosted);
        if (lessons.ChargedTime >= most)
            throw new GameError(ErrorCode.InvalidInventoryOperation, "これ以上チャージできません");

        var seconds = 0L;
        // The game names every item that it has offered, also those of which none was chosen.
        foreach (var (id, count) in ids.Zip(counts).Where(static pair => pair.Second != 0))
        {
            var item = player.Realm.Master.Rows<MTrainingItem>().FirstOrDefault(row => row.ItemId == id)
                ?? throw new GameError(ErrorCode.InvalidInventoryOperation, "このアイテムはレッスンに使えません");
            player.Take(eRewardTypes.Item, id, player.Times(count, 1));
            seconds += LessonRules.ChargeOf(item, count, isBoosted);
        }
        lessons.Charge(seconds, most);
        return player.Report<ResponseCharge>();
    }

    /// <summary>
    /// Seats characters in the frames. The game reads nothing but the frames from this answer, so rewards wait for the
    /// next one.
    /// </summary>
    [Operation("api/training/set_member")]
    static ResponseSetMember SetMember(Player player, RequestSetMember request)
    {
        var book = player.OpenLessons();
        var ids = request.CharacterIdList.Select(static id => Math.Max(id, 0)).ToList();
        if (ids.Count != book.Lessons.AvarableFrame)
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "レッスン枠の数が正しくありません");
        var pupils = ids.Where(static id => id > 0).ToList();
        if (pupils.Exists(id => player.Joined(id) is null))
            throw new GameError(ErrorCode.InvalidInventoryOperation, "所持していないキャラクターは配置できません");
        if (pupils.Select(player.HeroineOf).Distinct().Count() < pupils.Count)
            throw new GameError(ErrorCode.InvalidInventoryOperation, "同じヒロインを重複して配置することはできません");
        book.Owed.AddRange(book.Lessons.Seat(ids).Where(static frame => frame.ProgressCount >= LessonRules.RewardSpan));
        return player.Report<ResponseSetMember>();
    }

    [Listener]
    static void Tell(Player player, CameHome news)
    {
        var lessons = player.State<LessonBook>().Lessons;
        news.Answer.TrainingData = Describe(lessons);
        news.Answer.LastEnergyUpdateAt = lessons.StartTime;
    }

    /// <summary>The lessons as they stand now. Each ticket that the player holds opens a frame.</summary>
    static LessonBook OpenLessons(this Player player)
    {
        if (!player.HasUnlocked(eTutorialIds.LESSON_PREPARATION_14))
            throw new GameError(ErrorCode.InvalidInventoryOperation, "レッスンはまだ始められません");
        var book = player.State<LessonBook>();
        var tickets = player.Realm.Master.Rows<MItem>().Where(static item => item.Type == (int)eItemType.LessonLimitNormal)
            .Sum(item => player.Quantity(item.Id));
        book.Lessons.AvarableFrame = Math.Min(LessonRules.FreeFrames + tickets, LessonRules.MostFrames);
        book.Lessons.MoveTo(player.Realm.Now);
        return book;
    }

    /// <summary>The lessons as they stand now, after the rewards that are due have been handed out.</summary>
    static TrainingData Train(this Player player)
    {
        var book = player.OpenLessons();
        var completed = 0;
        foreach (var frame in book.Lessons.OccupiedFrames().Concat(book.Owed))
        {
            var rewards = frame.Collect();
            for (var i = 0; i < rewards; i++)
                player.Give(eRewardTypes.Fragment, frame.CharacterID,
                    player.Realm.Random.Range(LessonRules.LeastPieces, LessonRules.MostPieces + 1));
            if (rewards > 0)
                player.GainExp(player.Heroines.First(heroine => heroine.HeroineId == player.HeroineOf(frame.CharacterID)),
                    rewards * LessonRules.HeroineExp);
            completed += rewards;
        }
        book.Owed.Clear();
        if (completed > 0)
            player.Raise(new LessonsCompleted(completed));
        return book.Lessons;
    }

    static int HeroineOf(this Player player, int characterId) =>
        player.Realm.Master.Row<MCharacter>(characterId).HeroineId;

    static T Report<T>(this Player player) where T : IMessage<T>, ILessonAnswer, new()
    {
        var answer = player.Answer<T>();
        answer.TrainingData = Describe(player.State<LessonBook>().Lessons);
        answer.HeroineRewardList.Add(player.HeroineRewards());
        return answer;
    }

    static Api.Training.Training Describe(TrainingData lessons) => new()
    {
        ChargeLimitAt = lessons.StartTime + lessons.ChargedTime,
        FrameReleaseCnt = lessons.AvarableFrame,
        CharacterList =
        {
            lessons.TrainingFrameDatas.Take(lessons.AvarableFrame).Select(static frame =>
                new TrainingCharacter
                {
                    CharacterId = frame.CharacterID, PlayingSecond = (int)Math.Max(frame.ProgressCount, 0)
                })
        }
    };
}
