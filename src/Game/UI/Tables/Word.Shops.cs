namespace Nerith.UI;

// The texts of shops, purchases, exchanges and the gacha.
public static partial class Word
{
    public const string EXCHANGE_ITEM_DETAIL = "取得できるアイテム";
    public const string GACHA_TICKET_DESCRIPTION = "ガチャを引くときに使用できる";
    public const string TIRE_SEASON = "SEASON {0}";
    public const string TIRE = "シーズンパス";
    public const string TIRE_RANK = "パスLv. {0}";
    public const string HOME_NUTURE_NOT_PURCHASE = "未購入";
    public const string HOME_NUTURE_TIME_OUT = "期限切れ";
    public const string NUTURE = "育成ブースト";
    public const string EXCHANGE_GACHA_POINT = "交換ポイント";
    public const string EXCHANGE_ITEM_DIALOG_FORMAT = "{0} {1}\nと交換しますか？";
    public const string EXCHANGE_ITEM_CONFIRM_DIALOG_FORMAT = "{0}\nを入手しました";
    public const string EXCHANGE_CARD_LIMIT_BREAK = "{0}\nを限界突破しました。限界突破数: {1} → {2}";
    public const string EXCHANGE_CARD_ALREADY_MAX_LIMIT_BREAK = "{0}\nは限界突破数が最大のため{1}を{2}個入手しました";
    public const string EXCHANGE_CHARACTER_GET_PIECE = "{0}\nを{1}個入手しました";
    public const string LACK_SOUL_POINT = Refusals.TooFewPoints;
    public const string EXCHANGE_POINT_OVER_CONFIRM =
        "このままガチャを利用される場合、\n{0}の上限{1}pt.を超えてしまいます。\n\nガチャを利用される前に交換で\n{0}を消費されることを推奨します";
    public const string DIALOG_GACHA_DRAW = "ガチャを引く";
    public const string GACHA_SHORTAGE_BUY = "<color=#F03C69>{0}</color>が足りません\n 購入しますか？";
    public const string GACHA_TOAST_SHORTAGE_COST = "{0}が足りないため、これ以上利用することができません";
    public const string GACHA_TOAST_LIMIT_DRAW = "利用回数が上限に到達したため、これ以上利用することができません";
    public const string SHOP_SOULDOUT_DIALOG_TITLE = DIALOG_TILE_CONFIRM;
    public const string SHOP_SOULDOUT_DIALOG = "この商品は、既に購入済みです。";
    public const string SHOP_LACK_DIALOG_TITLE = "";
    public const string SHOP_LACK_DIALOG = "商品は現在品切れです。";
    public const string SHOP_UNLOCK_OFFER_TITLE = "新商品入荷";
    public const string SHOP_UNLOCK_OFFER = "ショップに新しい商品が並びました";
    public const string NOT_FOUND_PRODUCT_NAME = "商品";
    public const string RESTORE_SUCCESED = "既に購入頂いた\n{0}を検出しました。\n購入情報からゲームデータに\n反映しました";
    public const string RESTORE_FAILURE =
        "既に購入頂いた\n{0}を検出しましたが\n復元時にエラーが発生しました。\n再起動してコール購入画面を開いてください";
    public const string CHAIN_FAILURE =
        "連続してエラーが発生する場合\n時間を置きお試しいただくか\n通信環境の良い場所で\n再度お試しください。\n"
        + "症状が改善しない場合\nお問い合わせをご利用ください";
    public const string DIALOG_RESTORE_SUCCESED_TITLE = "購入商品の復元";
    public const string DIALOG_RESTORE_SUCCESED = "以前に購入頂いた{0}を\n復元することに成功しました";
    public const string DIALOG_RESTORE_FAILED_TITLE = "購入商品の復元失敗";
    public const string DIALOG_RESTORE_FAILED = "以前に購入頂いた商品を\n復元することが出来ませんでした。\nタイトルに戻ります";
    public const string DIALOG_LIMIT_OVER_CRYSTAL_TITLE = "所持上限";
    public const string DIALOG_LIMIT_OVER_CRYSTAL = Refusals.TooManyCrystals;
    public const string DIALOG_LIMIT_OVER_CRYSTAL_MONTHLY_TITLE = "購入制限";
    public const string DIALOG_LIMIT_OVER_CRYSTAL_MONTHLY = Refusals.MonthlyLimit;
    public const string DIALOG_NO_AGE_TYPE_TITLE = "購入失敗";
    public const string DIALOG_NO_AGE_TYPE = "年齢区分がないため、購入を行えませんでした";
    public const string DIALOG_PRODUCT_CONFIRM_TITLE = "購入確認";
    public const string DIALOG_PRODUCT_CONFIRM = "{0}を購入しますか？";
    public const string DIALOG_PURCHASE_SUCCESS_TITLE = "購入完了";
    public const string DIALOG_PURCHASE_SUCCESS = "{0}の購入が完了しました";
    public const string DIALOG_PURCHASE_FAILURE_TITLE = "購入失敗";
    public const string DIALOG_PURCHASE_FAILURE = "{0}の購入に失敗しました";
    public const string DIALOG_PURCHASE_FAILURE_REASON_Orvex_POINT =
        "Orvexポイントの残高が不足しています。\n{0}の購入に失敗しました。\n\nポイントチャージ画面に遷移しますか？";
    public const string DIALOG_PURCHASE_FAILURE_REASON_RECEIPT_VERIFICATION_FAILED =
        "レシートの検証に失敗しました。\n商品が付与されていない場合は、\nお問い合わせ窓口までご連絡ください。\n";
    public const string DIALOG_PURCHASE_FAILURE_REASON_ACCOUNT_FAILED =
        "アカウントの認証に失敗しました。\n再起動後も継続して発生する場合は、\nお問い合わせ窓口までご連絡ください。\n";
    public const string DIALOG_PURCHASE_FAILURE_REASON_API_FAILED =
        "サーバーとの通信に失敗しました。\n継続して発生する場合は、お知らせをご確認ください。\n"
        + "再起動後も継続して発生する場合は、\nお問い合わせ窓口までご連絡ください。\n";
    public const string DIALOG_PURCHASE_FAILURE_REASON_NOT_KEPT = "購入の手続きを終えられませんでした。\n空き容量をご確認ください。\n";
    public const string DIALOG_PURCHASE_OUTSTANDING_TITLE = "購入の確認待ち";
    public const string DIALOG_PURCHASE_OUTSTANDING =
        "{0}のお支払いは済んでいますが、\n反映を確認できませんでした。\n\nもう一度購入する必要はありません。\n"
        + "しばらくしてから、ショップの「Varcite購入」を\n開き直すと反映されます";
    public const string DIALOG_PURCHASE_CANCEL_TITLE = "購入キャンセル";
    public const string DIALOG_PURCHASE_CANCEL = "{0}の購入をキャンセルしました";
    public const string DIALOG_STORE_INITIALIZE_ERROR = "エラーが発生しました。\nエラーコード[{0}]\nショップを終了します";
    public const string STORE_NAME = "ストア";
    public const string DIALOG_STORE_INITIALIZE_STORE_ERROR = "エラーが発生しました。\nストアを認識出来ません。\nアカウントが認証されているか、ご確認ください";
    public const string DIALOG_STORE_INITIALIZE_PRODUCTS_ERROR = "エラーが発生しました。\nストアから商品情報が取得出来ません。\n購入を制限します";
    public const string DIALOG_STORE_INITIALIZE_UNKNOWN_ERROR =
        "エラーが発生しました。\nアプリが認識できません。\n"
        + "このエラーが発生し続ける場合、アプリケーションが壊れている可能性があります。\n\n"
        + "アプリの再起動で改善しない場合は\nアカウント連携でパスワードを設定後、アプリを再インストールしてください";
    public const string DIALOG_ALREADY_PURCHASING_TITLE = "購入処理中";
    public const string DIALOG_ALREADY_PURCHASING = "ほかの購入を処理しています。\n完了までお待ちください";
    public const string DIALOG_RESTORE_TITLE = "中断された購入";
    public const string DIALOG_RESTORE =
        "前回購入された商品の情報が見つかりました。\n処理途中の購入を復元します。\n\n"
        + "※処理の再開ですので、Varciteが付与済みの場合、増加しないこともあります";
    public const string DIALOG_Paxora_STATUS_ERROR = "決済処理においてエラーが発生しました。\n購入したはずの商品が付与されていない等ありましたら\nお問い合わせ窓口までご連絡ください";
    public const string DIALOG_OTHER_PLATFORM_PURCHASING_ERROR =
        "別プラットフォームで未決済の購入情報が存在する為、\n現在のプラットフォームでプレイ頂けません。\n"
        + "決済中のプラットフォームで再ログインをして頂き\n決済を完了してください";
    public const string DIALOG_NOTE_PERIOD_TITLE = "商品提供時期";
    public const string DIALOG_NOTE_PERIOD_TEXT = "決済完了後に速やかに提供します";
    public const string DIALOG_NOTE_PAYMENT_METHOD_TITLE = "支払い方法";
    public const string DIALOG_NOTE_PAYMENT_METHOD_TEXT = "ご利用のプラットフォームが定めるお支払い方法に基づきます";
    public const string DIALOG_NOTE_RETURNS_TITLE = "返品について";
    public const string DIALOG_NOTE_RETURNS_TEXT = "商品の性質上､商品の交換又は\n返品は受け付けいたしかねます";
    public const string DIALOG_TRANSITION_SHOP = "ショップへ";
    public const string LIMITED_BEGINNER_GACHA = "新規開始から\n{0}時間限定";
    public const string PAID_ONLY_GACHA = "1日1回限定";
    public const string TUTORIAL_GACHA = "★3キャラ1体確定！";
    public const string CONVERT_FRAGMENT_NOTICE =
        "\n<size=18><color=green>所持している場合は" + FRAGMENT_GENERAL_NAME + "に変換されます</color></size>";
    public const string CONVERT_FRAGMENT_ANNOUNCE = "キャラクター所持済のため、{0}に変換されました";
    public const string BUY_SHOP_ITEM_TEXT_FORMAT = "{0}\nを購入しました！";
    public const string EXCHANGE_SHOP_ITEM_TEXT_FORMAT = "{0}\nを交換しました！";
    public const string OPEN_LIMITED_SHOP_TITLE_TEXT = "限定ショップ開放！";
    public const string OPEN_LIMITED_SHOP_MAIN_TEXT = "本日の開催回数 あと{0}回";
    public const string CLOSE_LIMITED_SHOP_CONFIRM_TEXT =
        "終了すると未購入の商品は購入できなくなります。\n今すぐ限定ショップを終了しますか？\n\n本日の開催回数 あと{0}回";
    public const string NONE_EXCHANGE_ITEM_ERROR = "交換に必要なアイテムを所持していません";
    public const string LACK_EXCHANGE_ITEM_ERROR = "交換に必要なアイテムが不足しています";
    public const string LACK_EXCHANGE_ERROR = "交換に必要な{0}が不足しています";
    public const string TRANSITION_FORM_TITLE = DIALOG_TILE_CONFIRM;
    public const string TRANSITION_FORM_NUETURE = "育成ブーストが有効ではありません。\nショップに移動しますか？";
    public const string TRANSITION_FORM_LESSON = "「レッスン枠拡張チケット」を購入することで解放できます。\nショップに移動しますか？";
    public const string TRANSITION_FORM_ITEM_SELECT = "アイテムを所持していません。\nショップに移動しますか？";
    public const string TRANSITION_FORM_CRYSTAL =
        "Varciteが不足しています。\nVarciteショップに移動しますか？\n\nVarcite（有償）：{0}\nVarcite（無償）：{1}";
}
