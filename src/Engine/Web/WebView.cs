using System.Text;

namespace Nerith.Engine;

/// <summary>
/// Shows what a web page says, in the looks of the game. Its links open in the browser. What it shows is made from
/// copies of the originals, which are switched off themselves.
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

    /// <summary>The first image in it shows a picture, at its own size or as wide as the page.</summary>
    [Authored] public Scenode Picture { get; set; } = null!;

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

    /// <summary>What cannot be had, or is not a picture, takes no room.</summary>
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
        var (room, image) = ((Quadnode)frame.Transform, frame.Below<RawImage>(inactive: true)!);
        frame.ActiveSelf = true;
        // Only now the page gives it its width.
        ((Quadnode)room.Parent!).LayOutNow();
        var scale = MathF.Min(1, room.Width / picture.Width);
        image.Texture = picture;
        (image.Quad.Width, image.Quad.Height) = (picture.Width * scale, picture.Height * scale);
        room.Height = image.Quad.Height;
    }
}
