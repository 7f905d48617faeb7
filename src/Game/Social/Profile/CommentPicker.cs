namespace Nerith.UI;

/// <summary>
/// A list from which the player chooses the sentence or a word of the comment. It is opened with the present one's id.
/// </summary>
public abstract class CommentPicker : UIPresenter<int>
{
    [Authored] readonly CellList list = null!;
    [Authored] readonly Text prevText = null!, currentText = null!;

    int currentId;

    public Action<int>? OnClickOkButtonAction { get; set; }

    protected abstract IEnumerable<int> Ids { get; }

    /// <summary>The text of a sentence or a word; null for an id that does not exist.</summary>
    protected abstract string? TextOf(int id);

    protected virtual string RowTextOf(int id) => TextOf(id)!;

    protected override void OnAwake(int data)
    {
        currentId = data;
        prevText.Value = currentText.Value = TextOf(data) ?? "-";
        var ids = Ids.ToList();
        list.Show<ChoiceRow>(ids.Count, (row, index) =>
            row.Set(RowTextOf(ids[index]), ids[index] == currentId, () => Choose(ids[index])));
    }

    protected void OkButtonAction()
    {
        OnClickOkButtonAction?.Invoke(currentId);
        baseView.Close();
    }

    void Choose(int id)
    {
        currentId = id;
        currentText.Value = TextOf(id)!;
        list.Refresh();
    }
}

public sealed class UserProfileCommentTemplateSelectPresenter : CommentPicker
{
    [Authored] readonly Color word1Color = Color.Parse("#FF0000"), word2Color = Color.Parse("#0000FF");

    protected override IEnumerable<int> Ids => MasterData.GetMCommentTemplateAllDatas().Select(static row => row.ID);

    protected override string? TextOf(int id) => WithOwnWords(id, colors: null);

    protected override string RowTextOf(int id) => WithOwnWords(id, new(word1Color, word2Color))!;

    static string? WithOwnWords(int id, UserComment.Colors? colors) => MasterData.GetMCommentTemplate(id) is { } row
        ? UserComment.GetComment(id, row.default_word_id_1, row.default_word_id_2, colors)
        : null;
}

public sealed class UserProfileCommentWordSelectPresenter : CommentPicker
{
    protected override IEnumerable<int> Ids => MasterData.GetMCommentWordAllDatas().Select(static row => row.ID);

    protected override string? TextOf(int id) => MasterData.GetMCommentWord(id)?.word;
}
