namespace Nerith.General;

/// <summary>
/// A heroine who is glad with the player, on the same node as her picture: the one whom it is about, in the dress that it is about,
/// else one of the first party, each time another.
/// </summary>
public sealed class Celebrant : Component
{
    const float EnterSec = 0.5f, Way = 96;

    static readonly PerLogin<int> turn = new(static () => 0);

    int characterId;

    static Inventory<Api.DataUserInventory.TUserHeroineInventory> Own => LocalUser.Instance.GetTUserHeroineInventoryAll();

    /// <summary>A gesture of content/Figures/Pictures/Celebrations.txt.</summary>
    [Authored] public string Gesture { get; } = "cheer";

    /// <summary>Whom the occasion suits best, once she is the player's; 0 for nobody in particular.</summary>
    [Authored] public int Heroine { get; }

    /// <summary>A heroine in the dress that she wears. Presenters call it when they wake, before she enters; 0 is nobody in particular.</summary>
    public void SetHeroine(int id) => SetCharacter(HeroineUtility.GetDefaultHeroineCharacter(id)?.Id ?? 0);

    /// <summary>The same for a character, in her own dress.</summary>
    public void SetCharacter(int id) => characterId = id;

    /// <summary>Somebody who fights with such weapons.</summary>
    public void SetBearer(eWeaponType weapon) => SetHeroine(
        Own.FirstOrDefault(heroine => MasterData.GetMHeroine(heroine.HeroineId)?.WeaponType == (int)weapon)?.HeroineId ?? 0);

    protected override void OnStart()
    {
        if (characterId == 0 && Own.Of(Heroine) is not null)
            SetHeroine(Heroine);
        if (characterId == 0)
            characterId = NextOfParty();
        // She comes as soon as she is unpacked; the screen doesn't wait.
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

    /// <summary>Before the first download, the heroine's picture that comes with the program.</summary>
    Observable<Texture> Picture() => ResourceLoader.IsFeatureLoad
        ? ResourceLoader.LoadAsync<Texture>($"Pictures/Heroines/{MasterData.GetMCharacter(characterId)?.HeroineId ?? 1}_Bust").WhereNotNull()
        : ResourceLoader.LoadFor<Texture>(this, UI.AssetPath.ToCelebrationPath(characterId, Gesture));

    void Enter(Texture texture)
    {
        Node.Get<RawImage>()!.Texture = texture;
        Node.Get<CanvasGroup>()!.FadeTo(1, EnterSec);
        var quad = (Quadnode)Transform;
        var place = quad.AnchoredPosition.X;
        quad.AnchoredPosition -= new Vector2(Way, 0);
        quad.SlideXTo(place, EnterSec).Ease(Ease.CubicOut);
    }
}
