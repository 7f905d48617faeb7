/*
 * Joins the parts of the effect test: a model that sorts the effects, a view that lists and plays
 * them, and a figure in the scene. The view asks here for groups and effects, and the model
 * answers.
 */
using Nerith.Developer;

namespace Nerith.General;

/// <summary>Plays any effect of the game: those of the world on a figure, those of the interface over it.</summary>
public sealed class EffectTestManager : TestSceneManager
{
    public enum EffectGroup { CMN, EV, PC_WEP, UI, ENEMY, Still, Test, Gacha, MAX }

    [Authored] readonly EffectTestView effectTestView = null!;
    [Authored] readonly Scenode place = null!;
    [Authored] readonly int characterId = 1;

    EffectTestModel effectTestModel = null!;

    public IReadOnlyList<int> GetSubGroupList(int group) => effectTestModel.GetSubGroupList(group);

    public IReadOnlyList<MEffect> GetEffectList(int group, int subGroup) =>
        effectTestModel.GetEffectList(group, subGroup);

    protected override void Begin()
    {
        // Must come before the view awakes, which lists the groups at once and so reads the model.
        effectTestModel = new EffectTestModel();
        effectTestView.OnAwake();
        Figures.LiveFigure.Load(characterId, place).Subscribe().AddTo(this);
    }

    protected override void OnDestroy()
    {
        effectTestView.ClearAllEffect();
        base.OnDestroy();
    }
}
