using System.Globalization;
using Nerith.Ebbet;
using Nerith.EventMacroDebug;

namespace Nerith.ADV;

/// <summary>
/// Converts the texts of a row to values. Missing texts give a default; only malformed vectors and colours throw.
/// </summary>
public static partial class Utility
{
    /// <summary>Frames per second in scripts, independent of the game's frame rate.</summary>
    public const float FramesPerSecond = 60;

    /// <summary>Default duration of a cross-fade between motions, in seconds and in frames.</summary>
    public const float DEFALT_ANIM_FADE_TIME = 0.3f;
    public const int DefaultAnimFadeFrames = 18;

    static readonly Dictionary<string, Color> colors = new()
    {
        ["white"] = Color.White, ["black"] = Color.Black, ["clear"] = Color.Clear,
        ["red"] = new(1, 0, 0), ["green"] = new(0, 1, 0), ["blue"] = new(0, 0, 1),
        ["cyan"] = new(0, 1, 1), ["magenta"] = new(1, 0, 1), ["yellow"] = new(1, 235 / 255f, 4 / 255f)
    };

    static readonly Dictionary<string, (Vector3 Neck, Vector3 Head, Vector3 Spine)> turns = new()
    {
        ["上"] = (new(0, 0, 30), new(0, 0, 20), new(0, 0, 30)),
        ["下"] = (new(0, 0, -30), new(0, 0, -20), new(0, 0, -30)),
        ["右"] = (new(-45, 0, 0), new(0, -35, 0), new(-30, 0, 0)),
        ["左"] = (new(45, 0, 0), new(0, 35, 0), new(30, 0, 0)),
        ["中央"] = default
    };

    public static bool TryParse(string? text, out int number) =>
        int.TryParse(text, CultureInfo.InvariantCulture, out number);

    public static int Parse(string? text, int otherwise) => TryParse(text, out var number) ? number : otherwise;

    public static float Parse(string? text, float otherwise) => Parse(text, (float?)null) ?? otherwise;

    public static float? Parse(string? text, float? otherwise) =>
        float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : otherwise;

    public static int ParseAnimFrame(string? text, int otherwise = DefaultAnimFadeFrames) => Parse(text, otherwise);

    /// <summary>The seconds that something lasts for which the script gives frames; 0 for what happens unseen.</summary>
    public static float ConvertFrameToSec(float frames) => ADVCmds.Reference is { IsCatchingUp: true }
        ? 0
        : EventMacroDebugWindow.DebugDurationSec(frames / FramesPerSecond);

    public static float HourToSecond(float hours) => hours * 3600;

    /// <summary>
    /// Emits once after some seconds of game time. With 0 seconds it emits immediately on subscription.
    /// </summary>
    public static Observable<Unit> WaitSecond(float seconds) =>
        seconds <= 0 ? Observable.Return(Unit.Default) : Observable.Timer(TimeSpan.FromSeconds(seconds));

    public static bool IsTrue(string? text) => text is "TRUE" or "True" or "true";

    public static bool IsFalse(string? text) => text is "FALSE" or "False" or "false";

    public static bool IsDefault(string? text) => text is "DEF" or "Def" or "DEFAULT" or "Default";

    public static bool IsRotWord(string? text) => turns.ContainsKey(text ?? "");

    public static Vector3 NeckRot(string? text) =>
        turns.TryGetValue(text ?? "", out var turn) ? turn.Neck : ParseVector(text);

    public static Vector3 HeadRot(string? text) =>
        turns.TryGetValue(text ?? "", out var turn) ? turn.Head : ParseVector(text);

    public static Vector3 SpineRot(string? text) =>
        turns.TryGetValue(text ?? "", out var turn) ? turn.Spine : ParseVector(text);

    /// <summary>
    /// Reads "x,y". An empty text gives (0, 0); a single number is logged as an error and gives the fallback.
    /// </summary>
    public static Vector2 ParseVector(string? text, float x, float y)
    {
        if (string.IsNullOrEmpty(text))
            return default;
        return Numbers(text, 2) is { } numbers ? new Vector2(numbers) : Faulty(text, new Vector2(x, y));
    }

