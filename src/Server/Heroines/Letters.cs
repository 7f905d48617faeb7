using System.Globalization;
using Nerith.Api.DataUserProfile;
using Nerith.Api.Profile;

namespace Nerith.Server;

/// <summary>
/// Letters from heroines to the player: one from each whom the player has met, under the heroine's id. No screen shows
/// them yet.
/// </summary>
static class Letters
{
    const int PageSize = 10;

    static readonly Dictionary<int, Text> texts = File.ReadLines(ContentFolder.At("Server/letters.txt"))
        .Where(static line => !line.StartsWith('#')).Select(static line => line.Split(" | "))
        .ToDictionary(
            static line => int.Parse(line[0], CultureInfo.InvariantCulture),
            static line => new Text(line[1], line[2], line[3]));

    sealed record Text(string Tag, string Title, string Message);

    /// <summary>The newest first; pages count from 1.</summary>
    [Operation("api/profile/get_letter")]
    static ResponseGetLetter List(Player player, RequestGetLetter request)
    {
        var pages = LettersTo(player).OrderByDescending(static letter => letter.SendAt, StringComparer.Ordinal)
            .Chunk(PageSize).ToList();
        return new() { LetterTotalPage = pages.Count,
            LetterList = { pages.ElementAtOrDefault(request.PageNo - 1) ?? [] } };
    }

    [Operation("api/profile/get_letter_details")]
    static ResponseGetLetterDetails Read(Player player, RequestGetLetterDetails request) =>
        LettersTo(player).Any(letter => letter.UserLetterId == request.UserLetterId)
            ? new() { Message = texts[request.UserLetterId].Message }
            : throw new GameError(ErrorCode.InvalidInventoryOperation, "手紙が見つかりません");

    static IEnumerable<Letter> LettersTo(Player player) =>
        from heroine in player.Heroines
        where texts.ContainsKey(heroine.HeroineId)
        let text = texts[heroine.HeroineId]
        select new Letter
        {
            UserLetterId = heroine.HeroineId, SendAt = heroine.GetAt, Title = text.Title, HashTag = text.Tag
        };
}
