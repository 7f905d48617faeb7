using System.Text;

namespace Nerith.Engine;

/// <summary>
/// Shows what a web page says, in the looks of the game. Its links open in the browser. What it shows is made from
/// copies of the three originals, which are switched off themselves.
/// </summary>
[OnQuad]
public class WebView : Component
{
    readonly List<Scenode> shown = [];
    WebExchange? exchange;

    [Authored] public Text Heading { get; set; } = null!;

    [Authored] public Text Paragraph { get; set; } = null!;

    /// <summary>The first text in it shows the words of the link.</summary>
    [Authored] public Button Link { get; set; } = null!;

    /// <summary>Takes the heading with which a page begins, which then doesn't stand in the page.</summary>
    [Authored] public Text? Title { get; set; }

    /// <summary>Shown instead of a page that cannot be had.</summary>
    [Authored] public string Failure { get; set; } = "";

    /// <summary>A page, or what stands for it, can be seen.</summary>
    [Authored] public AuthoredEvent Loaded { get; private set; } = new();

    /// <summary>Shows the page at an address; the present one stays until then.</summary>
    public void Load(string address)
    {
        exchange?.Abort();
        var current = exchange = new WebExchange("GET", address);
        exchange.Send().Finished += answer =>
        {
            if (!IsAlive || exchange != current)
                return;
            Show(answer.Value!.Error is null ? Encoding.UTF8.GetString(answer.Value.Body) : "", new Uri(address));
            Loaded.Invoke();
        };
    }

    protected override void OnCreate()
    {
        foreach (var original in new[] { Heading.Node, Paragraph.Node, Link.Node })
            original.ActiveSelf = false;
    }

    protected override void OnDestroy() => exchange?.Abort();

    void Show(string html, Uri page)
    {
        shown.ForEach(node => node.Destroy());
        shown.Clear();
        var blocks = WebPage.Read(html);
        if (blocks.Count == 0)
            blocks.Add((PageBlock.Paragraph, Failure, null));
        if (Title is not null && blocks[0] is (PageBlock.Heading, var title, _))
        {
            (Title.IsLiteral, Title.Value) = (true, title);
            blocks.RemoveAt(0);
        }
        foreach (var (kind, text, address) in blocks)
        {
            var node = (kind switch { PageBlock.Heading => Heading.Node, PageBlock.Link => Link.Node, _ => Paragraph.Node }).Clone();
            node.ActiveSelf = true;
            shown.Add(node);
            // The page comes from outside: its words are shown as they are.
            var words = node.Below<Text>()!;
            words.IsLiteral = true;
            words.Value = kind == PageBlock.Item ? $"・{text}" : text;
            if (address is not null && Uri.TryCreate(page, address, out var target))
                node.Get<Button>()!.Clicked.Subscribe(_ => Device.OpenPage(target.AbsoluteUri));
        }
    }
}
