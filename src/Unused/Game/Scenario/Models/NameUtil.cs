/*
 * Holds the fixed list of identifiers and converts between them, their positions and the names in
 * the Character rows. The order of the list matters, because positions and heroine numbers are
 * derived from it. Character loads its rows from the numbers given here, and the name lookups then
 * read those rows.
 */
using Nerith.Velmor.Masterdata.Character;

namespace Nerith.Entity;

/// <summary>Converts between a character's names and her identifier, such as "riese".</summary>
public static class NameUtil
{
    const int Numbered = 5;

    public static string[] GetCids() => ["riese", "mireille", "karin", "adele", "sylvie", "fiona"];

    /// <summary>
    /// Numbers start at 1, so "riese" is 1 and "sylvie" is 5, while "fiona" is cut off. This must
    /// not use Character.All(), whose rows are built from it.
    /// </summary>
    public static Dictionary<string, int> GetTrinaryNumberDictionary() =>
        GetCids().Take(Numbered).Index().ToDictionary(entry => entry.Item, entry => entry.Index + 1);

    public static bool IsTrinaryCid(string cid) => CidToIndex(cid) >= 0 || cid == "selene";

    public static bool IsCharacterCid(string cid) => Character.All().Any(row => row.Cid == cid);

    public static int CidToIndex(string cid) => Array.IndexOf(GetCids(), cid);

    public static string GetName(string cid) => Character.GetByCid(cid).Name;

    public static string GetChatName(string cid) => Character.GetByCid(cid).ChatName;

    /// <summary>
    /// Checking first returns an unknown identifier unchanged, without the error log and substitute
    /// row of GetByCid.
    /// </summary>
    public static string GetFullName(string cid) => IsCharacterCid(cid) ? Character.GetByCid(cid).Fullname : cid;

    public static string GetFullName(int index) => GetFullName(GetCids()[index]);

    public static string GetAlphabetFullName(string cid) => Character.GetByCid(cid).AlphabetFullname;

    public static string GetAlphabetFullName(int index) => GetAlphabetFullName(GetCids()[index]);

    public static string NameToCid(string name) => Character.GetbyName(name)?.Cid ?? "";

    public static int NameToId(string name)
    {
        if (Character.GetbyName(name) is { } row)
            return row.Id.Get();
        // An unknown name yields 1, which is also the number of "riese", so only the warning tells
        // them apart.
        Log.Warn($"{name}はキャラクター名にありません");
        return 1;
    }
}
