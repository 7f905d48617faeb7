using System.Globalization;
using Nerith.Api.DataUserDeck;
using Nerith.Api.DataUserHeartScope;

namespace Nerith.General;

/// <summary>Growth boards: what their nodes have given to each character.</summary>
public sealed partial class LocalUser
{
    readonly Inventory<HeartScopeStatus> heartScopeStatus =
        new(static status => status.CharacterId, static status => status.CharacterId);
    readonly Dictionary<int, Inventory<TUserHeartScope>> heartScopes = [];
    readonly Dictionary<int, ReactiveProperty<CharacterGainSphereParam>> gains = [];

    public void UpdateTUserHeartScopeStatusUp(params IEnumerable<HeartScopeStatus> changed) =>
        heartScopeStatus.Put(changed);
    public HeartScopeStatus? GetHeartScopeStatus(int characterId) => heartScopeStatus.Find(characterId);

    public Inventory<TUserHeartScope> GetTUserHeartScopeAll(int heroineId)
    {
        if (!heartScopes.TryGetValue(heroineId, out var fields))
            heartScopes[heroineId] = fields = new(static field => field.FieldId, static field => field.FieldId);
        return fields;
    }

    public TUserHeartScope? GetTUserHeartScope(int heroineId, int fieldId) =>
        GetTUserHeartScopeAll(heroineId).Find(fieldId);
    public bool IsSetTUserHeartScope(int heroineId) => GetTUserHeartScopeAll(heroineId).Count > 0;

    public void UpdateTUserHeartScope(params IEnumerable<TUserHeartScope> changed)
    {
        foreach (var field in changed)
            GetTUserHeartScopeAll(field.HeroineId).Put(field);
    }

    public void UpdateSphereMap(IEnumerable<KeyValuePair<int, CharacterGainSphereParam>> map)
    {
        foreach (var gain in gains.Values)
            gain.Dispose();
        gains.Clear();
        foreach (var (characterId, gain) in map)
            gains[characterId] = new(gain);
    }

    public CharacterGainSphereParam GetCharacterGainSphereParam(int characterId) =>
        gains.GetValueOrDefault(characterId)?.Value
        ?? throw new InvalidOperationException("Not Found CharacterGainSphereParam:" + characterId.ToString(CultureInfo.InvariantCulture));

    public void ReplaceCharacterGainSphereParam(int characterId, CharacterGainSphereParam gain)
    {
        if (gains.TryGetValue(characterId, out var held))
            held.Value = gain;
        else
            gains[characterId] = new(gain);
    }
}
