using Nerith.Game.Tests.Dialogs;
using static Nerith.Tutorial.Utility;

namespace Nerith.Game.Tests.Tutorial;

public sealed class TutorialDialogSheet() : DialogSheet("tutorial", cellWidth: GameDefine.WIDTH)
{
    static readonly TutorialSpeechDialogPresenter.Context[] speech =
    [
        new(CHARA_GUIDE_A, "メニューの<color=amber>ガチャ</color>から、新しい仲間に会えるよ。\nさっそく行ってみよう！"),
        new(CHARA_GUIDE_B, "やったね！\nこれで出発の準備はばっちりだよ。")
    ];

    protected override bool AnswersToKeys => false;

    protected override IEnumerable<Row> Table =>
    [
        Show("pages", dialog => dialog.AddTutorialDialogs(TUTORIAL_IPU_GACHA_002), player => player.Tap("nextButton")),
        Show("one-page", dialog => dialog.AddTutorialDialogs(TUTORIAL_IPU_BATTLE_001)),
        Show("no-picture", dialog => dialog.AddTutorialDialogs(TUTORIAL_DATE_001)),
        Show("pointed-at", dialog => dialog.AddTutorialYesNoDialog("強化の確認", "リーゼのレベルを上げますか？", "強化する", "キャンセル")),
        Show("speech-upper", dialog => dialog.AddTutorialSpeechDialogs(speech, IS_UPPER)),
        Show("speech-lower", dialog => dialog.AddTutorialSpeechDialogs(speech, IS_LOWER), TapAnywhere),
        Show("guide-default", dialog => dialog.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_002_0), TapAnywhere),
        Show("guide-talk", dialog => dialog.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_015_2)),
        Show("guide-think", dialog => dialog.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_002_2)),
        Show("guide-happy", dialog => dialog.AddTutorialGuideCharaDialogs(TUTORIAL_GCSET_016_1)),
    ];

    static Task TapAnywhere(TestPlayer player) => player.TapAt(900, 300);
}
