using Nerith.Api.DataUserDeck;
using Nerith.Api.Deck;
using static Nerith.General.TutorialDefine;

namespace Nerith.Server;

public sealed record DeckSaved(int DeckNo, int Power) : Announcement;

/// <summary>The player's five parties.</summary>
static class Decks
{
    [Operation("api/deck/set")]
    static ResponseSet Set(Player player, RequestSet request)
    {
        player.SaveDeck(request.DeckList);
        var answer = player.Answer<ResponseSet>();
        answer.DeckSet = new DeckSet { DeckList = { player.Decks } };
        answer.TutorialFlags = (int)player.User.TutorialFlags;
        return answer;
    }

    /// <summary>
    /// Replaces one whole deck and returns its number. Its power is counted here, whatever score the game names.
    /// </summary>
    public static int SaveDeck(this Player player, IEnumerable<Deck> rows)
    {
        var sent = rows.OrderBy(static row => row.Idx).ToList();
        var kept = player.Decks.Where(row => row.DeckNo == sent.FirstOrDefault()?.DeckNo).ToList();
        if (kept.Count == 0 || !sent.Select(PositionOf).SequenceEqual(kept.Select(PositionOf)))
            throw new GameError(ErrorCode.RequestParameterIsIncomplete, "パーティの指定が正しくありません");
        if (player.Units.FaultOf(sent) is { } fault)
            throw new GameError(ErrorCode.InvalidInventoryOperation, TextOf(fault));

        foreach (var (row, wished) in kept.Zip(sent))
            foreach (var slot in DeckSlot.All)
                slot.Set(row, Math.Max(slot.Get(wished), 0));
        player.Raise(new DeckSaved(kept[0].DeckNo, player.Units.Power(kept)));
        return kept[0].DeckNo;
    }

    /// <summary>A newcomer learns to form a party after making a character grow.</summary>
    [Listener]
    static void EndTutorial(Player player, DeckSaved news)
    {
        if (player.HasPassed(eTutorialIds.CHARACTER_GROWTH_4))
            player.Pass(eTutorialIds.FORMATION_5);
    }

    static (int, int) PositionOf(Deck row) => (row.DeckNo, row.Idx);

    static string TextOf(DeckFault fault) => fault switch
    {
        DeckFault.Nobody => "メインキャラが編成されていません",
        DeckFault.NotOwned => "所持していないものが編成されています",
        DeckFault.Twice => "同じものを重複して編成することはできません",
        DeckFault.LockedSlot => "解放されていない枠には編成できません",
        _ => "武器種が一致していないため装備できません"
    };
}
