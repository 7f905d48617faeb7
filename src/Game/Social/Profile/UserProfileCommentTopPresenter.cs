/*
 * Keeps the chosen sentence and words in three fields. Each picker only reports an id; its
 * callback goes through UpdateText, which sets the fields, the word buttons and both previews
 * together. The profile gets the three ids only through OkButtonAction.
 */
using Nerith.Api.User;

namespace Nerith.UI;

/// <summary>Lets the player build a comment from a sentence and up to two words. It is saved by OK.</summary>
public sealed class UserProfileCommentTopPresenter : UIPresenter<UserData>
{
    [Authored] readonly Text currentText = null!, templateText = null!, firstText = null!, secondText = null!;
    [Authored] readonly Button word1Button = null!, word2Button = null!, okButton = null!;

    int commentId, wordId1, wordId2;

    protected override void OnAwake(UserData data) => UpdateText(data.CommentId, data.WordId1, data.WordId2);

    void UpdateText(int template, int first, int second)
    {
        commentId = template;
        // The returned id is stored, not the given one: a word without a gap becomes 0, so no
        // leftover word is saved with the sentence.
        wordId1 = ShowWord(word1Button, firstText, UserComment.HasWord1(template), first);
        wordId2 = ShowWord(word2Button, secondText, UserComment.HasWord2(template), second);
        currentText.Value = UserComment.GetComment(commentId, wordId1, wordId2);
        // Works as long as no word has the id 0: the markers then stay in the text and become
        // numbered gaps.
        templateText.Value = UserComment.GetComment(commentId, 0, 0).Replace("<WORD_ID_1>", "①").Replace("<WORD_ID_2>", "②");
    }

    /// <returns>The id of the word, or 0 if the sentence has no gap for it.</returns>
    static int ShowWord(Button button, Text label, bool hasGap, int wordId)
    {
        button.Interactable = hasGap;
        label.Value = hasGap ? MasterData.GetMCommentWord(wordId)?.word ?? "-" : "選択できません";
        return hasGap ? wordId : 0;
    }

    void ChooseTemplate() => Await(MainCanvas.AddUserProfileCommentTemplateSelectView(commentId), id =>
    {
        // Choosing the same sentence again keeps the player's words; another one brings its own
        // default words.
        if (id != commentId && MasterData.GetMCommentTemplate(id) is { } template)
            UpdateText(id, template.default_word_id_1, template.default_word_id_2);
    });

    void ChooseWord1() => Await(MainCanvas.AddUserProfileCommentWordSelectView(wordId1), id =>
        UpdateText(commentId, id, wordId2));

    void ChooseWord2() => Await(MainCanvas.AddUserProfileCommentWordSelectView(wordId2), id =>
        UpdateText(commentId, wordId1, id));

    static void Await(UIView? picker, Action<int> chosen) =>
        picker?.Node.Get<CommentPicker>()!.OnClickOkButtonAction = chosen;

    void OkButtonAction() => ProfileEdit.Submit(baseView, okButton, profile =>
    {
        profile.CommentId = commentId;
        profile.WordId1 = wordId1;
        profile.WordId2 = wordId2;
    }, Word.EQUIP_COMMENT_DECISION);
}
