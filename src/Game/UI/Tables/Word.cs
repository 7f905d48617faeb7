namespace Nerith.UI;

/// <summary>The texts that screens share.</summary>
public static partial class Word
{
    public const string ERROR_TITLE = "エラー";
    public const string FRAGMENT_GENERAL_NAME = "{0}【{1}】のピース";
}
