namespace Nerith.UI;

// The texts of the title, the account, friends and presents.
public static partial class Word
{
    public const string DEFAULT_COMMENT = "よろしくお願いします！";
    public const string GAME_LAUNCH = "ゲーム起動中";
    public const string GAME_LAUNCH_FAILED =
        "エラーが発生しました。\n直接ゲームを起動することはできません。\nプラットフォーム指定の方法でゲームを起動してください。";
    public const string ALL_DOWNLOAD_DIALOG_TITLE = "データダウンロード";
    public const string ALL_DOWNLOAD_DIALOG = "<color=#F03C69>【{0}】</color>";
    public const string ALL_DOWNLOAD_COMPLETE_DIALOG_TITLE = "データダウンロード";
    public const string ALL_DOWNLOAD_COMPLETE_DIALOG = "ダウンロードが完了しました！";
    public const string ALL_DOWNLOADED_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string ALL_DOWNLOADED_DIALOG = "ゲームデータは最新です。";
    public const string BEGINER_MISSION_EXPART_LOCK = "{0}コンプ報酬受け取り後にアクセス可能です";
    public const string BEGINER_MISSION_EXPART_OPEN = "{0}が受け取り可能になりました";
    public const string FOLLOW = "フォロー";
    public const string RELEASE_FOLLOW = "フォロー解除";
    public const string RELEASE_FOLLOWER = "フォロワー解除";
    public const string FRIEND_REQUEST_MYSELF = "自分自身をフォローすることはできません";
    public const string FRIEND_REQUEST_ALREADY = "既にフォローしているプレイヤーです";
    public const string FRIEND_REQUEST_FOLLOW_MAX = "フォロー枠が上限に達しているためフォローすることができませんでした";
    public const string FRIEND_REQUEST_FOLLOWER_MAX = "フォロワー枠が上限に達しているためフォローすることができませんでした";
    public const string FRIEND_REQUEST_NOT_FOLLOW = "フォローしていない";
    public const string FRIEND_REQUEST_USER_BAN = "フォローすることができませんでした";
    public const string FRIEND_FOLLOWCODE_COPIED = "コピーしました";
    public const string UNKNOWN_ACCOUNT_DIALOG_TITLE = "アカウントの確認";
    public const string UNKNOWN_ACCOUNT_DIALOG =
        "UserID:{0}\nのアカウントが、サーバーに見つかりませんでした。\n\n新しいアカウントで、はじめから遊びますか？\n"
        + "設定済みの連携パスワードがあれば、\nタイトルメニューから元のアカウントに戻れます。";
    public const string UNKNOWN_ACCOUNT_DIALOG_YES = "はじめから";
    public const string UNKNOWN_ACCOUNT_DIALOG_NO = "もう一度確認";
    public const string MENDED_DIALOG_TITLE = "ファイルの復元";
    public const string MENDED_SETTINGS = "設定ファイルが壊れていたため、\n控えから元に戻しました。";
    public const string LOST_SETTINGS = "設定ファイルが壊れていて、読み込めませんでした。\n利用規約や画質などを、もう一度お選びください。";
    public const string MENDED_IDENTITY = "アカウント情報のファイルが壊れていたため、\n控えから元に戻しました。";
    public const string LOST_IDENTITY = "アカウント情報のファイルが壊れていて、\n読み込めませんでした。";
    public const string REMADE_IDENTITY = "アカウント情報のファイルが壊れていたため、\n作り直しました。";
    public const string MENDED_RECORDS =
        "セーブデータが壊れていたため、\n{0}の控えから元に戻しました。\nそれより後の進行は失われました。";
    public const string TITLE_USER_ID = "UserID:";
    public const string TITLE_USER_ID_HIDE = "ここをタップで表示";
    public const string TITLE_VERSION = "Version:";
    public const string TUTORIAL_DOWNLOAD_DIALOG_TITLE = "チュートリアルに使用するリソースのダウンロード";
    public const string AFTER_TUTORIAL_DOWNLOAD_DIALOG_TITLE = "チュートリアル突破後のリソースダウンロード";
    public const string CACHE_CLEAR_DIALOG_TITLE = "キャッシュクリア";
    public const string CACHE_CLEAR_CONFIRM_DIALOG = "<color=#F03C69>キャッシュデータをクリア</color>しますか？";
    public const string CACHE_CLEAR_COMPLETE_DIALOG = "キャッシュのクリアが完了しました";
    public const string TOS_DIALOG_TITLE = "利用規約";
    public const string TOS_TOAST = "利用規約をご確認ください";
    public const string TOS_FAILED_DIALOG = "利用規約に同意頂けない場合ゲームを開始できません。";
    public const string TUTORIAL_SKIP_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string TUTORIAL_SKIP_DIALOG = "チュートリアルを完了している為\nチュートリアルをスキップしてユーザーを作成しますか？";
    public const string TUTORIAL_SKIPPED_DIALOG_TITLE = "ユーザー作成";
    public const string TUTORIAL_SKIPPED_DIALOG = "一部チュートリアルをスキップした状態で\nユーザーを作成しました。\n\nタイトルに戻ります";
    public const string DELETE_USER_DIALOG_TITLE = "ユーザー削除";
    public const string DELETE_USER_DIALOG =
        "ユーザーデータの削除を行うと\n最初から始めることができます。\n端末に保存されているユーザーデータを削除しますか？";
    public const string UPDATE_APP_DIALOG_TITLE = "アプリ更新";
    public const string UPDATE_APP_DIALOG = "ストアに新しいアプリバージョンが存在します。ダウンロードしますか";
    public const string UPDATE_APP_DIALOG_YES = "更新する";
    public const string UPDATE_APP_DIALOG_NO = "更新しない";
    public const string EXIT_GAME_DIALOG_TITLE = "ゲームの終了確認";
    public const string EXIT_GAME_DIALOG = "ゲームを終了します。\nよろしいですか？";
    public const string PASSWORD_DIALOG_TITLE = "パスワード設定";
    public const string PASSWORD_DIALOG =
        "連携パスワードが設定されました。\nデータ連携には、UserIDと連携パスワードが必須です。\n\n<color=red>UserID:{0}</color>";
    public const string ACCOUNT_LINKAGE_DIALOG_TITLE = "データ連携";
    public const string ACCOUNT_LINKAGE_CONFIRM_DIALOG =
        "データ連携を行います。\n\n現在この端末でプレイしている内容は失われます。\n本当によろしいですか？";
    public const string ACCOUNT_LINKAGE_COMPLETE_DIALOG = "データ連携を完了しました。\nタイトルに戻ります。";
    public const string ACCOUNT_LINKAGE_FAILED_DIALOG = Refusals.WrongIdOrPassword;
    public const string PASSWORD_NOTHING = "連携パスワードを入力してください";
    public const string PASSWORD_RECONFIRMATION_NOTHING = "連携パスワード（再入力）を入力してください";
    public const string PASSWORD_NOT_SAME = "入力したパスワードが一致していません";
    public const string PASSWORD_FORMAT_INVALID = "入力したパスワードに不備があります";
    public const string PRESENT_OTHER = "ゲームプレイで獲得";
    public const string PRESENT_INVENTORY_OVER = "所持数上限を超えたため、プレゼントボックスに送られました";
    public const string PRESENT_CRYSTAL_BONUS = "Varcite（有償）購入のおまけで獲得";
    public const string PRESENT_SHOP_BUY = "{0}購入で獲得";
    public const string PRESENT_TIER_UP = "バトルパスで獲得";
    public const string PRESENT_RANK_UP = "ランクアップで獲得";
    public const string PRESENT_QUEST_CLEAR = "{0}クリアで獲得";
    public const string PRESENT_ACCELERATION = "育成ブースト購入特典";
    public const string PRESENT_LOGINBONUS = "ログインボーナスで獲得";
    public const string PRESENT_MISSIONCLEAR = "『{0}』クリアで獲得";
    public const string PRESENT_DATING = "{0}とのおでかけで獲得";
    public const string PRESENT_HEARTSCOPE = "{0}のIvrelスコープで獲得";
    public const string PRESENT_HEROINE_LEVEL_UP = "{0}のヒロインレベルアップで獲得";
    public const string PRESENT_CRYSTAL_OVER = "所持数上限を超えたため、プレゼントボックスに送られました";
    public const string PRESENT_BATTLE_MISSION = "バトルミッションクリアで獲得";
    public const string PRESENT_DUNGEON_CLEAR = "{0}クリアで獲得";
    public const string PRESENT_MARATHON = "{0}クリアで獲得";
    public const string PRESENT_EVENT = "{0} 累積ポイント報酬";
    public const string PRESENT_EXCHANGE = "交換所で獲得";
    public const string PRESENT_GACHA = "期限切れソウルを変換";
    public const string PRESENT_RANKING = "{0} 順位獲得";
    public const string PRESENT_TOWER = "{0} 階層踏破で獲得";
    public const string PRESENT_PARTS_RECEIVED = "一部のプレゼントが受け取れませんでした";
    public const string PRESENT_NOT_RECEIVED = "プレゼントが受け取れませんでした";
    public const string DIALOG_USER_NAME_TITLE = "プレイヤーネーム入力";
    public const string DIALOG_USER_NAME = "プレイヤーネームを入力してください";
    public const string DIALOG_NICKNAME_TITLE = "ニックネーム入力";
    public const string DIALOG_NICKNAME = "ニックネームを入力してください";
    public const string DIALOG_COMMENT_TITLE = "コメント入力";
    public const string DIALOG_COMMENT = "コメントを入力してください";
    public const string CBT_UPDATE_DIALOG_TITLE = "テスト版の更新";
    public const string CBT_UPDATE_DIALOG = "新しいテスト版があります。\n更新してからお楽しみください";
    public const string CBT_UNUSABLE = "テスト版ではご利用いただけません";
}
