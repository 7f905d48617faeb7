using Google.Protobuf;
using Nerith.Networking;
using Nerith.Quests;
using Nerith.UI;

namespace Nerith.Battle;

/// <summary>Tells the player why the server has refused to start a battle, and leads to the map, the home screen or the title.</summary>
/// <param name="Terminate">Closes a battle of this mode that the server may have kept. Null for raids.</param>
/// <param name="QuestTitle">The title of the dialog if another quest is still open. Null in modes other than quests.</param>
sealed record StartRefusal(string Title, Func<Action<ResponseHeader>?, Observable<Unit>>? Terminate, string? QuestTitle = null)
{
    public static StartRefusal OfRaid { get; } = new(Word.ERROR_TITLE, null);

    public static StartRefusal OfMatch(int deckNo) => new(string.Format(Word.ERROR_TITLE_CODE, deckNo),
        Sending(() => API.PvPEnd((int)BattleEndType.ForceQuit, deckNo, seed: 0)));

    /// <param name="terminate">Makes the call that closes a battle of this kind.</param>
    public static StartRefusal OfQuest<T>(int battleId, int deckNo, Func<RequestObject<T>> terminate)
        where T : IMessage<T> => new(string.Format(Word.ERROR_TITLE_CODE, $"{battleId}:{deckNo}"),
            Sending(terminate), QuestKind.Current.OpenQuestTitle);

    public IEnumerator<Wait> Settle(ResponseHeader header)
    {
        StoredBattle.IsResumed = false;
        QuestUtility.EndAutoQuest();
        return header.ErrorCode == (int)ErrorCode.QuestAlreadyStarted && QuestTitle is not null
            ? CloseQuest(header, QuestTitle)
            : Leave(header);
    }

    static Func<Action<ResponseHeader>?, Observable<Unit>> Sending<T>(Func<RequestObject<T>> terminate)
        where T : IMessage<T> =>
        failed => (failed is null ? terminate() : terminate().Failed(failed)).AsUnitObservable();

    static void ToHome() =>
        LevelManager.Instance.ChangeTo(LevelManager.SceneType.Main, Reveal, null);

    static void Reveal() => Fade.Instance.FadeOut().Subscribe();

    IEnumerator<Wait> CloseQuest(ResponseHeader header, string title)
    {
        yield return Dialog.WaitForNotice(title, header.ErrorMsg);
        ResponseHeader? refusal = null;
        yield return Wait.For(Terminate!(failure => refusal = failure));
        if (refusal is null)
        {
            ToHome();
            yield break;
        }
        yield return Dialog.WaitForNotice(title, refusal.Value.ErrorMsg);
        LevelManager.Instance.ResetToFirstScene();
    }

    IEnumerator<Wait> Leave(ResponseHeader header)
    {
        switch ((ErrorCode)header.ErrorCode)
        {
            case ErrorCode.BattleDataNotFound or ErrorCode.BattleUserDataNotFound:
                yield return Dialog.WaitForNotice(Title, header.ErrorMsg + "\nマイホームに戻ります。");
                ToHome();
                break;
            case ErrorCode.InvalidBattleEnd or ErrorCode.InvalidBattleStart:
                yield return Dialog.WaitForNotice(Title, header.ErrorMsg + "\nワールドマップに戻ります。");
                var isClosed = Terminate is null;
                if (Terminate is not null)
                    yield return Wait.For(Terminate(null).Do(_ => isClosed = true));
                if (isClosed && Terminate is not null)
                    yield return Dialog.WaitForNotice(Title, "バトルを強制終了しました。");
                if (isClosed)
                    QuestUtility.LoseBattle(Reveal);
                break;
            default:
                yield return Dialog.WaitForNotice(Title, header.ErrorMsg + "\nタイトルに戻ります。");
                LevelManager.Instance.ResetToFirstScene();
                break;
        }
    }
}
