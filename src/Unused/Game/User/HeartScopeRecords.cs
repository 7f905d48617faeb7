/*
 * Attaches growth-board data to a LocalUser through extension members. Own finds or creates the
 * user's Boards, and the other members reach their data through it: statuses by character, fields
 * by heroine and then by field id, and gains by character. Most updates put in single records, but
 * UpdateSphereMap replaces all gains at once.
 */
using System.Globalization;
using System.Runtime.CompilerServices;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserHeartScope;

namespace Nerith.General;

/// <summary>Growth boards: what their nodes have given to each character.</summary>
public static class HeartScopeRecords
{
    sealed class Boards
    {
        public readonly Inventory<HeartScopeStatus> Status =
            new(static status => status.CharacterId, static status => status.CharacterId);
        public readonly Dictionary<int, Inventory<TUserHeartScope>> Fields = [];
        public readonly Dictionary<int, ReactiveProperty<CharacterGainSphereParam>> Gains = [];
    }

    /// <summary>
    /// Holds its keys weakly and compares them by reference, so each user object has its own
    /// boards, which do not keep it alive.
    /// </summary>
    static readonly ConditionalWeakTable<LocalUser, Boards> boards = [];

    extension(LocalUser user)
    {
        Boards Own => boards.GetOrCreateValue(user);

        public void UpdateTUserHeartScopeStatusUp(params IEnumerable<HeartScopeStatus> changed) => user.Own.Status.Put(changed);

        public HeartScopeStatus? GetHeartScopeStatus(int characterId) => user.Own.Status.Find(characterId);

        public Inventory<TUserHeartScope> GetTUserHeartScopeAll(int heroineId)
        {
            // The first request for a heroine stores an empty inventory, so later calls return the
            // same object. Mere queries such as IsSetTUserHeartScope do this too.
            if (!user.Own.Fields.TryGetValue(heroineId, out var fields))
                user.Own.Fields[heroineId] = fields = new(static field => field.FieldId, static field => field.FieldId);
            return fields;
        }

        public TUserHeartScope? GetTUserHeartScope(int heroineId, int fieldId) =>
            user.GetTUserHeartScopeAll(heroineId).Find(fieldId);

        public bool IsSetTUserHeartScope(int heroineId) => user.GetTUserHeartScopeAll(heroineId).Count > 0;

        public void UpdateTUserHeartScope(params IEnumerable<TUserHeartScope> changed)
        {
            // The records may belong to different heroines; each goes to the inventory of its own
            // HeroineId.
            foreach (var field in changed)
                user.GetTUserHeartScopeAll(field.HeroineId).Put(field);
        }

        public void UpdateSphereMap(IEnumerable<KeyValuePair<int, CharacterGainSphereParam>> map)
        {
            var gains = user.Own.Gains;
            // Disposes the old properties before Clear drops them. A character missing from the
            // new map has no gain afterwards, and GetCharacterGainSphereParam then throws.
            foreach (var gain in gains.Values)
                gain.Dispose();
            gains.Clear();
            foreach (var (characterId, gain) in map)
                gains[characterId] = new(gain);
        }

        public CharacterGainSphereParam GetCharacterGainSphereParam(int characterId) =>
            user.Own.Gains.GetValueOrDefault(characterId)?.Value ?? throw new InvalidOperationException(
                "Not Found CharacterGainSphereParam:" + characterId.ToString(CultureInfo.InvariantCulture));

        public void ReplaceCharacterGainSphereParam(int characterId, CharacterGainSphereParam gain)
        {
            // Sets the value of the held property instead of replacing it, so that its subscribers
            // stay attached.
            if (user.Own.Gains.TryGetValue(characterId, out var held))
                held.Value = gain;
            else
                user.Own.Gains[characterId] = new(gain);
        }
    }
}
