using Nerith.Makers.Scenes;
using Nerith.Makers.Shows;
using static Nerith.Makers.Shows.TimelineXml;
using static Nerith.Rules.DrawNames;

namespace Nerith.Makers.Draws;

// What lies over the stage: full-screen colours, a card's picture, a spoken line.
sealed partial class DrawPiece
{
    /// <summary>The shortest time between two flashes of the whole screen, in seconds.</summary>
    const float Calm = 1 / 3f;

    /// <summary>A veil whose colour has more green than this, and that covers more than half, is a flash.</summary>
    const byte Bright = 0xA0, Half = 0x80;

    float? lastFlash;

    void Veil(VerbCall call)
    {
        var (from, to) = Ends(call[0]);
        if (IsBright(from) || IsBright(to))
        {
            // A veil that lifts just where it has closed is one flash.
            var peak = IsBright(to) ? call.End() : call.Time;
            if (peak - lastFlash is > Beyond and < Calm)
                throw new FormatException($"the picture has flashed only {peak - lastFlash:0.00} s before; leave a third of a second");
            lastFlash = peak;
        }
        Tint(call, Tracks.WhiteOut);

        static bool IsBright(string color) => Convert.FromHexString(color[1..].PadRight(8, 'F')) is [_, > Bright, _, > Half];
    }

    void Tint(VerbCall call, string track)
    {
        var lane = WriterOf(Track("UIGraphicTrack", track));
        var (from, to) = Ends(call[0]);
        lane.Set(call.Time, Element("UIGraphicClip", ("from", from), ("to", to), ("easingPattern", call.Line["ease"])));
        if (call.End() < length)
            lane.Set(call.End(), Element("UIGraphicClip", ("from", to), ("to", to)));
    }

    /// <summary>Stretches a picture to so many times the screen.</summary>
    void Zoom(VerbCall call)
    {
        var from = Ends(call[0]).From.ToNumber() / 2;
        var to = Ends(call[0]).To.ToNumber() / 2;
        Lead(call, Track("TransformAnchorTrack", TrackOf(call)), "TransformAnchorClip", call.Line["ease"],
            ("min", Corner(-from), Corner(-to)), ("max", Corner(from), Corner(to)));

        static string Corner(float reach) => FormattableString.Invariant($"{0.5f + reach:0.###} {0.5f + reach:0.###}");
    }

    void Line(VerbCall call)
    {
        const float FramesPerSecond = 30;
        var (from, to) = Ends(call[0]);
        Track("TypesettingTrack", Tracks.Letters).Add(Clip("TypesettingClip", call.Time, End(call)).With(
            Element("move", ("start", from.Replace(',', ' ')), ("end", to.Replace(',', ' ')), ("easingPattern", "CubicOut")),
            Element("fadeIn", ("frame", call.Line.Number("in") * FramesPerSecond)),
            Element("fadeOut", ("frame", call.Line.Number("out") * FramesPerSecond))));
        Control(call, Tracks.Line, Clips.Line, source: Clips.Line, End(call));
    }
}
