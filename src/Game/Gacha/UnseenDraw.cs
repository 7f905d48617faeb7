using Google.Protobuf;
using Nerith.Api.Gacha;

namespace Nerith.Gacha;

/// <summary>
/// Stores a draw on the device until its result screen opens. If the game is closed before that, the next start shows
/// the draw, and the one after that once more.
/// </summary>
static class UnseenDraw
{
    const string Key = nameof(UnseenDraw), TriedKey = Key + "Tried", SeedKey = Key + "Seed";

    /// <summary>From this the show chooses its colours, so that a draw that is shown again looks the same.</summary>
    public static int Seed => GamePlayerPrefs.Instance.GetInt(SeedKey);

    public static bool Exists => GamePlayerPrefs.Instance.HasKey(Key);

    /// <summary>
    /// Stores the prizes and the entry from which they were drawn, without the inventories, which the server sends
    /// again.
    /// </summary>
    public static void Keep(ResponseDraw draw, GachaData.ApiGacha entry)
    {
        var kept = new ResponseDraw { ResultList = { draw.ResultList }, GachaList = { entry.Offer } };
        GamePlayerPrefs.Instance.DeleteKey(TriedKey);
        GamePlayerPrefs.Instance.SetInt(SeedKey, Chance.Game.Range(0, int.MaxValue));
        GamePlayerPrefs.Instance.SetString(Key, kept.ToByteString().ToBase64());
    }

    public static void Forget()
    {
        GamePlayerPrefs.Instance.DeleteKey(Key);
        GamePlayerPrefs.Instance.DeleteKey(TriedKey);
        GamePlayerPrefs.Instance.Save();
    }

    /// <summary>
    /// Returns the stored draw. The second time it is deleted, so that one that cannot be shown does not block every start.
    /// </summary>
    public static ResponseDraw? Take()
    {
        if (!Exists)
            return null;
        var kept = GamePlayerPrefs.Instance.GetString(Key);
        if (GamePlayerPrefs.Instance.HasKey(TriedKey))
            Forget();
        else
            GamePlayerPrefs.Instance.SetInt(TriedKey, 1);
        try
        {
            var draw = ResponseDraw.Parser.ParseFrom(ByteString.FromBase64(kept));
            if (draw is { GachaList.Count: 1, ResultList.Count: > 0 })
                return draw;
        }
        catch (Exception error) when (error is FormatException or InvalidProtocolBufferException)
        {
            Log.Warn($"The draw that was not seen yet cannot be read: {error.Message}");
        }
        Forget();
        return null;
    }
}
