/*
 * Lets inspector code compile and run with no tool behind it. The methods keep no state, so calls
 * need no order and no pairing. A field method returns its value argument, so an assignment such
 * as x = IntField(x) leaves x as it was. Code behind Button or EndChangeCheck does not run, while
 * code behind Toggle or Foldout follows the flag that the caller passes in. Arguments are still
 * evaluated at the call, so building a label takes time and can throw.
 */
namespace Nerith;

/// <summary>
/// The calls of an authoring tool's inspectors, for inspectors that are compiled into the game. Here nobody edits:
/// fields give back what they were given, buttons are never pressed, and nothing is drawn.
/// </summary>
public static partial class EditorWrap
{
    /// <summary>
    /// Stays 0 inside an IndentLevelScope too, so layout worked out from it does not shift.
    /// </summary>
    public static int indentLevel => 0;

    public static void LabelField(string? label, EditorOptionsWrap? options = null) { }
    public static void LabelField(string? label1, string? label2, EditorOptionsWrap? options = null) { }
    public static void LabelField(Rect rect, string? label, EditorOptionsWrap? options = null) { }
    public static void LabelField(Rect rect, string? label1, string? label2, EditorOptionsWrap? options = null) { }

    /// <summary>
    /// Returns the same reference, null included. Neither objType nor allowSceneObjects is checked,
    /// so an object of another type comes back as well.
    /// </summary>
    public static IDestroyable? ObjectField(IDestroyable? obj, Type objType, bool allowSceneObjects,
        EditorOptionsWrap? options = null) => obj;
    public static IDestroyable? ObjectField(string? label, IDestroyable? obj, Type objType, bool allowSceneObjects,
        EditorOptionsWrap? options = null) => obj;
    public static IDestroyable? ObjectField(Rect rect, IDestroyable? obj, Type objType, bool allowSceneObjects,
        EditorOptionsWrap? options = null) => obj;
    public static IDestroyable? ObjectField(Rect rect, string? label, IDestroyable? obj, Type objType,
        bool allowSceneObjects, EditorOptionsWrap? options = null) => obj;

    public static int IntField(int value, EditorOptionsWrap? options = null) => value;
    /// <summary>
    /// The label comes before the value here, and a rect before both; the overloads differ in
    /// nothing else, and the same holds for the field types below.
    /// </summary>
    public static int IntField(string? label, int value, EditorOptionsWrap? options = null) => value;
    public static int IntField(Rect rect, int value, EditorOptionsWrap? options = null) => value;
    public static int IntField(Rect rect, string? label, int value, EditorOptionsWrap? options = null) => value;

    public static long LongField(long value, EditorOptionsWrap? options = null) => value;
    public static long LongField(string? label, long value, EditorOptionsWrap? options = null) => value;
    public static long LongField(Rect rect, long value, EditorOptionsWrap? options = null) => value;
    public static long LongField(Rect rect, string? label, long value, EditorOptionsWrap? options = null) => value;

    /// <summary>
    /// The number does not pass through text, so it comes back without rounding.
    /// </summary>
    public static float FloatField(float value, EditorOptionsWrap? options = null) => value;
    public static float FloatField(string? label, float value, EditorOptionsWrap? options = null) => value;
    public static float FloatField(Rect rect, float value, EditorOptionsWrap? options = null) => value;
    public static float FloatField(Rect rect, string? label, float value, EditorOptionsWrap? options = null) => value;

    public static Color ColorField(Color value, EditorOptionsWrap? options = null) => value;
    public static Color ColorField(string? label, Color value, EditorOptionsWrap? options = null) => value;
    public static Color ColorField(Rect rect, Color value, EditorOptionsWrap? options = null) => value;
    public static Color ColorField(Rect rect, string? label, Color value, EditorOptionsWrap? options = null) => value;

    /// <summary>
    /// A single string is the value, not a label. Null comes back as null, not as an empty text.
    /// </summary>
    public static string? TextField(string? value, EditorOptionsWrap? options = null) => value;
    public static string? TextField(string? label, string? value, EditorOptionsWrap? options = null) => value;
    public static string? TextField(Rect rect, string? value, EditorOptionsWrap? options = null) => value;
    public static string? TextField(Rect rect, string? label, string? value, EditorOptionsWrap? options = null) => value;

    /// <summary>
    /// Code under if (Toggle(on)) runs whenever the caller's own flag is true.
    /// </summary>
    public static bool Toggle(bool value, EditorOptionsWrap? options = null) => value;
    public static bool Toggle(string? label, bool value, EditorOptionsWrap? options = null) => value;
    public static bool Toggle(Rect rect, bool value, EditorOptionsWrap? options = null) => value;
    public static bool Toggle(Rect rect, string? label, bool value, EditorOptionsWrap? options = null) => value;

