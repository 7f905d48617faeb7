/*
 * Carries the status, tokens and error of an answer as one immutable value, so that a request
 * without an answer can be handled like one that failed on the server. WithoutAnswer builds such a
 * header with the Error status and a text for the player; codes other than the two for connections
 * become UnknownError and lose their detail.
 */
namespace Nerith.Networking;

/// <summary>The headers of a server's answer.</summary>
public readonly record struct ResponseHeader(
    int ResStatus,
    string? ResIv = null,
    string? ResAppToken = null,
    long Timestamp = 0,
    int ErrorCode = 0,
    string ErrorMsg = "",
    string? ErrorDetail = null)
{
    public bool IsSuccess => ResStatus == (int)ResStatusCode.Success;

    /// <summary>Stands for an answer that never came, for callers of requests that are tried only once.</summary>
    public static ResponseHeader WithoutAnswer(ErrorCode code, string detail) => code switch
    {
        General.ErrorCode.ConnectionTimeout => new((int)ResStatusCode.Error, "", "", 0, (int)code,
            "通信がタイムアウトしました。\n通信環境の良い環境でお試しください。\nタイトルに戻ります", detail),
        General.ErrorCode.ConnectionNotReachable => new((int)ResStatusCode.Error, "", "", 0, (int)code,
            "通信に失敗しました。\n通信環境の良い環境でお試しください。\nタイトルに戻ります", detail),
        _ => new((int)ResStatusCode.Error, "", "", 0, (int)General.ErrorCode.UnknownError, "通信に失敗しました。\nタイトルに戻ります", "")
    };

    /// <summary>
    /// ErrorMsg alone decides the form, even if ErrorCode is set. Neither form prints ResAppToken.
    /// </summary>
    public override string ToString() => string.IsNullOrEmpty(ErrorMsg)
        ? $"ResStatus {ResStatus}, ResIv: {ResIv}, TimeStamp: {Timestamp}"
        : $"ResStatus {ResStatus}, TimeStamp: {Timestamp}, ErrorCode: {ErrorCode}, ErrorMsg: {ErrorMsg}, ErrorDetail: {ErrorDetail}";
}
