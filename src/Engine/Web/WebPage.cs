using System.Net;
using System.Text;
using System.Text.RegularExpressions;

namespace Nerith.Engine;

/// <summary>
/// Reads the content of a web page without its layout: headings, paragraphs, list items, links and pictures in their
/// order.
/// </summary>
static partial class WebPage
{
    public static List<(PageBlock Kind, string Text, string? Address)> Read(string html)
    {
        var blocks = new List<(PageBlock, string, string?)>();
        var text = new StringBuilder();
        var kind = PageBlock.Paragraph;
        var address = (string?)null;
        foreach (Match piece in Pieces().Matches(Unseen().Replace(html, "")))
        {
            if (!piece.Groups["tag"].Success)
            {
                // Line breaks and indentation in the file have no meaning.
                text.Append(Blanks().Replace(WebUtility.HtmlDecode(piece.Value), " "));
                continue;
            }
            var isEnd = piece.Groups["end"].Length > 0;
            switch (piece.Groups["tag"].Value.ToLowerInvariant())
            {
                case "br":
                    text.Append('\n');
                    break;
                case "h1" or "h2" or "h3" or "h4":
                    Begin(isEnd ? PageBlock.Paragraph : PageBlock.Heading);
                    break;
                case "li":
                    Begin(isEnd ? PageBlock.Paragraph : PageBlock.Item);
                    break;
                case "a" when piece.Groups["address"].Success || isEnd:
                    Begin(isEnd ? PageBlock.Paragraph : PageBlock.Link);
                    address = isEnd ? null : WebUtility.HtmlDecode(piece.Groups["address"].Value);
                    break;
                case "img" when piece.Groups["address"].Success:
                    Begin(kind);
                    blocks.Add((PageBlock.Picture, "", WebUtility.HtmlDecode(piece.Groups["address"].Value)));
                    break;
                case "p" or "div" or "section" or "article" or "header" or "footer" or "ul" or "ol" or "table" or "tr" or "hr":
                    Begin(PageBlock.Paragraph);
                    break;
            }
        }
        Begin(PageBlock.Paragraph);
        return blocks;

        void Begin(PageBlock next)
        {
            var said = string.Join('\n', text.ToString().Split('\n').Select(line => line.Trim())).Trim('\n');
            if (said.Length > 0)
                blocks.Add((kind, said, address));
            text.Clear();
            kind = next;
        }
    }

    /// <summary>
    /// The parts of a page that are not shown. One that is never closed reaches to the page's end, as in a browser, so
    /// that nothing is searched more than once.
    /// </summary>
    [GeneratedRegex("<!--.*?(?:-->|\\z)|<(script|style)\\b.*?(?:</\\1\\s*>|\\z)|<head\\b.*?(?:</head\\s*>|(?=<body\\b)|\\z)|<!doctype[^<>]*>",
        RegexOptions.Singleline | RegexOptions.IgnoreCase)]
    private static partial Regex Unseen();

    [GeneratedRegex("<(?<end>/?)(?<tag>[a-zA-Z][a-zA-Z0-9]*)(?:[^<>]*?\\b(?:href|src)\\s*=\\s*[\"'](?<address>[^\"']*)[\"'])?[^<>]*>|[^<]+|<")]
    private static partial Regex Pieces();

    [GeneratedRegex("\\s+")]
    private static partial Regex Blanks();
}

enum PageBlock { Paragraph, Heading, Item, Link, Picture }
