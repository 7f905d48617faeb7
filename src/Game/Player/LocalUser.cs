/*
 * Offers the player's names, birthday and chosen ids through one shared instance as reactive
 * properties, with texts starting empty and ids at 0. The properties cannot be replaced, so new
 * values go into the existing ones and subscribers stay attached.
 */
namespace Nerith.General;

/// <summary>The player as the server last told.</summary>
public sealed class LocalUser
{
    public static LocalUser Instance { get; } = new();

    public ReactiveProperty<string> userName { get; } = new("");
    public ReactiveProperty<string> userNickName { get; } = new("");
    public ReactiveProperty<string> userBirthday { get; } = new("");
    public ReactiveProperty<int> userCommentId { get; } = new();
    public ReactiveProperty<int> userWord1Id { get; } = new();
    public ReactiveProperty<int> userWord2Id { get; } = new();
    public ReactiveProperty<int> titleId { get; } = new();
    public ReactiveProperty<int> favoriteCharacterId { get; } = new();
    public ReactiveProperty<int> friendCharacterId { get; } = new();
}
