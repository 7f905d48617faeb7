using Google.Protobuf;
using Nerith.Api.Gacha;

namespace Nerith.Gacha;

/// <summary>
/// The draw whose prizes the player has not seen yet. It stays on the device until its result opens, so that a game that was
/// closed meanwhile shows it at the next start.
/// </summary>
static class UnseenDraw
{
    const string Key = nameof(UnseenDraw);

    public static bool Exists => GamePlayerPrefs.Instance.HasKey(Key);

    /// <summary>Keeps the prizes, and the entry from which they were drawn. What the player owns is the server's to tell.</summary>
    public static void Keep(ResponseDraw draw, GachaData.ApiGacha entry)
    {
        var kept = new ResponseDraw { ResultList = { draw.ResultList }, GachaList = { entry.Offer } };
        GamePlayerPrefs.Instance.SetString(Key, kept.ToByteString().ToBase64());
    }

    public static void Forget()
    {
        GamePlayerPrefs.Instance.DeleteKey(Key);
        GamePlayerPrefs.Instance.Save();
    }

    /// <summary>Gives the draw once: one that cannot be shown must not stand in the way of every start.</summary>
    public static ResponseDraw? Take()
    {
        if (!Exists)
            return null;
        var kept = GamePlayerPrefs.Instance.GetString(Key);
        Forget();
        try
        {
            return ResponseDraw.Parser.ParseFrom(ByteString.FromBase64(kept)) is { GachaList: [_], ResultList: [_, ..] } draw ? draw : null;
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            Log.Warn($"The draw that was not seen yet cannot be read: {error.Message}");
            return null;
        }
    }
}
