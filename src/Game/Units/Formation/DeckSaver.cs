using Nerith.Networking;

namespace Nerith.UI;

/// <summary>Remembers which decks have been edited in <see cref="LocalUser"/>, and sends them to the server.</summary>
public sealed class DeckSaver
{
    readonly SortedSet<int> changed = [];
    readonly LocalUser user = LocalUser.Instance;

    /// <summary>Whether a deck waits to be sent. Edits of an earlier login are lost and don't count.</summary>
    public bool IsChange => changed.Count > 0 && user == LocalUser.Instance;

    public void MarkChanged(int deckNum) => changed.Add(deckNum);

    /// <summary>Notes that a deck needs no saving any more, because another request has sent it.</summary>
    public void MarkSaved(int deckNum) => changed.Remove(deckNum);

    /// <summary>
    /// Sends the edited decks one after another, and then runs the action; at once if there are none. A deck that is
    /// edited again before the answer has come is sent the next time. The calls go on when the screen closes.
    /// </summary>
    public void SendAPI(Action? responseAction = null, Action? failed = null)
    {
        if (!IsChange)
        {
            responseAction?.Invoke();
            return;
        }
        var deckNum = changed.Min;
        changed.Remove(deckNum);
        var rows = user.GetDeckCharactersByNumber(deckNum).Select(static row => row.Clone());
        API.DeckSet(rows, CharaMenuUtility.DeckPower(deckNum)).Failed(refusal =>
        {
            changed.Add(deckNum);
            failed?.Invoke();
            ResStatusHandler.SimpleFailed(refusal);
        }).Subscribe(request =>
        {
            user.Learn(request.Response);
            Achievement.Instance.AddMission(request.Response.MissionList);
            if (responseAction is not null)
                SendAPI(responseAction, failed);
        });
    }
}
