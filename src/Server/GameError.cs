namespace Nerith.Server;

/// <summary>A refusal. Whatever the call has changed so far is undone, and the player reads the text.</summary>
public sealed class GameError(ErrorCode code, string text, ResStatusCode status = ResStatusCode.Error) : Exception(text)
{
    public ResStatusCode Status { get; } = status;

    public ErrorCode Code { get; } = code;

    /// <summary>A change that is kept in spite of the refusal. It is made after the call has been undone.</summary>
    public Action<Realm>? KeptChange { get; init; }

    /// <summary>Refuses a quantity that the game never sends, or lists whose lengths don't match.</summary>
    public static GameError WrongCount() => new(ErrorCode.RequestParameterIsIncomplete, "個数が正しくありません");

    public static GameError NotOwned() => new(ErrorCode.InvalidInventoryOperation, "所持していません");
}
