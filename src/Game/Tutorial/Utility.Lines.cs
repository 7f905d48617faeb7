using System.Runtime.CompilerServices;
using static Nerith.General.TutorialGuideCharaSkeletalManager;
using Face = Nerith.General.TutorialGuideCharaDialogPresenter.Context.Preset;
using Line = Nerith.General.TutorialGuideCharaDialogPresenter.Context;
using Lines = System.Collections.Generic.IReadOnlyList<Nerith.General.TutorialGuideCharaDialogPresenter.Context>;

namespace Nerith.Tutorial;

// What the guide says. The lines of each set stand in the table tutorial_lines.
public static partial class Utility
{
    public const Emote DefaultEmote = Emote.Default;
    public const Mouth DefaultFacial = Mouth.Default;

    static readonly Dictionary<string, Face> faces = new()
    {
        ["NORMAL_Default"] = new(Emote.Default, Mouth.Default),
        ["NORMAL_HappyA"] = new(Emote.Default, Mouth.HappyA),
        ["TALK_Default"] = new(Emote.Talk, Mouth.Default),
        ["TALK_HappyA"] = new(Emote.Talk, Mouth.HappyA),
        ["TALK_HalfEyes"] = new(Emote.Talk, Mouth.HappyA, IsHalfEye: true),
        ["TALK_HappyC"] = new(Emote.Talk, Mouth.HappyC),
        ["THINK_Default"] = new(Emote.Think, Mouth.Think, IsThinkBrow: true),
        ["THINK_BrowHappyA"] = new(Emote.Think, Mouth.HappyA, IsThinkBrow: true),
        ["THINK_DefaultHappyA"] = new(Emote.Think, Mouth.HappyA),
        ["HAPPY_DefaultA"] = new(Emote.Happy, Mouth.HappyA),
        ["HAPPY_DefaultB"] = new(Emote.Happy, Mouth.HappyB),
        ["HAPPY_DefaultC"] = new(Emote.Happy, Mouth.HappyC),
        ["HAPPY_HalfEyes"] = new(Emote.Happy, Mouth.HappyA, IsHalfEye: true),
        ["HAPPY_HalfEyes_B"] = new(Emote.Happy, Mouth.HappyB, IsHalfEye: true),
        ["HAPPY_ThinkMouth"] = new(Emote.Happy, Mouth.Think, IsThinkBrow: true),
    };

    public static Face DefaultPreset { get; } = new(DefaultEmote, DefaultFacial);

    public static Lines TUTORIAL_GCSET_002_0 => LineSet();
    public static Lines TUTORIAL_GCSET_002_1 => LineSet();
    public static Lines TUTORIAL_GCSET_002_2 => LineSet();
    public static Lines TUTORIAL_GCSET_002_3 => LineSet();
    public static Lines TUTORIAL_GCSET_002_4 => LineSet();
    public static Lines TUTORIAL_GCSET_002_5 => LineSet();
    public static Lines TUTORIAL_GCSET_002_6 => LineSet();
    public static Lines TUTORIAL_GCSET_003_0 => LineSet();
    public static Lines TUTORIAL_GCSET_003_1 => LineSet();
    public static Lines TUTORIAL_GCSET_003_2 => LineSet();
    public static Lines TUTORIAL_GCSET_003_3 => LineSet();
    public static Lines TUTORIAL_GCSET_004_0 => LineSet();
    public static Lines TUTORIAL_GCSET_004_1 => LineSet();
    public static Lines TUTORIAL_GCSET_004_2 => LineSet();
    public static Lines TUTORIAL_GCSET_004_4 => LineSet();
    public static Lines TUTORIAL_GCSET_004_5 => LineSet();
    public static Lines TUTORIAL_GCSET_004_6 => LineSet();
    public static Lines TUTORIAL_GCSET_005_0 => LineSet();
    public static Lines TUTORIAL_GCSET_005_1 => LineSet();
    public static Lines TUTORIAL_GCSET_005_2 => LineSet();
    public static Lines TUTORIAL_GCSET_005_3 => LineSet();
    public static Lines TUTORIAL_GCSET_006_0 => LineSet();
    public static Lines TUTORIAL_GCSET_006_1 => LineSet();
    public static Lines TUTORIAL_GCSET_008_0 => LineSet();
    public static Lines TUTORIAL_GCSET_008_1 => LineSet();
    public static Lines TUTORIAL_GCSET_008_2 => LineSet();
    public static Lines TUTORIAL_GCSET_008_3 => LineSet();
    public static Lines TUTORIAL_GCSET_008_4 => LineSet();
    public static Lines TUTORIAL_GCSET_008_5 => LineSet();
    public static Lines TUTORIAL_GCSET_008_6 => LineSet();
    public static Lines TUTORIAL_GCSET_008_7 => LineSet();
    public static Lines TUTORIAL_GCSET_015_0 => LineSet();
    public static Lines TUTORIAL_GCSET_015_1 => LineSet();
    public static Lines TUTORIAL_GCSET_015_2 => LineSet();
    public static Lines TUTORIAL_GCSET_015_3 => LineSet();
    public static Lines TUTORIAL_GCSET_015_4 => LineSet();
    public static Lines TUTORIAL_GCSET_009_0 => LineSet();
    public static Lines TUTORIAL_GCSET_009_1 => LineSet();
    public static Lines TUTORIAL_GCSET_009_2 => LineSet();
    public static Lines TUTORIAL_GCSET_016_0 => LineSet();
    public static Lines TUTORIAL_GCSET_016_1 => LineSet();
    public static Lines TUTORIAL_GCSET_016_2 => LineSet();
    public static Lines TUTORIAL_GCSET_010_0 => LineSet();
    public static Lines TUTORIAL_GCSET_011_0 => LineSet();
    public static Lines TUTORIAL_GCSET_011_1 => LineSet();
    public static Lines TUTORIAL_GCSET_011_2 => LineSet();
    public static Lines TUTORIAL_GCSET_011_3 => LineSet();
    public static Lines TUTORIAL_GCSET_012_0 => LineSet();
    public static Lines TUTORIAL_GCSET_012_1 => LineSet();
    public static Lines TUTORIAL_GCSET_026_0 => LineSet();
    public static Lines TUTORIAL_GCSET_026_1 => LineSet();
    public static Lines TUTORIAL_GCSET_007_0 => LineSet();
    public static Lines TUTORIAL_GCSET_031_0 => LineSet();
    public static Lines TUTORIAL_GCSET_029_0 => LineSet();
    public static Lines TUTORIAL_GCSET_027_0 => LineSet();
    public static Lines TUTORIAL_GCSET_028_0 => LineSet();
    public static Lines TUTORIAL_GCSET_068_0 => LineSet();
    public static Lines TUTORIAL_GCSET_068_1 => LineSet();
    public static Lines TUTORIAL_GCSET_017_0 => LineSet();
    public static Lines TUTORIAL_GCSET_SHOP => LineSet();
    public static Lines TUTORIAL_GCSET_020_0 => LineSet();
    public static Lines TUTORIAL_GCSET_025_0 => LineSet();

    static ILookup<string, Line> LineSets => field ??= TableText.Sections("tutorial_lines").ToLookup(
        static row => row.Section,
        static row => new Line(MasterData.GetMTutorialVoiceFromTag((TutorialVoiceDefine.TutorialVoiceTag)int.Parse(row.Words[0]))!,
            faces[row.Words[1]], ShowEffect: row.Words is [_, _, "effect"]));

    static Lines LineSet([CallerMemberName] string name = "") => [.. LineSets[name]];
}
