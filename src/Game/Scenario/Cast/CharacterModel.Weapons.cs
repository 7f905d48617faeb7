/*
 * Turns a weapon id into models in a character's hands. The id gives a name, the name one piece
 * per hand, and each piece a key in ModelRes. Weapon loads missing templates, then swaps the held
 * copies; each copy counts as one user of its template until Disarm gives it back. Targets
 * gathered here wait for Preload, which fills the same cache ahead of time.
 */
using Nerith.Scenario;

namespace Nerith.ADV;

// Weapons.
public sealed partial class CharacterModel
{
    /// <summary>The id that puts a weapon away.</summary>
    const int NoWeapon = 0;

    readonly OrderedDictionary<string, int> preloadWeaponTargets = [];

    /// <summary>Index of each part of a weapon's name, which is divided by slashes.</summary>
    public enum WeaponAtter { Type, No }

    /// <summary>The hands for which a weapon of this kind has a model.</summary>
    public static string[] GetWeaponHandles(string kind) => kind is "SP" or "SW" ? ["R"] : ["L", "R"];

    /// <summary>
    /// The first weapon added for a character wins until Preload empties the list; a later one
    /// loads only when Weapon asks for it.
    /// </summary>
    public void AddPreloadWeaponTarget(string cid, int weaponId) => preloadWeaponTargets.TryAdd(cid, weaponId);

    /// <summary>Replaces a character's weapon. If no weapon has this id, she gets her own.</summary>
    public IEnumerator<Wait> Weapon(string cid, int weaponId)
    {
        if (Find(cid) is not { Rig: { } rig } info)
            yield break;
        // Id 0 without a row gives null, hence no pieces, and the swap below only disarms her.
        var name = MasterData.GetMWeapon(weaponId)?.PrefabName ?? (weaponId == NoWeapon
            ? null
            : ScenarioUtility.UserWeaponDic.GetValueOrDefault(HeroineUtility.GetPersonalName(info.HeroineId)));
        var pieces = PiecesOf(cid, name);
        if (pieces.Select(piece => piece.Key).SequenceEqual(info.Weapons.Keys))
            yield break;
        yield return Wait.For(LoadWeapon(pieces));
        // During the load she may have been deleted, or replaced under the same cid.
        if (Find(cid) != info)
            yield break;
        Disarm(info);
        foreach (var piece in pieces)
            if (ModelRes.GetObject(piece.Key) is Scenode template)
            {
                var anchor = piece.AnchorOn(rig);
                var held = info.Weapons[piece.Key] = template.Instantiate(anchor.Node);
                ModelRes.Increment(piece.Key);
                held.SetLayer(info.Model.Layer);
                held.Get<ParentConstraint>()?.Sources = [new(anchor)];
            }
    }

    /// <summary>
    /// "SP/01" gives one piece, for "R"; with the kind "BI" there are two.
    /// </summary>
    static WeaponPiece[] PiecesOf(string cid, string? name) => name?.Split('/')[(int)WeaponAtter.Type] is { } kind
        ? Array.ConvertAll(GetWeaponHandles(kind), hand => new WeaponPiece(cid, name, kind, hand))
        : [];

    IEnumerator<Wait> PreloadWeapon(string cid, int weaponId) =>
        LoadWeapon(PiecesOf(cid, MasterData.GetMWeapon(weaponId)?.PrefabName));

    IEnumerator<Wait> LoadWeapon(WeaponPiece[] pieces)
    {
        foreach (var piece in pieces)
            yield return Wait.For(LoadInto<Scenode>(ModelRes, piece.Key, AssetPath.ToWeaponModelPath($"{piece.Name}_{piece.Hand}")));
    }

    void Disarm(CharaModelInfo info)
    {
        foreach (var (key, held) in info.Weapons)
        {
            // The copy goes first, because Decrement may release its template.
            held.DestroyNow();
            ModelRes.Decrement(key);
        }
        info.Weapons.Clear();
    }

    /// <summary>The part of a weapon that one hand holds.</summary>
    sealed record WeaponPiece(string Cid, string Name, string Kind, string Hand)
    {
        public string Key => $"{Cid}_Weapon{Hand} {Name}";

        /// <summary>
        /// The "BI" cases must precede the general "L", which would otherwise catch them.
        /// </summary>
        public Transform AnchorOn(ScenarioPcProperties rig) => (Kind, Hand) switch
        {
            ("BI", "L") => rig.LeftBit,
            ("BI", _) => rig.RightBit,
            (_, "L") => rig.LeftHand,
            _ => rig.RightHand
        };
    }
}
