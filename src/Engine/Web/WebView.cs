using System.Text;

namespace Nerith.Engine;

/// <summary>
/// Shows the content of a web page in the style of the game. Its links open in the browser. The page is built from
/// copies of the original nodes, which are switched off themselves.
/// </summary>
[OnQuad]
public class WebView : Component
{
    readonly List<Scenode> shown = [];
    WebExchange? exchange;

    [Authored] public Text Heading { get; set; } = null!;

    [Authored] public Text Paragraph { get; set; } = null!;

    /// <summary>The original of a link. The first text in it shows the link's words.</summary>
    [Authored] public Button Link { get; set; } = null!;

    /// <summary>
    /// The original of a picture. The first image in it shows the picture, at its own size or as wide as the page.
    /// </summary>
    [Authored] public Scenode Picture { get; set; } = null!;

    /// <summary>A text outside the page that shows the page's first heading instead.</summary>
    [Authored] public Text? Title { get; set; }

    /// <summary>The text that is shown when a page cannot be loaded.</summary>
    [Authored] public string Failure { get; set; } = "";

    /// <summary>Raised when a page, or the text in its place, is shown.</summary>
    [Authored] public AuthoredEvent Loaded { get; private set; } = new();

    /// <summary>Loads and shows the page at an address. The present one stays until then.</summary>
    public void Load(string address)
    {
        exchange?.Abort();
        var current = new WebExchange("GET", address);
        exchange = current;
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
        foreach (var original in new[] { Heading.Node, Paragraph.Node, Link.Node, Picture })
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
            Title.IsLiteral = true;
            Title.Value = title;
            blocks.RemoveAt(0);
        }
        foreach (var (kind, text, address) in blocks)
        {
            if (kind == PageBlock.Picture)
            {
                if (Uri.TryCreate(page, address, out var source))
                    shown.Add(Fetch(source, Picture.Clone()));
                continue;
            }
            var original = kind switch
            {
                PageBlock.Heading => Heading.Node,
                PageBlock.Link => Link.Node,
                _ => Paragraph.Node
            };
            var node = original.Clone();
            node.ActiveSelf = true;
            shown.Add(node);
            // The page comes from outside, so tags in its words are not read.
            var words = node.Below<Text>()!;
            words.IsLiteral = true;
            words.Value = kind == PageBlock.Item ? $"・{text}" : text;
            if (address is not null && Uri.TryCreate(page, address, out var target))
                node.Get<Button>()!.Clicked.Subscribe(_ => Device.OpenPage(target.AbsoluteUri));
        }
    }

    /// <summary>Loads a picture of the page. It stays hidden if it cannot be loaded or is not a picture.</summary>
    static Scenode Fetch(Uri source, Scenode frame)
    {
        var exchange = new WebExchange("GET", source.AbsoluteUri);
        frame.WhenDestroyed(exchange.Abort);
        exchange.Send().Finished += answer =>
        {
            if (!frame.IsAlive || answer.Value!.Error is not null)
                return;
            try
            {
                Fit(frame, Texture.Decode(answer.Value.Body, source.AbsoluteUri));
            }
            catch (InvalidDataException error)
            {
                Log.Warn(error.Message);
            }
        };
        return frame;
    }

    static void Fit(Scenode frame, Texture picture)
    {
        frame.WhenDestroyed(picture.Dispose);
        var room = (Quadnode)frame.Transform;
        var image = frame.Below<RawImage>(inactive: true)!;
        frame.ActiveSelf = true;
        // The page sets the width only once the picture is active.
        ((Quadnode)room.Parent!).LayOutNow();
        var scale = MathF.Min(1, room.Width / picture.Width);
        image.Texture = picture;
        image.Quad.Width = picture.Width * scale;
        image.Quad.Height = picture.Height * scale;
        room.Height = image.Quad.Height;
    }
}
