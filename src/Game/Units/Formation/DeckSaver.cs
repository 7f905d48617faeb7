using Nerith.Networking;

namespace Nerith.UI;

/// <summary>
/// Sends each edited deck of <see cref="LocalUser"/> to the server at once, so that no edit is lost however the game
/// ends. Edits made while a call is on its way go together with the next one.
/// </summary>
public sealed class DeckSaver
{
    static readonly PerLogin<DeckSaver> instance = new(static () => new());

    readonly SortedSet<int> changed = [];
    readonly List<(Action? Saved, Action? Failed)> waiting = [];
    bool isSending;

    public static DeckSaver Instance => instance.Value;

    /// <summary>Whether the server may not have all decks yet as they are here.</summary>
    public bool IsChange => isSending || changed.Count > 0;

    /// <summary>Sends a deck that has been edited.</summary>
    /// <param name="saved">Runs when the server has the edit.</param>
    public void Save(int deckNum, Action? saved = null)
    {
        changed.Add(deckNum);
        SendAPI(saved);
    }

    /// <summary>Notes that a deck needs no saving any more, because another request has sent it.</summary>
    public void MarkSaved(int deckNum) => changed.Remove(deckNum);

    /// <summary>
    /// Runs the action when the server has all edits; at once if there are none. What it has refused is sent again.
    /// </summary>
    public void SendAPI(Action? responseAction = null, Action? failed = null)
    {
        if (!IsChange)
        {
            responseAction?.Invoke();
            return;
        }
        waiting.Add((responseAction, failed));
        if (!isSending)
            SendNext();
    }

    void SendNext()
    {
        if (changed.Count == 0)
        {
            Tell(static caller => caller.Saved);
            return;
        }
        var deckNum = changed.Min;
        changed.Remove(deckNum);
        isSending = true;
        var user = LocalUser.Instance;
        var rows = user.GetDeckCharactersByNumber(deckNum).Select(static row => row.Clone());
        API.DeckSet(rows, CharaMenuUtility.DeckPower(deckNum)).Failed(refusal =>
        {
            isSending = false;
            changed.Add(deckNum);
            Tell(static caller => caller.Failed);
            ResStatusHandler.SimpleFailed(refusal);
        }).Subscribe(request =>
        {
            isSending = false;
            user.Learn(request.Response);
            Achievement.Instance.AddMission(request.Response.MissionList);
            SendNext();
        });
    }

    void Tell(Func<(Action? Saved, Action? Failed), Action?> outcome)
    {
        var callers = waiting.ToList();
        waiting.Clear();
        callers.ForEach(caller => outcome(caller)?.Invoke());
    }
}
