using System.Xml.Linq;
using Nerith.Rules;
using static Nerith.Rules.DrawNames;

namespace Nerith.Makers.Draws;

/// <summary>Checks that the draw's pieces have every track, clip and effect that the game looks up by name.</summary>
sealed class DrawContract(Dictionary<string, XElement> pieces)
{
    static readonly bool[] either = [false, true];

    public void Check(MasterTables master)
    {
        CheckTeasers();
        foreach (var isTen in either)
            foreach (var revives in either)
            {
                CheckShards(Pieces.Fragment(isTen, revives), isTen ? Slots : 1, revives);
                if (isTen)
                    Need(Pieces.Fragment(isTen, revives), Tracks.NarrowCamera);
            }
        foreach (var piece in Pieces.Ranks.SelectMany(rank => either.Select(isCharacter => Pieces.Rankup(isCharacter, rank))))
            Need(piece, Tracks.Rankup, Clips.Rankup);
        foreach (var piece in master.Rows<MCharacter>().Select(row => Pieces.Character(row.Id)))
        {
            CheckWords(piece);
            Need(piece, Tracks.Camera);
        }

        Need(Pieces.Card, Tracks.Card);
        Need(Pieces.Card, Tracks.Name);
        Need(Pieces.Card, Tracks.CardSound, Clips.Sound);
        Need(Pieces.MovingCard, Tracks.Rankup, Clips.Rankup);
        foreach (var piece in (string[])[Pieces.Still, Pieces.DiscStill])
        {
            CheckWords(piece);
            Need(piece, Tracks.Figure);
            Need(piece, Tracks.Background);
        }
    }

    void CheckTeasers()
    {
        foreach (var track in (string[])[Tracks.Warp, Tracks.Wink, Tracks.Common, Tracks.Duo])
            Need(Pieces.Main, track);
        Need(Pieces.Main, Tracks.Fragment, Tracks.Fragment);
        var parts = Piece(Pieces.Main).Attribute("resolveReferences")!.Value.Split(", ");
        if (parts.Length <= Binders.Common)
            throw Fault(Pieces.Main, $"{Binders.Common + 1} parts at least");
        Need(parts[Binders.Gate], Tracks.Smile);
        Need(parts[Binders.Gate], Tracks.Happy);
        Need(parts[Binders.Warp], Tracks.BlueWarp);
        Need(parts[Binders.Warp], Tracks.GoldWarp);
        Need(parts[Binders.Common], Tracks.Shine, Spares.Shine[0]);
        Need(parts[Binders.Common], Tracks.Charge, Spares.Charge[0]);
        Need(parts[Binders.Common], Tracks.Flash, Spares.Flash[0]);
        NeedSpare(parts[Binders.Common], [.. Spares.Shine, .. Spares.Charge, .. Spares.Flash]);
    }

    void CheckShards(string piece, int slots, bool revives)
    {
        NeedSpare(piece, [.. Spares.Card, .. Spares.Character, .. Spares.Flash]);
        if (revives)
            NeedSpare(piece, [.. Spares.Shine.Take(2), .. Spares.Charge.Take(2)]);
        if ((double)Piece(piece).Element("asset")!.Attribute("length")! <= TapTime(slots > 1))
            throw Fault(piece, $"to last beyond the tap at {TapTime(slots > 1)} s");
        for (var slot = 0; slot < slots; slot++)
        {
            var shard = Tracks.Slot("Fragment", slot);
            Need(piece, shard, shard);
            Need(piece, Tracks.Slot("Flash", slot), Spares.Flash[0]);
            Need(piece, Tracks.Slot("Fragment_SE", slot), Clips.Sound);
            if (!revives)
                continue;
            Need(piece, Tracks.Revive("Fragment", slot), shard);
            Need(piece, Tracks.Revive("Flash", slot), Spares.Flash[0]);
            Need(piece, Tracks.Revive("Shine", slot), Spares.Shine[0]);
            Need(piece, Tracks.Revive("Charge", slot), Spares.Charge[0]);
            Need(piece, Tracks.Revive("Burst", slot));
        }
    }

    void CheckWords(string piece)
    {
        Need(piece, Tracks.Name);
        Need(piece, Tracks.Voice, Clips.Voice);
        Need(piece, Tracks.Line, Clips.Line);
        Need(piece, Tracks.Letters);
    }

    void Need(string piece, string trackName, string? clip = null)
    {
        var track = Piece(piece).Element("asset")!.Elements().FirstOrDefault(track => NameOf(track) == trackName)
            ?? throw Fault(piece, $"a track \"{trackName}\"");
        if (clip is not null && !track.Elements().Select(NameOf).Contains(clip))
            throw Fault(piece, $"a clip \"{clip}\" on its track \"{trackName}\"");
    }

    void NeedSpare(string piece, string[] effects)
    {
        var ready = Piece(piece).Elements().Where(node => NameOf(node) == Spares.Folder).Elements().Select(NameOf);
        if (effects.Except(ready).FirstOrDefault() is { } missing)
            throw Fault(piece, $"a spare {missing}");
    }

    XElement Piece(string name) =>
        pieces.GetValueOrDefault(name) ?? throw new InvalidDataException($"content/Draws needs a show \"{name}\"");

    static string? NameOf(XElement element) => (string?)element.Attribute("name");

    static InvalidDataException Fault(string piece, string what) => new($"the show \"{piece}\" of content/Draws needs {what}");
}
