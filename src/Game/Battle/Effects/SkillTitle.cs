/*
 * Shows a skill's name for the length of one animation; Init must come before Play, which calls
 * OnInit, where the clip is chosen.
 */
namespace Nerith.Battle;

/// <summary>The title that names the skill while it plays.</summary>
public sealed class SkillTitle : VFXObjectBase
{
    [Authored] readonly SkillPlate plate = null!;

    bool isAuto;

    Animator Animator => Node.Get<Animator>()!;

    public void Init(eElementType element, string title, bool isAuto)
    {
        this.isAuto = isAuto;
        plate.Show(element, title);
    }

    public override void SetVisibility(bool isVisible) => Node.Get<CanvasGroup>()!.Alpha = isVisible ? 1 : 0;

    protected override void OnInit(IVFXContext context)
    {
        Animator.Play(isAuto ? "AutoMode_In" : "In");
        // A step of zero time applies the clip's first pose within Play, not a frame later.
        Animator.Update(0);
    }

    /// <summary>
    /// False at the clip's end makes the base class end the play and destroy the node.
    /// </summary>
    protected override bool OnTick(IVFXContext context) => Animator.Current().NormalizedTime < 1;
}
