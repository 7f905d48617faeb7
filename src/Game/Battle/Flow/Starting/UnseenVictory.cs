using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;
using Nerith.Api.DataReward;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;
using static Nerith.General.ResumeSettings;

namespace Nerith.Battle;

/// <summary>
/// A victory, kept on the device until the player has left its results. If the game ends before that, the next login tells
/// what it has brought. If no answer has come to its report, the same call is sent once more: the server books the victory
/// if it has never heard of it, and never twice.
/// </summary>
/// <param name="Title">What the player is told was won.</param>
/// <param name="RunsLeft">How often the quest would still have repeated by itself.</param>
/// <param name="Spoils">What the server has answered; null until then.</param>
sealed record UnseenVictory(QuestType Kind, string Title, int RunsLeft, SentCall Report, Spoil[]? Spoils = null)
{
    const string Key = nameof(UnseenVictory);

    static GamePlayerPrefs Prefs => GamePlayerPrefs.Instance;

    /// <summary>Reports a victory, and keeps it.</summary>
    public static void Send(BattleData battle, IReport report)
    {
        var kind = QuestKind.Current;
        var unseen = new UnseenVictory(
            kind.Type, $"{kind.Name}\n{battle.questData.Title}".Trim(), Math.Max(QuestUtility.RunsLeft - 1, 0), report.Call);
        unseen.Save();
        report.Answer.Subscribe(answer => (unseen with { Spoils = Spoil.Of(kind.RewardsIn(answer)) }).Save(), static _ => { });
    }

    /// <summary>Keeps what a skip has brought, which the server has booked already.</summary>
    public static void Keep(QuestKind kind, int questId, IMessage answer) => new UnseenVictory(
        kind.Type, kind.Describe(new() { QuestId = questId }), RunsLeft: 0, new("", "", "", 0, ""),
        Spoil.Of(kind.RewardsIn(answer))).Save();

    public static void Forget()
    {
        if (!Prefs.HasKey(Key))
            return;
        Prefs.DeleteKey(Key);
        Prefs.Save();
    }

    /// <summary>
    /// Tells the player of the kept victory, if there is one, and reports it if that is still due. What it brought is shown
    /// on arrival at home or on the map. A victory that the server refuses is forgotten, but not if it could not judge it.
    /// </summary>
    public static Observable<Unit> Claim()
    {
        if (Read() is not { } kept)
            return Observable.ReturnUnit();
        var kind = QuestKind.Of(kept.Kind);
        var spoils = kept.Spoils is { } known
            ? Observable.Return(known)
            : kind.Repeat(kept.Report).Select(answer => answer is null ? [] : Spoil.Of(kind.RewardsIn(answer)));
        return spoils
            .Do(static brought => LocalUser.Instance.SetQuestRewards(brought.Select(static spoil => spoil.ToReward())))
            .SelectMany(_ => Dialog.Instance.AddConfirmDialog(Word.VICTORY_TITLE, kept.Describe()).Take(1))
            // The moves are those of the battle that was won. No other may go on with them.
            .Do(static _ => StoredMoves.Delete())
            .AsUnitObservable()
            .Do(onCompleted: static result =>
            {
                if (result.IsSuccess)
                    Forget();
            })
            .Catch(static (ResStatusException _) => Observable.Empty<Unit>())
            .DefaultIfEmpty();
    }

    static UnseenVictory? Read()
    {
        try
        {
            return Prefs.HasKey(Key)
                ? JsonSerializer.Deserialize(Prefs.GetString(Key), UnseenVictoryJson.Default.UnseenVictory)
                : null;
        }
        catch (JsonException error)
        {
            Log.Warn($"The last victory cannot be read: {error.Message}");
            Forget();
            return null;
        }
    }

    void Save() => Prefs.SetString(Key, JsonSerializer.Serialize(this, UnseenVictoryJson.Default.UnseenVictory));

    string Describe() => string.Format(Word.VICTORY_MESSAGE, Title, QuestKind.Of(Kind).RewardNote)
        + (RunsLeft > 0 ? string.Format(Word.VICTORY_RUNS_LEFT, RunsLeft) : "");
}

/// <summary>Something that a battle has brought.</summary>
sealed record Spoil(int Type, int Id, int Quantity)
{
    public static Spoil[] Of(IEnumerable<Reward> rewards) =>
        [.. rewards.Select(static reward => new Spoil(reward.RewardType, reward.RewardId, reward.Quantity))];

    public Reward ToReward() => new() { RewardType = Type, RewardId = Id, Quantity = Quantity };
}

/// <summary>The generated code that turns a kept victory into JSON.</summary>
[JsonSourceGenerationOptions(RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(UnseenVictory))]
sealed partial class UnseenVictoryJson : JsonSerializerContext;