    /// <summary>
    /// The limits are not applied: a value of 12 between 0 and 10 comes back as 12. A caller that
    /// needs the range must clamp for itself.
    /// </summary>
    public static float Slider(float value, float leftValue, float rightValue, EditorOptionsWrap? options = null) =>
        value;
    public static float Slider(string? label, float value, float leftValue, float rightValue,
        EditorOptionsWrap? options = null) => value;
    public static float Slider(Rect rect, float value, float leftValue, float rightValue,
        EditorOptionsWrap? options = null) => value;
    public static float Slider(Rect rect, string? label, float value, float leftValue, float rightValue,
        EditorOptionsWrap? options = null) => value;

    public static Vector2 Vector2Field(string? label, Vector2 value, EditorOptionsWrap? options = null) => value;
    public static Vector2 Vector2Field(Rect rect, string? label, Vector2 value, EditorOptionsWrap? options = null) =>
        value;

    public static Vector3 Vector3Field(string? label, Vector3 value, EditorOptionsWrap? options = null) => value;
    public static Vector3 Vector3Field(Rect rect, string? label, Vector3 value, EditorOptionsWrap? options = null) =>
        value;

    /// <summary>
    /// The index is not compared with displayOptions, so -1 or an index past the end comes back
    /// unchanged. Check it before using it to read the array.
    /// </summary>
    public static int Popup(int selectIndex, string[] displayOptions, EditorOptionsWrap? options = null) => selectIndex;
    public static int Popup(string? label, int selectIndex, string[] displayOptions,
        EditorOptionsWrap? options = null) => selectIndex;
    public static int Popup(Rect rect, int selectIndex, string[] displayOptions, EditorOptionsWrap? options = null) =>
        selectIndex;
    public static int Popup(Rect rect, string? label, int selectIndex, string[] displayOptions,
        EditorOptionsWrap? options = null) => selectIndex;

    /// <summary>
    /// Works for any enum and returns even a number that has no named member.
    /// </summary>
    public static T EnumPopup<T>(T value, EditorOptionsWrap? options = null) where T : struct, Enum => value;
    public static T EnumPopup<T>(string? label, T value, EditorOptionsWrap? options = null) where T : struct, Enum =>
        value;
    public static T EnumPopup<T>(Rect rect, T value, EditorOptionsWrap? options = null) where T : struct, Enum => value;
    public static T EnumPopup<T>(Rect rect, string? label, T value, EditorOptionsWrap? options = null)
        where T : struct, Enum =>
        value;

    /// <summary>
    /// The constant false means that the body of if (Button(...)) is not entered, so nothing the
    /// game needs may depend on it.
    /// </summary>
    public static bool Button(string? label, EditorOptionsWrap? options = null) => false;
    public static bool Button(Texture? image, EditorOptionsWrap? options = null) => false;
    public static bool Button(Rect rect, string? label, EditorOptionsWrap? options = null) => false;

    /// <summary>
    /// Gives back the caller's state, so a section that starts open runs its code on each call, and
    /// one that starts closed stays closed unless the caller changes the flag.
    /// </summary>
    public static bool Foldout(bool foldout, string? label, EditorOptionsWrap? options = null) => foldout;
    public static bool Foldout(Rect rect, bool foldout, string? label, EditorOptionsWrap? options = null) => foldout;
    /// <summary>
    /// The list is not read, so null or an empty list makes no difference.
    /// </summary>
    public static bool ArrayFoldout<T>(bool foldout, string? label, IReadOnlyList<T>? array) => foldout;

    /// <summary>
    /// The message is dropped, not logged; a problem that must be noticed in the game needs another
    /// way out.
    /// </summary>
    public static void HelpBox(string? message) { }
    public static void HelpBoxWarning(string? message) { }
    public static void HelpBoxError(string? message) { }
    public static void Separator() { }

    /// <summary>
    /// Returns the rect without an inset, in keeping with an indentLevel of 0.
    /// </summary>
    public static Rect IndentedRect(Rect rect) => rect;
    /// <summary>
    /// A rect with position and size zero. Dividing by its width or height needs care.
    /// </summary>
    public static Rect GetControlRect() => default;
    public static Rect GetControlIndentRect() => default;

    public static void BeginHorizontal(EditorOptionsWrap? options = null) { }
    public static void EndHorizontal() { }
    public static void BeginChangeCheck() { }
    /// <summary>
    /// Reports no edit, whatever happened since BeginChangeCheck, so code that applies or saves
    /// changes after this test is passed over.
    /// </summary>
    public static bool EndChangeCheck() => false;
}
