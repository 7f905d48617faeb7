namespace Nerith.Server;

/// <summary>
/// The server says no. Whatever the call has changed so far is undone, and the player reads the text.
/// </summary>
public sealed class GameError(ErrorCode code, string text, ResStatusCode status = ResStatusCode.Error) : Exception(text)
{
    public ResStatusCode Status { get; } = status;

    public ErrorCode Code { get; } = code;

    /// <summary>What is written down all the same, once the call has been undone.</summary>
    public Action<Realm>? Remains { get; init; }

    /// <summary>A quantity that no game would ask for, or lists that do not fit together.</summary>
    public static GameError WrongCount() => new(ErrorCode.RequestParameterIsIncomplete, "個数が正しくありません");

    public static GameError NotOwned() => new(ErrorCode.InvalidInventoryOperation, "所持していません");
}
