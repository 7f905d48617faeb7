using Nerith.Api.DataUserFriend;

namespace Nerith.General;

/// <summary>Who fights the next battle, as the player has last chosen.</summary>
public static class ChosenParty
{
    const int Slots = 4;

    /// <summary>The number of the deck that fights, from 1.</summary>
    public static int DeckNo
    {
        get => Resume.DeckId.Value;
        set => Resume.DeckId.Value = value;
    }

    /// <summary>The number of the deck that other players fight in matches.</summary>
    public static int DefenseDeckNo
    {
        get => Resume.PvPDefenseDeckId.Value;
        set => Resume.PvPDefenseDeckId.Value = value;
    }

    public static int Power => LocalUser.Instance.GetDeckTotalPower(DeckNo);

    /// <summary>The player whose heroine helps; null for nobody.</summary>
    public static Friend? Assist
    {
        get => Resume.FriendAssist.Value is { FollowCode: not "" } friend ? friend : null;
        set => Resume.FriendAssist.Value = value ?? new();
    }

    /// <summary>The follow code by which the server knows the assist; empty for nobody.</summary>
    public static string AssistCode => Assist?.FollowCode ?? "";

    /// <summary>For each slot of the deck, whether its heroine is left out of the battle.</summary>
    public static bool[] LeftOut =>
        [.. Enumerable.Range(0, Slots).Select(static slot => (Resume.IsCharaNone.Value & 0b1000 >> slot) != 0)];

    static ResumeSettings Resume => ResumeSettings.Instance;

    /// <summary>Lets all heroines of the deck take part again.</summary>
    public static void LeaveNobodyOut()
    {
        Resume.IsCharaNone.Value = 0;
        Resume.SaveToPlayerPrefs();
    }
}
