using Nerith.UI;

namespace Nerith.General;

/// <summary>Builds a player's comment from the ids of its sentence and its two words.</summary>
public static class UserComment
{
    /// <summary>The colours of the two words.</summary>
    public readonly record struct Colors(Color First, Color Second);

    /// <summary>The comment as a text. If a word does not exist, its marker stays in the text.</summary>
    public static string GetComment(int commentId, int wordId1, int wordId2, Colors? colors = null)
    {
        if (MasterData.GetMCommentTemplate(commentId) is not { } template)
            return Word.DEFAULT_COMMENT;
        return Fill(Fill(template.comment, "<WORD_ID_1>", wordId1, colors?.First), "<WORD_ID_2>", wordId2, colors?.Second);

        static string Fill(string text, string marker, int wordId, Color? color) =>
            MasterData.GetMCommentWord(wordId) is { } row ? text.Replace(marker, SetColorToString(row.word, color)) : text;
    }

    public static bool HasWord1(int commentId) => MasterData.GetMCommentTemplate(commentId)?.default_word_id_1 > 0;

    public static bool HasWord2(int commentId) => MasterData.GetMCommentTemplate(commentId)?.default_word_id_2 > 0;

    static string SetColorToString(string word, Color? color) =>
        color is { } shade ? $"<color=#{Digits(shade.R)}{Digits(shade.G)}{Digits(shade.B)}>{word}</color>" : word;

    static string Digits(float channel) => $"{(int)MathF.Round(channel * byte.MaxValue):X2}";
}