    public static Vector3 ParseVector(string? text)
    {
        if (string.IsNullOrEmpty(text))
            return default;
        return Numbers(text, 3) is { } numbers ? new Vector3(numbers) : Faulty(text, Vector3.Zero);
    }

    /// <summary>Reads a colour: its name, or four numbers from 0 to 1.</summary>
    public static Color ParseColor(string? text, Color initial) => ParseColor(text, initial, full: 1);

    public static Color? ParseColor(string? text) => string.IsNullOrEmpty(text) ? null : ParseColor(text, Color.White);

    /// <summary>Reads a colour: its name, or four numbers from 0 to 255.</summary>
    public static Color ParseNomalizeColor(string? text, Color initial) => ParseColor(text, initial, full: 255);

    public static Color? ParseNomalizeColor(string? text) =>
        string.IsNullOrEmpty(text) ? null : ParseNomalizeColor(text, Color.White);

    public static T StringToEnum<T>(string? text, T otherwise) where T : struct, Enum =>
        Enum.TryParse<T>(text, out var value) ? value : otherwise;

    /// <summary>Reads an easing. Unknown ones, and Bezier, which would need parameters, give a linear one.</summary>
    public static EasingPattern StringToAnimationPattern(string? text) =>
        Enum.GetValues<EasingPattern>().FirstOrDefault(pattern => pattern != EasingPattern.Bezier && $"{pattern}" == text);

    /// <summary>Reads a voice in the form "sheet/cue".</summary>
    public static MSoundData? ParseVoice(string? text) =>
        text?.Split('/') is [var sheet, var cue, ..] ? new MSoundData { CueSheet = sheet, VoiceName = cue } : null;

    /// <summary>A character's key on the stage: "chara007" for heroine 7, any other name unchanged.</summary>
    public static string GetCharacterCID(string? name) => GetCharacterCID(name, out _);

    public static string GetCharacterCID(string? name, out int id, int otherwise = -1)
    {
        var isHeroine = TryParse(name, out var number);
        id = isHeroine ? number : otherwise;
        return isHeroine ? ScenarioExecutor.CharaModel(number) : name ?? "";
    }

    public static bool IsCameraDefaultPosition(string? text) => IsDefault(text);

    public static bool IsCameraForcusChara(string? text) => text?.StartsWith('F') == true;

    /// <summary>The number in a focus word such as "F+1" or "F1.5". It must have at least two characters.</summary>
    public static float GetFocusValue(string? text, float otherwise) =>
        text is { Length: >= 3 } ? Parse(text[1..], otherwise) : otherwise;

    /// <summary>Calculates one frame of a quake, which fades as its progress goes from 0 to 1.</summary>
    public static void CalcQuake(float progress, float rangeX, float rangeY, float speed, ref float counter,
        out Vector2 offset)
    {
        counter += speed;
        offset = new Vector2(rangeX * MathF.Sin(counter), rangeY * MathF.Cos(counter)) * (1 - progress);
    }

    public static bool SameColor(Color a, Color b, int resolution, int difference)
    {
        var first = a.ToVector();
        var second = b.ToVector();
        return Enumerable.Range(0, 4)
            .All(channel => RoughlyMatch(first[channel], second[channel], resolution, difference));
    }

    public static bool RoughlyMatch(float a, float b, int resolution, int difference) =>
        Math.Abs((int)(a * resolution + 0.5f) - (int)(b * resolution + 0.5f)) <= difference;

    public static int SetCullingMask(int mask, int flags) => mask | flags;

    public static int DropCullingMask(int mask, int flags) => mask & ~flags;

    static Color ParseColor(string? text, Color initial, float full)
    {
        if (colors.TryGetValue(text ?? "", out var named))
            return named;
        return Numbers(text ?? "", 4) is [var r, var g, var b, var a]
            ? new Color(r / full, g / full, b / full, a / full)
            : initial;
    }

    /// <summary>The first numbers of a comma-separated list; null if there are fewer.</summary>
    static float[]? Numbers(string text, int count)
    {
        var parts = text.Split(',');
        return parts.Length >= count
            ? Array.ConvertAll(parts[..count], static part => (float)double.Parse(part, CultureInfo.InvariantCulture))
            : null;
    }

    static T Faulty<T>(string text, T instead)
    {
        Log.Error($"Scenario ParseVector error: ({text})");
        return instead;
    }
}
