namespace Nerith.General;

/// <summary>
/// Shows a heroine who celebrates with the player, in the raw image on the same node: the heroine or character that the
/// occasion is about, or else a member of the first party, each time the next one.
/// </summary>
public sealed class Celebrant : Component
{
    const float EnterSec = 0.5f, Distance = 96;

    static readonly PerLogin<int> turn = new(static () => 0);

    int characterId;

    static Inventory<Api.DataUserInventory.TUserHeroineInventory> Own =>
        LocalUser.Instance.GetTUserHeroineInventoryAll();

    /// <summary>A gesture of content/Figures/Pictures/Celebrations.txt.</summary>
    [Authored] public string Gesture { get; } = "cheer";

    /// <summary>The id of the heroine who is preferred if the player has her; 0 for none.</summary>
    [Authored] public int Heroine { get; }

    /// <summary>
    /// Chooses a heroine, in the dress that she wears now; 0 chooses a member of the party. Presenters call it in
    /// OnAwake.
    /// </summary>
    public void SetHeroine(int id) => SetCharacter(HeroineUtility.GetDefaultHeroineCharacter(id)?.Id ?? 0);

    /// <summary>Chooses a character, in the character's own dress.</summary>
    public void SetCharacter(int id) => characterId = id;

    /// <summary>Chooses one of the player's heroines who fights with this type of weapon.</summary>
    public void SetBearer(eWeaponType weapon) => SetHeroine(
        Own.FirstOrDefault(heroine => MasterData.GetMHeroine(heroine.HeroineId)?.WeaponType == (int)weapon)?.HeroineId ?? 0);

    protected override void OnStart()
    {
        if (characterId == 0 && Own.Of(Heroine) is not null)
            SetHeroine(Heroine);
        if (characterId == 0)
            characterId = NextOfParty();
        // The heroine enters as soon as the picture is loaded; the screen does not wait.
        Picture().Subscribe(Enter).AddTo(this);
    }

    static int NextOfParty()
    {
        var party = LocalUser.Instance.GetDeckCharactersByNumber(1).Select(static member => member.CharacterId)
            .Where(static id => MasterData.GetMCharacter(id) is not null).ToList();
        return party.Count == 0
            ? LocalUser.Instance.FavoriteCharacterId.CurrentValue
            : HeroineUtility.Dressed(party[turn.Value++ % party.Count]);
    }

    /// <summary>The heroine's picture. Before the first download it is the one that comes with the program.</summary>
    Observable<Texture> Picture() => ResourceLoader.IsFeatureLoad
        ? ResourceLoader.LoadAsync<Texture>($"Pictures/Heroines/{MasterData.GetMCharacter(characterId)?.HeroineId ?? 1}_Bust").WhereNotNull()
        : ResourceLoader.LoadFor<Texture>(this, UI.AssetPath.ToCelebrationPath(characterId, Gesture));

    void Enter(Texture texture)
    {
        Node.Get<RawImage>()!.Texture = texture;
        Node.Get<CanvasGroup>()!.FadeTo(1, EnterSec);
        var quad = (Quadnode)Transform;
        var position = quad.AnchoredPosition.X;
        quad.AnchoredPosition -= new Vector2(Distance, 0);
        quad.SlideXTo(position, EnterSec).Ease(Ease.CubicOut);
    }
}
