namespace Nerith.UI;

// The texts of heroines, outings and lessons.
public static partial class Word
{
    public const string HEROINE_LEVEL = "ヒロインレベル";
    public const string HEROINE_EXP = "ヒロイン経験値";
    public const string HEROINE_LEVEL_UP_MESSAGE = "{0}のヒロインレベルが上がり\nレベルアップ報酬を入手しました!!";
    public const string HEROINE_LEVEL_UP_ALONE = "{0}のヒロインレベルが上がりました！";
    public const string HEROINE_NOTE = "ヒロインノート";
    public const string HEROINE_SCENARIO = "思い出";
    public const string HEROINE_PROFILE = "プロフィール";
    public const string SCENARIO_HEROINE = "ヒロインシナリオ";
    public const string SCENARIO_CHARA = "キャラシナリオ";
    public const string SCENARIO_CARD = "Ivrelシナリオ";
    public const string VOICE = "ボイス";
    public const string CHARM = "チャーム";
    public const string MEMORABILIA = "おかえし";
    public const string LOCK_TEXT_HEROINELEVEL = "ヒロインレベル{0}で解放";
    public const string LOCK_TEXT_HEARTSCOPE = "Ivrelで解放";
    public const string LOCK_TEXT_LIMITBREAK = "限界突破{0}回目で解放";
    public const string HEROINE_CARD_WARNING = "{0}のカードを所持していません";
    public const string DATING = "おでかけ";
    public const string DATING_SCENARIO = "おでかけシナリオ";
    public const string DATING_TICKET = "おでかけチケット";
    public const string DATING_SPOT_RANK = "スポットRank";
    public const string DATING_CHARM = "おでかけチャーム";
    public const string DATING_RESUME_DIALOG_TITLE = "おでかけ再開";
    public const string DATING_RESUME_DIALOG = "中断中のおでかけを再開します。";
    public const string DATING_ALREADY_DIALOG_TITLE = "別のおでかけ中";
    public const string DATING_ALREADY_DIALOG =
        "中断したおでかけが存在します。\n中断中のおでかけを再開しますか？\n\n"
        + "いいえの場合は中断中のおでかけを終了し\nこのままおでかけを開始します";
    public const string DATING_RANK_UP_SCENARIO_DIALOG_TITLE = "";
    public const string DATING_RANK_UP_SCENARIO_DIALOG = "スポットRankアップにより、\nおでかけシナリオが解放されました。\n再生しますか？";
    public const string DATING_HOW_TO_GET_CHARM_DIALOG_TITLE = "チャーム獲得方法";
    public const string DATING_HOW_TO_GET_CHARM_DIALOG =
        "おでかけスポットRankを5まで上げてコンプリートすると\nこのおでかけスポットのクリア記念として\n"
        + "特別なチャームがもらえます！";
    public const string DATING_END_DIALOG_TITLE = "終了確認";
    public const string DATING_END_DIALOG = "プレゼントなしでおでかけを終了します。\nプレゼントをすることで、報酬が増加します。\n\nこのままおでかけを終了してよろしいですか？";
    public const string DATING_START_ERROR_DIALOG_TITLE = "おでかけ開始失敗";
    public const string DATING_START_ERROR_DIALOG = "エラーが発生しました。\nおでかけを開始できませんでした";
    public const string DATING_CANCEL_ERROR_DIALOG_TITLE = "中断失敗";
    public const string DATING_CANCEL_ERROR_DIALOG = "中断処理に失敗しました。\nホームに戻ります";
    public const string DATING_PRESENT_LIMIT_ERROR_DIALOG = "プレゼントの選択数が上限です";
    public const string DATING_SCENARIO_REPLAY = "{0} スポットRank{1}";
    public const string DATING_SCENARIO_REPLAY_CONDITION_TITLE = "おでかけシナリオの解放条件";
    public const string DATING_SCENARIO_REPLAY_CONDITION = "{0}のおでかけを行い\nスポットRank{1}をクリアすると解放されます";
    public const string DATING_SCENARIO_REPLAY_ERROR_DIALOG_TITLE = "データ不整合";
    public const string DATING_SCENARIO_REPLAY_ERROR_DIALOG = "スポットRank『{0}』の\nデータが見つかりません";
    public const string DATING_SPOT_OPEN_CONDITION = "「{0}」の\nスポットRankを{1}に上げると解放";
    public const string DATING_SPOT_SHORTAGE_OF_COST = "おでかけチケットが{0}枚必要です。";
    public const string DATING_SPOT_NOT_PLAYABLE = "このスポットには、まだおでかけできません。";
    public const string DATING_SPOT_START_DIALOG_TITLE = "おでかけ開始確認";
    public const string DATING_SPOT_START_DIALOG =
        "{0}とおでかけスポット\n<color=green>【{1} Rank{2}】</color>へ向かいます。\n\nよろしいですか？";
    public const string DATING_SPOT_START_ERROR_DIALOG = "{0}\nおでかけを開始できません。";
    public const string DATING_SPOT_OPEN = "おでかけスポット【{0}】が解禁されました！";
    public const string DATING_SPOT_RANKUP = "『{0}』との【{1}】での\nおでかけスポット開拓度（Rank）が{2}になりました！";
    public const string DATING_TICKET_LACK_DIALOG_TITLE = "おでかけチケット不足";
    public const string DATING_TICKET_LACK_DIALOG = "おでかけを開始するために必要なおでかけチケットが\n不足している為、おでかけを開始できません。";
    public const string TRAINING_FRAME_NOT_RELEASABLY_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string TRAINING_FRAME_NOT_RELEASABLY_DIALOG = "レッスン枠No.{0}が未解放なため\nレッスン枠No.{1}を解放出来ません。";
    public const string TRAINING_FRAME_DOING = "レッスン中";
    public const string TRAINING_FRAME_EMPTY = "エントリー受付中";
    public const string TRAINING_FRAME_NOT_RELEASABLY = "レッスン枠未開放";
    public const string FRAGMENT_GENERAL_NAME = "{0}【{1}】のピース";
    public const string FRAGMENT_DESCRIPTION = "レッスン開始後{0}時間経過ごとに<color=green>【{1}】</color>を3個ずつ取得";
    public const string CHARACTER_SCENARIO = "シナリオ";
    public const string EXCLUSIVE_PIECE = "{0}専用のピース";
    public const string LIMIT_BREAKS_COMPLETE = "最大まで限界突破しています";
}
