using Nerith.Entity;
using Nerith.Util.Extension;
using Lines = Nerith.Util.String;

namespace Nerith.CommonWindow;

/// <summary>
/// A speech balloon next to a figure's head. It stays within the screen, and its tail points at the figure.
/// </summary>
public sealed class SerifBalloon
{
    /// <summary>Margin on either side, relative to the width of the screen.</summary>
    const float Margin = 0.05f;

    /// <summary>
    /// Minimum distance of the tail from the balloon's ends in canvas units; assumed height of a head in metres.
    /// </summary>
    const float TailInset = 40, HeadHeight = 1.3f;

    static readonly PerGame<Dictionary<string, Dictionary<string, string>>> tips = new(static () => []);

    SerifBalloonView? view;
    Vector2 shift;

    /// <summary>Help texts for the words that a line can contain in brackets.</summary>
    public static Dictionary<string, Dictionary<string, string>> TipsData => tips.Value;

    public Vector2 QuakeOffset { get; set; }

    public bool IsReady => view.Alive() is not null;

    /// <param name="parent">A canvas, or a node that fills the screen.</param>
    /// <param name="colors">Colours of the speakers, by their identifiers.</param>
    public void Create(
        Scenode parent, Scenode model, Camera camera, string cid, string text, BalloonParameter style,
        IReadOnlyDictionary<string, Color> colors, Action<Dictionary<string, string>> onTooltip, string? alias = null)
    {
        var color = colors.CheckedAt(cid) with { A = 1 };
        view = view.Alive() ?? ResourceLoader.Load<Scenode>("UI/SerifBalloon")!.Instantiate(parent).Get<SerifBalloonView>()!;
        view.Node.SetParent(parent);
        var (word, tip) = TipsData.FirstOrDefault(entry => text.Contains($"[{entry.Key}]"));
        var plain = word is null ? text : text.Replace($"[{word}]", word);
        var lines = Lines.LineCount(plain);
        var widthType = SerifBalloonTraits.GetBalloonWidthType(Lines.GetMaxLineLength(plain));
        var traits = SerifBalloonTraits.Of(style.Kind);
        var size = traits.GetBalloonSize(lines, widthType);
        shift = traits.Position(lines, widthType) * new Vector2(size.X, SerifBalloonTraits.Unit);

        view.Show(word is null ? text : text.Replace($"[{word}]", $"<color=red>{word}</color>"), style, size, traits.Tail);
        view.OfferHelp(word is null ? null : () => onTooltip(tip));
        if (traits.Tail is null)
            view.ShowCaption(CaptionOf(cid, widthType), color);
        else
            view.ShowName(alias ?? NameUtil.GetFullName(cid), color, traits.GetNamePlateDiffPosition(lines, widthType));
        CorrectIntoCamera(model, camera);
    }

    public void CorrectIntoCamera(Scenode model, Camera camera)
    {
        if (view.Alive()?.Transform is not Quadnode { Parent: Quadnode { Rect: var screen } } balloon)
            return;
        var head = model.FindBelow("SK_Head")?.Transform.Position ?? model.Transform.Position + Vector3.UnitY * HeadHeight;
        var seen = (camera.WorldToViewport(head).AsVector2() - new Vector2(0.5f)) * screen.Size;
        var wanted = seen + shift + Vector2.UnitY * MathF.Sign(shift.Y) * balloon.SizeDelta.Y / 2;
        var room = Vector2.Max((screen.Size * new Vector2(1 - 2 * Margin, 1) - balloon.SizeDelta) / 2, Vector2.Zero);
        balloon.AnchoredPosition = Vector2.Clamp(wanted, -room, room) + QuakeOffset;
        var reach = balloon.SizeDelta.X / 2 - TailInset;
        view!.PointTail(Math.Clamp(seen.X - balloon.AnchoredPosition.X, -reach, reach));
    }

    /// <summary>Closes the balloon; false if there was none.</summary>
    public bool Close()
    {
        var wasOpen = IsReady;
        view.Alive()?.Node.Destroy();
        view = null;
        return wasOpen;
    }

    static string CaptionOf(string cid, int widthType) => widthType switch
    {
        4 => cid.ToUpperInvariant(),
        8 => NameUtil.GetAlphabetFullName(cid),
        _ => $"{NameUtil.GetAlphabetFullName(cid)} - {TimeEx.NowDateTime:HH\\:mm}"
    };
}
