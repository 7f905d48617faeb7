/*
 * Builds the name rows of five heroines from master data and finds them by number, identifier or
 * name. Load takes identifiers and numbers from NameUtil, fetches the heroine with each number,
 * and wraps the values in a CharacterJson. The rows are held in a PerGame field, so the lookups
 * search one loaded array. NameUtil in turn uses these lookups to convert names.
 */
using Nerith.Entity;
using Nerith.Util;

namespace Nerith.Velmor.Masterdata.Character;

/// <summary>A row of the names table that speech balloons use. It contains the first five heroines.</summary>
public sealed class Character(CharacterJson json) : JsonModel<CharacterJson>(json)
{
    static readonly PerGame<Character[]> rows = new(Load);

    public TaggedInt32<CharacterTag> Id => TaggedInt32<CharacterTag>.Make(ToJson().Id);
    public string Cid => ToJson().Cid;
    public string Name => ToJson().Name;
    public string Fullname => ToJson().Fullname;
    public string AlphabetFullname => ToJson().AlphabetFullname;
    public string ChatName => ToJson().ChatName;
    public string Age => ToJson().Age;
    public string Birthday => ToJson().Birthday;
    public string HeightWeight => ToJson().HeightWeight;
    public string Bwh => ToJson().Bwh;
    public string Hobby => ToJson().Hobby;
    public string Skill => ToJson().Skill;
    public string Other => ToJson().Other;

    public static IReadOnlyList<Character> All() => rows.Value;

    public static Character Get(int id) =>
        All().FirstOrDefault(row => row.Id.Get() == id) ?? throw new KeyNotFoundException($"There is no character {id}.");

    /// <summary>The character with an identifier; the first one if it is unknown.</summary>
    public static Character GetByCid(string cid)
    {
        if (All().FirstOrDefault(row => row.Cid == cid) is { } found)
            return found;
        // An identifier without a row, such as "fiona", ends here and gets the row of another
        // character, so callers that must tell the difference check NameUtil.IsCharacterCid first.
        Log.Error($"Character.GetByCid: {cid}はCharacter名ではありません");
        return All()[0];
    }

    /// <summary>
    /// A Name match in any row wins over a Fullname match, because the second search only starts
    /// when the first finds nothing. The result is null if both fail.
    /// </summary>
    public static Character? GetbyName(string name) =>
        All().FirstOrDefault(row => row.Name == name) ?? All().FirstOrDefault(row => row.Fullname == name);

    public Character Clone() => new(Copy());

    /// <summary>
    /// PersonalName fills both Name and ChatName, while the heroine's Name becomes Fullname. Age,
    /// Birthday and the other details except Other keep their empty defaults.
    /// </summary>
    static Character[] Load() =>
    [
        .. from entry in NameUtil.GetTrinaryNumberDictionary()
           let heroine = MasterData.GetMHeroine(entry.Value)!
           select new Character(new(heroine.Id, entry.Key, heroine.PersonalName, heroine.Name, heroine.NameAlphabet, heroine.PersonalName)
           {
               Other = heroine.Description
           })
    ];
}

public sealed record CharacterJson(int Id, string Cid, string Name, string Fullname, string AlphabetFullname,
    string ChatName)
{
    public string Age { get; init; } = "";
    public string Birthday { get; init; } = "";
    public string HeightWeight { get; init; } = "";
    public string Bwh { get; init; } = "";
    public string Hobby { get; init; } = "";
    public string Skill { get; init; } = "";
    public string Other { get; init; } = "";
}

public abstract class CharacterTag;
