namespace Nerith.UI;

// The texts of quests, stamina and contests.
public static partial class Word
{
    public const string STORY_RESUME_TITLE = "ストーリー再開";
    public const string STORY_RESUME_MESSAGE =
        "このストーリーは、途中まで読んでいます。\n続きから読みますか？\n\n「いいえ」を選ぶと、最初から始まります。";
    public const string RETRY_TITLE = "バトル再開";
    public const string RETRY_MESSAGE =
        "バトルを再開しますか？\n\n{0}\n\n<color=#FF524B>※再開しない場合、獲得していた報酬などは失われます{1}</color>";
    public const string RETRY_STAKE = "\n{0}も戻りません";
    public const string RETRY_STAKE_STAMINA = "消費したスタミナ";
    public const string RETRY_STAKE_MATCH = "使った挑戦回数";
    public const string RETRY_FROM_TURN = "（{0}ターン目から再開します）";
    public const string RETRY_FROM_START = "（バトルの最初からになります）";
    public const string RETRY_CANCEL = "バトルを終了します";
    public const string RAID_DAMAGE = "このバトルで与えたダメージ　{0:N0}";
    public const string VICTORY_TITLE = "バトル結果";
    public const string VICTORY_MESSAGE = "前回のバトルは、勝利で終わっています。\n\n{0}\n\n報酬は受け取り済みです。";
    public const string VICTORY_RUNS_LEFT = "\n（オート周回は、残り{0}回で終了しました）";
    public const string STAMINA_RECOVER_TITLE = "スタミナ回復";
    public const string STAMINA_RECOVER_MESSAGE = "アイテムを使用してスタミナを回復します";
    public const string CONSUME_CRYSTAL_DIALOG = "Varcite10個を消費して、スタミナを150回復します。\nVarcite(無償)：{0}\nVarcite(有償)：{1}";
    public const string STAMINA_DEFICUENCY = Refusals.TooLittleStamina;
    public const string STAMINA_ITEM_USE_CONFIRM = "スタミナ回復を使用しますか？";
    public const string STAMINA_ITEM_SHORTAGE =
        "スタミナ回復を所持していません\n<size=25>(スタミナ回復アイテム：<color=#ff3333>残0個</color>)</size>\n"
        + "回復アイテムは<color=#ff3333>【ショップ】</color>で購入可能です";
    public const string DUNGEON_RECOVER_TITLE = "{0}　挑戦回数回復";
    public const string DUNGEON_RECOVER_MESSAGE = "{0}\n本日の残り再挑戦可能回数 {1}/{2}";
    public const string LIMIT_DUNGEON_RECOVER_DIALOG =
        "本日は再挑戦回数上限のため、これ以上回復できません\n\n<color=#{0}>再挑戦可能回数は AM:5:00 にリセットされます</color>";
    public const string PVP_BASIC = "ランク戦";
    public const string PVP_MOCK = "模擬戦";
    public const string PVP_EVENT = "マスターランク戦";
    public const string RANK_MEDAL = "ランクメダル";
    public const string EVENT_PVP_RANKING_TEXT_FORMAT = "{0:#,0} 位";
    public const string EVENT_PVP_POINT_TEXT_FORMAT = "{0:#,0} pt";
    public const string HOME_PVP_RANKING = "{0}位";
    public const string PVP_LEVEL_TEXT = "<size={0}>Lv. </size><size={1}>{2}</size>";
    public const string PVP_YELL_GET_TITLE = "エール報酬";
    public const string PVP_YELL_GET_MESSAGE = "対戦相手からエールをもらいました。\n{0:#,0}枚\nランクメダルを獲得しました！";
    public const string PVP_DEFENSE_TITLE = "防衛成功報酬";
    public const string PVP_DEFENSE_MESSAGE = "防衛成功\n{0}回\n防衛しました！\n{1:#,0}枚\nランクメダルを獲得しました！";
    public const string RAID = "Tarsk";
    public const string RAID_TERM_END = "討伐期限切れ";
    public const string RAID_TERM_END_MESSAGE = "Tarskを再開できませんでした";
    public const string QUEST_MAIN = "メインクエスト";
    public const string QUEST_EVENT = "イベントクエスト";
    public const string TOWER = "タワー";
    public const string QUEST_DIFFICULTY_NORMAL = "NORMAL";
    public const string QUEST_DIFFICULTY_HARD = "HARD";
    public const string TARSK_LOCKED = "ひとつ前の難易度を討伐すると解放されます";
    public const string HARD_QUEST_BEGINNING = "HARDは、CASE.{0}から順に手ごわくなります";
    public const string QUEST_LOCKED = "まだ解放されていません";
    public const string QUEST_LOCKED_BY = "「{0}」をクリアで解放";
    public const string QUEST_LOCKED_CASE = "未開放の章です\nクエストを進めてください";
    public const string QUEST_UNRELEASE_CASE = "次回更新までお待ちください";
    public const string STORY_FAREWELL_TITLE = "いってらっしゃい";
    public const string STORY_FAREWELL = "忘れないで。\n……傘のことです。";
    public const string QUEST_AUTO_LOCK_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string AUTO_QUEST = "オート周回";
    public const string QUEST_AUTO_DISABLE_DIALOG_TITLE = AUTO_QUEST;
    public const string QUEST_AUTO_DISABLE_DIALOG = "ミッションをコンプリートしている\nクエストのみオート周回可能です";
    public const string QUEST_SKIP_LOCK_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string QUEST_SKIP_DISABLE_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string QUEST_SKIP_DISABLE_DIALOG = "ミッションをコンプリートしている\nクエストのみスキップ可能です";
    public const string QUEST_NO_FRIEND_ASSIST_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string QUEST_NO_FRIEND_ASSIST_DIALOG = "フレンドアシストが選択されていません。\nこのまま挑戦してもよろしいですか？";
    public const string QUEST_LACK_TICKET_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string QUEST_LACK_TICKET_DIALOG = "スキップチケットを所持していません。\nショップに移動しスキップチケットを購入しますか？";
    public const string QUEST_CRYSTAL_STAMINA_RECOVER_NAME = "{0}({1}個)";
    public const string QUEST_CRYSTAL_STAMINA_RECOVER_DESCRIPTION = "";
    public const string QUEST_HARD_CHALLENGE_LIMIT_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string QUEST_HARD_CHALLENGE_LIMIT_DIALOG = "ハードクエストの挑戦回数の上限に達しています。\n本日はこれ以上挑戦できません";
    public const string HARD_QUEST_CONDITION_BASE = "CASE.{0:D2}クリア{1}で解放";
    public const string HARD_QUEST_CONDITION_ADD = "・CASE.{0:D2}までのHARDクエストクリア";
    public const string NEXT_EXP = "あと{0:N0}exp";
    public const string EVENT_POINT = "イベントポイント";
    public const string EVENT_MEDAL = "イベントメダル";
    public const string EVENT_BONUS_APPLY_TEXT = "ボーナス +{0}";
    public const string DUNGEON = "強化クエスト";
    public const string EXP_DUNGEON = "経験値クエスト";
    public const string WEAPON_DUNGEON = "武器強化クエスト";
    public const string ETHER_DUNGEON = "Lumeクエスト";
    public const string HEART_DUNGEON = "ハートクエスト";
    public const string RECOVER_STAMINA_TOAST = "スタミナを{0}回復しました";
    public const string OVER_RECOVER_STAMINA_TOAST = Refusals.StaminaFull;
    public const string QUEST_DISABLE_CHANGE_COSTUME = "シナリオを一度閲覧する事で、設定した衣装を反映できるようになります";
    public const string RANKING_LATEST = "{0}杯の順位が確定しました。";
    public const string RANKING_LATEST_NULL = "前回のランキングの順位が確定しました。";
    public const string RANKING_ORDER = "{0}位～{1}位";
    public const string RANKING_PLACE = "{0}位";
    public const string RANKING_POINT = "{0}pt";
    public const string DIALOG_RECOVER_STAMINA = "スタミナ回復";
    public const string DIALOG_RECOVER_DUNGEON_CHALLENGE = "挑戦回数回復";
}
