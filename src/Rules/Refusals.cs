namespace Nerith.Rules;

/// <summary>
/// What a player reads when something can't be done. The game says it without asking the server, which says the same to whoever asks.
/// </summary>
public static class Refusals
{
    public const string NothingTyped = "なにも入力されていません";
    public const string ForbiddenWord = "不適切なワードが含まれています";
    public const string WrongIdOrPassword = "IDまたはパスワードが違います";

    /// <summary>Nobody reads this one: the game knows by it that it has to log in anew.</summary>
    public const string PaymentLoginExpired = "Authenticate Paxora access token was failed";

    public const string HomePartyIncomplete = "キャラ設定は全ての枠を埋めてください";

    public const string TooLittleStamina = "スタミナが不足しています";
    public const string StaminaFull = "これ以上スタミナを回復できません";
    public const string NoBattleData = "バトルデータがありません";
    public const string BattleUnderWay = "挑戦中のバトルがあります";
    public const string BattleOver = "既に戦闘が終了しています";
    public const string NoTriesLeft = "挑戦回数が不足しています";

    public const string HighestLevel = "最大レベルに達しています";
    public const string TooManyWeapons = "武器の所持数が上限に達しています";

    public const string TooFewPoints = "交換に必要なポイントが不足しています";
    public const string GachaClosed = "未開催のガチャです";
    public const string OfferOver = "購入可能期限を過ぎています。";
    public const string TooManyCrystals = "所持上限を超えているため、これ以上購入できません";
    public const string MonthlyLimit = "月の購入額の上限を超えるため、購入できません";
}
