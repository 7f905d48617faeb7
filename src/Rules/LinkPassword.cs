namespace Nerith.Rules;

/// <summary>The password with which an account opens on another device.</summary>
public static class LinkPassword
{
    /// <summary>8 to 16 letters and digits, among them a capital, a small letter and a digit.</summary>
    public static bool IsAllowed(string text) => text.Length is >= 8 and <= 16 && text.All(char.IsAsciiLetterOrDigit)
        && text.Any(char.IsAsciiLetterUpper) && text.Any(char.IsAsciiLetterLower) && text.Any(char.IsAsciiDigit);
}
