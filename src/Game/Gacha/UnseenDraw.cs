using Google.Protobuf;
using Nerith.Api.Gacha;
using Nerith.Networking;
using Offer = Nerith.Api.Gacha.Gacha;

namespace Nerith.Gacha;

/// <summary>
/// Stores a draw on the device until its result screen opens. If the game is closed before that, the next start shows
/// the draw, and the one after that once more.
/// </summary>
static class UnseenDraw
{
    const string Key = nameof(UnseenDraw), TriedKey = Key + "Tried", SeedKey = Key + "Seed", SentKey = Key + "Sent";

    /// <summary>From this the show chooses its colours, so that a draw that is shown again looks the same.</summary>
    public static int Seed => GamePlayerPrefs.Instance.GetInt(SeedKey);

    public static bool Exists => GamePlayerPrefs.Instance.HasKey(Key);

    /// <summary>Notes a draw before it is sent, in case its answer gets lost.</summary>
    public static void Note(SentCall call, GachaData.ApiGacha entry) => GamePlayerPrefs.Instance.SetString(SentKey,
        FormattableString.Invariant($"{call.Path} {call.Iv} {call.Time} {entry.Offer.ToByteString().ToBase64()}"));

    /// <summary>
    /// Fetches the prizes of a draw whose answer was lost. The call is repeated without its body: the server repeats its
    /// answer, or has never heard of the draw and then finds nothing that it could sell.
    /// </summary>
    public static Observable<Unit> Claim()
    {
        if (GamePlayerPrefs.Instance.GetString(SentKey).Split(' ') is not [var path, var iv, var time, var offer])
            return Observable.ReturnUnit();
        return new RequestObject<ResponseDraw>(new(path, "", iv, long.Parse(time), ""), ResponseDraw.Parser)
            .Failed(static header =>
            {
                if (header.ErrorCode == (int)ErrorCode.RequestParameterIsIncomplete)
                    GamePlayerPrefs.Instance.DeleteKey(SentKey);
            })
            .Answered(draw => Keep(draw, new(Offer.Parser.ParseFrom(ByteString.FromBase64(offer)), isDisable: false)))
            .DefaultIfEmpty();
    }

    /// <summary>
    /// Stores the prizes and the entry from which they were drawn, without the inventories, which the server sends
    /// again.
    /// </summary>
    public static void Keep(ResponseDraw draw, GachaData.ApiGacha entry)
    {
        var kept = new ResponseDraw { ResultList = { draw.ResultList }, GachaList = { entry.Offer } };
        GamePlayerPrefs.Instance.DeleteKey(SentKey);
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
