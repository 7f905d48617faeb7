using static Nerith.General.FacialDefine;
using static Nerith.General.FacialDefine.eFacialTags;

namespace Nerith.ADV;

// Reading expressions. A script names an expression by its tag, or by the number of one figure's clip for it.
public static partial class Utility
{
    static readonly Dictionary<int, eFacialTags> facialCodes = NumberFaces();

    public static eFacialTags ParseFacialTag(string? text, eFacialTags otherwise = Default) =>
        TryParse(text, out var code) ? facialCodes.GetValueOrDefault(code, otherwise) : StringToEnum(text, otherwise);

    static Dictionary<int, eFacialTags> NumberFaces()
    {
        eFacialTags[] whole =
        [
            MouseA, CloseEyeDown, CloseEyeUp, CloseArchL, MouseE, Anger, Annoyed, Blue, Cry, Default, Dubious, Embarrassed, Joy, Nmm,
            Trouble, Really, Sadness, Scornful, Shock, Shouting, Smile, Surprise, Trouble, EyeHalfR, EyeHalfL, MouseI, MouseM, MouseO,
            MouseSH, MouseU
        ];
        eFacialTags[] basic =
        [
            MouseA, CloseEyeDown, MouseE, Anger, Cry, Default, Joy, Really, Shouting, Smile, Trouble, EyeHalfR, EyeHalfL, MouseI, MouseM,
            MouseO, MouseSH, MouseU
        ];
        eFacialTags[] further = [CloseEyeUp, CloseArchL, Annoyed, Blue, Dubious, Embarrassed, Nmm, Trouble, Sadness, Scornful, Shock, Surprise];
        (int First, eFacialTags[] Faces, int Times)[] runs =
        [
            (910, whole, 11), (1240, [.. whole[..14], .. whole[15..]], 1), (1576, basic, 2), (1666, [Trouble], 1),
            (1667, [.. whole[..15], Plot, .. whole[15..]], 1), (1712, whole, 2), (1772, further, 2)
        ];
        return runs.SelectMany(static run => Enumerable.Range(0, run.Faces.Length * run.Times)
            .Select(i => (run.First + i, run.Faces[i % run.Faces.Length]))).ToDictionary();
    }
}
