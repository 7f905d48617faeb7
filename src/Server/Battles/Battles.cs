using Nerith.Api.DataUserBattle;
using Nerith.Api.DataUserDeck;
using Nerith.Battle;

namespace Nerith.Server;

/// <summary>
/// A party has gone into a battle. It is not announced again when a battle that broke off is resumed.
/// </summary>
public sealed record BattleStarted(BattleCategory Category, int DeckPower) : Announcement;

/// <summary>What the starts and ends of all kinds of battle share.</summary>
static class Battles
{
    /// <summary>
    /// When a start fails with this code, the game goes home; with most others, it goes to the title.
    /// </summary>
    public const ErrorCode Refused = ErrorCode.InvalidBattleStart;

    /// <summary>What the game sends instead of a follow code in some calls, where others leave it empty.</summary>
    public const string Nobody = "0";

    [State("battle")]
    sealed class BattleSlot
    {
        public OpenBattle? Open { get; set; }
    }

    extension(Player player)
    {
        public OpenBattle? OpenBattle
        {
            get => player.State<BattleSlot>().Open;
            private set => player.State<BattleSlot>().Open = value;
        }
    }

    /// <summary>The rows of a deck that have a main character, in the order of their places.</summary>
    public static List<Deck> Party(this Player player, int deckNo) =>
        [.. player.Decks.Where(row => row.DeckNo == deckNo && row.CharacterId > 0)];

    /// <summary>
    /// Opens the battle that <paramref name="prepare"/> checks, pays for and makes. A retry gets the battle that is
    /// open; if there is none, the first start never arrived, and the retry counts as the start.
    /// </summary>
    public static OpenBattle Begin(
        this Player player, BattleCategory category, int questId, bool isRetry, Func<OpenBattle> prepare)
    {
        if (player.OpenBattle is { IsCasual: false } running)
            return isRetry && (running.Category, running.QuestId) == (category, questId) ? running
                : throw new GameError(ErrorCode.QuestAlreadyStarted, "進行中のバトルがあります");
        var battle = player.OpenBattle = prepare();
        if (!battle.IsCasual)
            player.Raise(new BattleStarted(category, battle.DeckPower));
        return battle;
    }

    /// <summary>The same battle with the player's party, as it is now, and with a new seed.</summary>
    public static OpenBattle WithParty(this OpenBattle battle, Player player, int deckNo)
    {
        var party = player.Party(deckNo);
        var owned = player.Units;
        if (party.Count == 0 || party.Any(row => owned.Character(row.CharacterId).Record is null))
            throw new GameError(ErrorCode.BattleUserDataNotFound, "編成が正しくありません");
        return battle with
        {
            DeckNo = deckNo, DeckPower = owned.Power(party), Deck = owned.ToBattleDeck(party),
            Seed = player.Realm.Random.Range(1, int.MaxValue)
        };
    }

    /// <summary>
    /// Closes the open battle and returns it; null if the player has broken it off. The game reports a break-off after
    /// every start that fails, so that always succeeds, and leaves a battle of another kind open.
    /// </summary>
    public static OpenBattle? End(this Visitor visitor, BattleCategory category, int endType, MissionResult? missions)
    {
        var player = visitor.Player;
        var battle = player.OpenBattle is { } open && open.Category == category ? open : null;
        switch ((BattleEndType)endType)
        {
            case BattleEndType.ForceQuit:
                player.CloseBattle(category);
                return null;
            case not (BattleEndType.Win or BattleEndType.Lose):
                throw new GameError(ErrorCode.UndefinedQuestTerminationTypeWasSpecified, "バトルの終了方法が正しくありません");
        }
        if (battle is null)
            throw new GameError(ErrorCode.BattleDataNotFound, "進行中のバトルがありません");
        if (!battle.IsCasual && !visitor.HasSignedEnd(battle, endType, missions))
            throw new GameError(ErrorCode.InvalidBattleEnd, "バトルの結果を確認できません");
        player.OpenBattle = null;
        return battle;
    }

    /// <summary>Closes the open battle if it is of this kind.</summary>
    public static void CloseBattle(this Player player, BattleCategory category)
    {
        if (player.OpenBattle?.Category == category)
            player.OpenBattle = null;
    }

    /// <summary>
    /// Whether the game has signed this end of the battle. It signs the party's power as it last knew it, which another
    /// device may have changed since.
    /// </summary>
    /// <param name="result">How the battle ended; in a raid, the damage.</param>
    public static bool HasSignedEnd(this Visitor visitor, OpenBattle battle, int result, MissionResult? missions = null)
    {
        var player = visitor.Player;
        string[] others = battle.OtherPlayer switch
        {
            "" => ["", Nobody],
            // A game that has just found a raid signs without the finder's code.
            var code when code == player.User.FollowCode => [code, ""],
            var code => [code]
        };
        var signatures =
            from other in others
            from power in (int[])[battle.DeckPower, player.Units.Power(player.Party(battle.DeckNo))]
            select BattleSignature.Text(other, power, result, missions, battle.Seed);
        return signatures.Any(visitor.HasSigned);
    }
}
