using Nerith.Home;
using Nerith.Motion;

namespace Nerith.UI;

/// <summary>The place where the visited heroine stands. She wears what the player has chosen, and answers touches.</summary>
public sealed class CommunicateCharacterController : CharacterController
{
    ModelTouch? modelTouch { get => field.Alive(); set; }

    public CommunicateAnimatorController? Controller { get; set; }

    /// <summary>Shows a heroine as the player has dressed her, and remembers her as the one who was visited last.</summary>
    public override Observable<Unit> Change(int heroineId)
    {
        LocalUser.Instance.UpdateFavoriteHeroine(heroineId);
        if (HeroineUtility.GetDefaultHeroineCharacter(heroineId) is { PrefabName.Length: > 0 } character)
            return base.Change(character.Id).Do(_ => MakeTouchable());
        Clear();
        return Observable.ReturnUnit();
    }

    /// <summary>Starts one of the heroine's reactions, whichever part was touched.</summary>
    public void Touch(ModelTouch.TouchType type)
    {
        DebugLog.Log(LogMode.Communicate, type);
        Controller?.Touch();
    }

    void MakeTouchable()
    {
        if (modelTouch is not null || Figure is not { } figure)
            return;
        modelTouch = HeroineUtility.AddTouchCollision(figure.Node);
        modelTouch?.OnTouch = Touch;
    }
}
