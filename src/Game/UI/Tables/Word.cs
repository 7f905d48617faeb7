/*
 * Holds the interface's shared Japanese and English texts as compile-time constants, plus one list
 * of star strings. Several names are aliases of another constant here or in Refusals, so changing
 * the source text changes each alias with it. Formats take one value at {0} and have to go through
 * string.Format or the like before they are shown. Two kinds of line break occur: the <CR> mark in
 * the item descriptions and a plain newline in errors and dialogs.
 */
namespace Nerith.UI;

/// <summary>
/// The texts that screens share. Those with "{0}" are formats. "&lt;CR&gt;" is a line break, which is removed where a
/// text needs one line.
/// </summary>
public static partial class Word
{
    public const string CRYSTAL_LABEL = "Varcite";
    public const string SELECT_PIECE_AMOUNT = "ピース個数選択";
    public const string SELECT_ITEM_AMOUNT = "アイテム個数選択";
    public const string NOT_POSSESSED = "未所持";
    public const string NOT_HAVE_ITEM = "アイテムを所持していません";
    public const string MONEY_DESCRIPTION = "この世界に存在する純粋なエネルギー。<CR>サポートカードや武器、スキル等の<CR>強化に必要";
    public const string CRYSTAL_DESCRIPTION = "だれかの想いが詰まった不思議な<CR>結晶体。様々な用途で使える";
    /// <summary>
    /// Shares the general confirmation title, so a new wording there also changes the dialog that
    /// asks about returning to the title.
    /// </summary>
    public const string RETURN_TITLE_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string RETURN_TITLE_DIALOG = "タイトルに戻りますか";
    public const string ERROR_DISK_SPACE_TITLE = "空き容量不足";
    public const string ERROR_DISK_SPACE = "端末の容量が不足しています。\n不要なファイルを削除して空き容量を確保してください";
    /// <summary>
    /// Starts with two newlines because it is meant to follow another text such as
    /// ERROR_DISK_SPACE; {0} takes the missing amount with its unit.
    /// </summary>
    public const string ERROR_DISK_SPACE_MISSING = "\n\nあと {0} の空き容量が必要です";
    public const string ERROR_CONNECTION_TITLE = "通信エラー";
    public const string ERROR_CONNECTION = "通信に失敗しました。\n通信環境の良い場所で、もう一度お試しください";
    public const string ERROR_DOWNLOAD_RESOURCE = "ゲームに必要なリソースを読み込めませんでした。\nタイトルに戻ります";
    public const string ERROR_INPUT_NOTHING = Refusals.NothingTyped;
    public const string ERROR_LIMIT_OVER_CHARS = "{0}文字以内で入力してください";
    public const string ERROR_NG_WORD = Refusals.ForbiddenWord;
    public const string ERROR_RETURN_TITLE = "エラーが発生しました\nタイトルに戻ります";
    public const string UNTIL_DATE = "{0}まで";
    /// <summary>
    /// The name says OK but the text is "yes", the partner of "no" in DIALOG_CANCEL; the literal
    /// "OK" is DIALOG_CONFIRM.
    /// </summary>
    public const string DIALOG_OK = "はい";
    public const string DIALOG_CANCEL = "いいえ";
    public const string DIALOG_CONFIRM = "OK";
    public const string DIALOG_CLOSE = "閉じる";
    public const string DIALOG_NEXT = "Next";
    public const string DIALOG_BACK = "戻る";
    public const string DIALOG_ITEM_SELECT_TITLE = "アイテム選択";
    public const string DIALOG_TILE_CONFIRM = "確認";
    /// <summary>
    /// Spells out the name that CRYSTAL_LABEL also holds, so a renaming has to change both.
    /// </summary>
    public const string DIALOG_CRYSTAL_RECOVER_MESSAGE = "Varciteを消費して回復しますか？";
    public const string DIALOG_LIMIT_CHARS = "※最大文字数{0}文字以下で入力してください。";
    public const string DIALOG_LIMIT_CHARS_FIRST_TIME =
        "※最大文字数{0}文字以下で入力してください。\n\n<color=#ff4c4c>プレイヤーネームはあとで\nプロフィール画面でも設定できます！</color>";

    /// <summary>One to five stars, from index 0.</summary>
    public static readonly IReadOnlyList<string> STAR = ["★", "★★", "★★★", "★★★★", "★★★★★"];

    /// <summary>
    /// The plus sign is part of the format: 120 becomes "+120".
    /// </summary>
    public const string GET_CP = "+{0}";
    public const string REMAIN_TIME_DAY = "あと{0}日";
    public const string REMAIN_TIME_HOUR = "あと{0}時間";
    public const string REMAIN_TIME_MINNUTE = "あと{0}分";
    public const string REMAIN_TIME_TEXT_FORMAT_DAY = REMAIN_TIME_DAY;
    public const string REMAIN_TIME_TEXT_FORMAT_HOUR = REMAIN_TIME_HOUR;
    public const string REMAIN_TIME_TEXT_FORMAT_MINUTE = REMAIN_TIME_MINNUTE;
    public const string ERROR_TITLE = "エラー";
    public const string ERROR_ACCOUNT_TITLE = "アカウント";
    public const string ERROR_ACCOUNT_BANNED = "アカウントが停止されています";
    public const string ERROR_MAINTENANCE = "メンテナンス中です。\n詳細はお知らせをご確認ください。";
    public const string ERROR_NEW_VERSION = "新しいアプリバージョンがあります\nアップデートしてください";
    public const string ERROR_NEW_DATA = "ゲームデータが更新されました";
    /// <summary>
    /// Differs from ERROR_RETURN_TITLE only by the full stop at its end; a change of wording has to
    /// be made in both.
    /// </summary>
    public const string ERROR_RETURNS_TO_TITLE = "エラーが発生しました\nタイトルに戻ります。";
    public const string ERROR_TITLE_CODE = "エラー({0})";
    public const string ERROR_TITLE_MAIN_QUEST = "メインストーリーエラー";
    public const string ERROR_TITLE_EVENT_QUEST = "イベントストーリーエラー";
    public const string ERROR_TITLE_CHARA_QUEST = "キャラストーリーエラー";
    public const string ERROR_TITLE_DUNGEON_QUEST = "ダンジョンクエストエラー";
    public const string ERROR_BODY_CHARA_QUEST = "正常にキャラストーリーを開始出来ないため、拠点へ戻ります";
    public const string ERROR_TITLE_API = ERROR_CONNECTION_TITLE;
    public const string ERROR_RETURN_TITLE_SCENE = "サーバーとの通信に失敗しました、\nタイトルに戻ります";
    public const string RETURN_TITLE_MESSAGE = "\nタイトルに戻ります";
}
