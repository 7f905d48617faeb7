using System.Text.Json;
using System.Text.Json.Serialization;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;
using static Nerith.General.ResumeSettings;

namespace Nerith.Battle;

/// <summary>
/// The report of a victory, kept on the device until the player has left its results. If the game ends before that, the
/// next login sends the same call once more: the server books the victory if it has never heard of it, and otherwise
/// repeats what it brought.
/// </summary>
/// <param name="Title">What the player is told was won.</param>
/// <param name="RunsLeft">How often the quest would still have repeated by itself.</param>
sealed record UnseenVictory(QuestType Kind, string Title, int RunsLeft, SentCall Report)
{
    const string Key = nameof(UnseenVictory);

    static GamePlayerPrefs Prefs => GamePlayerPrefs.Instance;

    public static void Keep(BattleData battle, SentCall report)
    {
        var kind = QuestKind.Current;
        var kept = new UnseenVictory(
            kind.Type, $"{kind.Name}\n{battle.questData.Title}".Trim(), Math.Max(QuestUtility.RunsLeft - 1, 0), report);
        Prefs.SetString(Key, JsonSerializer.Serialize(kept, UnseenVictoryJson.Default.UnseenVictory));
    }

    public static void Forget()
    {
        if (!Prefs.HasKey(Key))
            return;
        Prefs.DeleteKey(Key);
        Prefs.Save();
    }

    /// <summary>
    /// Reports the kept victory, if there is one, and tells the player. What it brought is shown on arrival at home or on
    /// the map. A victory that the server no longer knows is forgotten.
    /// </summary>
    public static Observable<Unit> Claim()
    {
        if (Read() is not { } kept)
            return Observable.ReturnUnit();
        return QuestKind.Of(kept.Kind).Repeat(kept.Report)
            .Do(LocalUser.Instance.SetQuestRewards)
            .SelectMany(static _ => LocalUser.Instance.Load(force: true))
            .SelectMany(_ => Dialog.Instance.AddConfirmDialog(Word.VICTORY_TITLE, kept.Describe()).Take(1))
            .AsUnitObservable()
            .Catch(static (Exception error) =>
            {
                Log.Warn($"The last victory could not be reported: {error.Message}");
                return Observable.Empty<Unit>();
            })
            .DefaultIfEmpty()
            .Do(static _ => Forget());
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

    string Describe() => string.Format(Word.VICTORY_MESSAGE, Title)
        + (RunsLeft > 0 ? string.Format(Word.VICTORY_RUNS_LEFT, RunsLeft) : "");
}

/// <summary>The generated code that turns a kept victory into JSON.</summary>
[JsonSourceGenerationOptions(RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(UnseenVictory))]
sealed partial class UnseenVictoryJson : JsonSerializerContext;
