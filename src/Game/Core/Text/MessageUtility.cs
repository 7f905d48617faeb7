using System.Globalization;

namespace Nerith.General;

/// <summary>Texts of the master data, with their marks for line breaks and the player's name filled in.</summary>
public static class MessageUtility
{
    public static string GetMessage(int id) =>
        Enum.IsDefined((MessageDefine.eMessageIds)id) && MasterData.GetMMessage(id) is { } row
            ? DescriptionReplace(row.Message)
            : string.Create(CultureInfo.InvariantCulture, $"Invalid Argument(eMessageIds) : {id} ");

    public static string GetMessage(MessageDefine.eMessageIds id) => GetMessage((int)id);

    /// <summary>What a locked button says: how the step is reached that opens it.</summary>
    public static string GetMessage(TutorialDefine.eTutorialIds step) => GetMessage(TutorialDefine.ExchangeMassageId(step));

    public static string GetMessage(string name) =>
        name.Parse<MessageDefine.eMessageIds>(0) is not 0 and var id ? GetMessage(id) : $"Invalid Argument(string) : {name} ";

    public static string DescriptionReplace(string? text) =>
        text?.Replace("<CR>", "\n").Replace("<USER_NAME>", Quote(LocalUser.Instance.UserName.CurrentValue)) ?? "";

    /// <summary>A name that a player has chosen, for the middle of a text: nothing in it can be taken for a tag or a marker.</summary>
    public static string Quote(string name) => name.Replace('<', '＜').Replace('>', '＞');

    public static string? ExcludeLinefeed(string? text) => text?.Replace("<CR>", "");
}
