namespace Nerith.General;

/// <summary>
/// A heroine who is glad with the player, on the same node as her picture: the one whom it is about, else the player's favourite.
/// </summary>
public sealed class Celebrant : Component
{
    const float EnterSec = 0.5f, Way = 96;

    int heroineId;

    /// <summary>Presenters call it when they wake, before she enters.</summary>
    public void SetHeroine(int id) => heroineId = id;

    protected override void OnStart()
    {
        if (heroineId == 0)
            heroineId = MasterData.GetMCharacter(LocalUser.Instance.FavoriteCharacterId.CurrentValue)?.HeroineId ?? 1;
        // She comes as soon as she is unpacked; the screen doesn't wait.
        ResourceLoader.LoadAsync<Texture>($"Pictures/Heroines/{heroineId}_Bust").Subscribe(Enter).AddTo(this);
    }

    void Enter(Texture? texture)
    {
        Node.Get<RawImage>()!.Texture = texture;
        Node.Get<CanvasGroup>()!.FadeTo(1, EnterSec);
        var quad = (Quadnode)Transform;
        var place = quad.AnchoredPosition.X;
        quad.AnchoredPosition -= new Vector2(Way, 0);
        quad.SlideXTo(place, EnterSec).Ease(Ease.CubicOut);
    }
}
