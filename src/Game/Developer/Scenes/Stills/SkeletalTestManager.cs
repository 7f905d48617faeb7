using Nerith.Developer;
using Nerith.UI;

namespace Nerith.General;

/// <summary>Turns through the illustrations of all cards; those that move do so here.</summary>
public sealed class SkeletalTestManager : TestSceneManager
{
    /// <summary>The card that is shown at first; with −1 it is none.</summary>
    [Authored] readonly int cardId = -1;

    [Authored] readonly PickList cards = null!;
    [Authored] readonly FullStill still = null!;

    bool isReverse;

    public void Previous() => cards.Step(-1);

    public void Next() => cards.Step(1);

    /// <summary>Shows the particles of the still from behind, and from the front again.</summary>
    public void TurnEffects()
    {
        isReverse = !isReverse;
        foreach (var effect in still.Node.AllBelow<ParticleEffect>())
            effect.Transform.LocalRotation = isReverse
                ? Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI)
                : Quaternion.Identity;
    }

    protected override void Begin()
    {
        cards.Show(MasterData.GetMCardAll(), static card => $"{card.Id}  {Mark(card)}{card.Name}", card => Show(card.Id));
        if (cardId > 0)
            Show(cardId);
    }

    static string Mark(MCard card) => GameDefine.SHOW_SKELETAL_LIST.Contains(card.Id) ? "* " : "";

    void Show(int card)
    {
        still.Node.ActiveSelf = true;
        still.SetCard(card);
        isReverse = false;
    }
}
