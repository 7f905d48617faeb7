using Nerith.Networking;

namespace Nerith.UI;

/// <summary>Remembers which decks have been edited in the player's mirror, and sends them to the server.</summary>
public sealed class DeckSaver
{
    readonly SortedSet<int> changed = [];
    readonly LocalUser user = LocalUser.Instance;

    /// <summary>Edits end with the login in whose mirror they were made.</summary>
    public bool IsChange => changed.Count > 0 && user == LocalUser.Instance;

    public void MarkChanged(int deckNum) => changed.Add(deckNum);

    /// <summary>Another request has taken the deck along.</summary>
    public void MarkSaved(int deckNum) => changed.Remove(deckNum);

    /// <summary>
    /// Sends what has changed, if anything, and then goes on. A deck counts as unchanged from the moment it is sent, so that an
    /// edit made before the answer is sent the next time. The call outlives the screen that made it.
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
