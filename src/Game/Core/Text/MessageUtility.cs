using System.Globalization;

namespace Nerith.General;

/// <summary>Texts of the master data, with line breaks and the player's name filled in.</summary>
public static class MessageUtility
{
    public static string GetMessage(int id) =>
        Enum.IsDefined((MessageDefine.eMessageIds)id) && MasterData.GetMMessage(id) is { } row
            ? DescriptionReplace(row.Message)
            : string.Create(CultureInfo.InvariantCulture, $"Invalid Argument(eMessageIds) : {id} ");

    public static string GetMessage(MessageDefine.eMessageIds id) => GetMessage((int)id);

    /// <summary>The text of a locked button: how the player reaches the step that unlocks it.</summary>
    public static string GetMessage(TutorialDefine.eTutorialIds step) =>
        GetMessage(TutorialDefine.ExchangeMassageId(step));

    public static string GetMessage(string name)
    {
        var id = name.Parse<MessageDefine.eMessageIds>(0);
        return id == 0 ? $"Invalid Argument(string) : {name} " : GetMessage(id);
    }

    public static string DescriptionReplace(string? text) =>
        text?.Replace("<CR>", "\n").Replace("<USER_NAME>", Quote(LocalUser.Instance.UserName.CurrentValue)) ?? "";

    /// <summary>
    /// A player's name for use within a text. Its angle brackets are replaced, so that nothing in it counts as a tag.
    /// </summary>
    public static string Quote(string name) => name.Replace('<', '＜').Replace('>', '＞');

    public static string? ExcludeLinefeed(string? text) => text?.Replace("<CR>", "");
}
