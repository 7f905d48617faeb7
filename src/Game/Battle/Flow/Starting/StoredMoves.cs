using System.Text.Json;
using System.Text.Json.Serialization;
using Nerith.Quests;
using static Nerith.General.ResumeSettings;

namespace Nerith.Battle;

/// <summary>
/// What has been done in the running battle, in a file, so that the battle goes on from there after the game was closed.
/// </summary>
/// <param name="RunsLeft">How often the quest still repeats by itself, with this run.</param>
sealed record StoredMoves(QuestType Kind, int RunsLeft, BattleJournal Journal)
{
    const string Filename = "BattleMoves.json";

    /// <summary>Written after each command: a loss of power may take it, and then the battle begins anew.</summary>
    public static void Save(BattleJournal journal) =>
        new StoredMoves(QuestKind.Current.Type, QuestUtility.RunsLeft, journal).Write(isUrgent: false);

    /// <summary>Has the battle repeat no more if it is taken up after a restart.</summary>
    public static void EndRepetition()
    {
        if (Read() is { RunsLeft: > 0 } stored)
            (stored with { RunsLeft = 0 }).Write(isUrgent: true);
    }

    /// <summary>The moves of the last battle; null if there are none that can be read.</summary>
    public static StoredMoves? Read()
    {
        try
        {
            return SafeFile.Read(DataFolder.At(Filename)) is { } file
                ? JsonSerializer.Deserialize(file, StoredMovesJson.Default.StoredMoves)
                : null;
        }
        catch (JsonException error)
        {
            Log.Warn($"The moves of the last battle cannot be read: {error.Message}");
            return null;
        }
    }

    public static void Delete() => FileIO.Delete(Filename);

    void Write(bool isUrgent)
    {
        try
        {
            SafeFile.Write(DataFolder.At(Filename),
                JsonSerializer.SerializeToUtf8Bytes(this, StoredMovesJson.Default.StoredMoves), isUrgent);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The battle itself needs no file.
            Log.Warn($"The moves of the battle could not be written: {error.Message}");
        }
    }
}

/// <summary>The generated code that turns the moves of a battle into JSON.</summary>
[JsonSourceGenerationOptions(RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true)]
[JsonSerializable(typeof(StoredMoves))]
sealed partial class StoredMovesJson : JsonSerializerContext;
