using System.Text.RegularExpressions;

namespace Nerith.Battle;

/// <summary>
/// Plays the motions of a body in a battle, and tints it. Heroines and monsters each have their own animator.
/// </summary>
public abstract partial class CharacterAnimator : Component, ICharacterAnimator
{
    internal static readonly ShaderName Grayscale = "_Grayscale";

    /// <summary>The two states of a flinch. With two, a second blow can start the flinch anew.</summary>
    protected static readonly string[] Flinches = ["Damage", "Damage0"];

    public IReadOnlyList<MeshRenderer> Renderers { get; private set; } = [];

    public Animator? Animator { get; private set; }

    public Animator? AltAnimator { get; private set; }

    public Animator? WeaponLAnimator { get; private set; }

    public Animator? WeaponRAnimator { get; private set; }

    /// <summary>The renderer of the face, and the node around which the face is shaded like a ball.</summary>
    protected (MeshRenderer? Renderer, Transform? Middle) Face { get; private set; }

    /// <summary>Looks up the renderers and animators of the model.</summary>
    public virtual void Reset()
    {
        Renderers = [.. Node.AllBelow<MeshRenderer>(inactive: true)];
        var animators = Node.AllBelow<Animator>(inactive: true).ToLookup(static animator => animator.Node.Name.Split('_')[0] == "WEP");
        Animator = animators[false].FirstOrDefault();
        AltAnimator = animators[true].LastOrDefault();
        Face = (Renderers.LastOrDefault(DrawsFace), Node.FindBelow("F_Snm_Target")?.Transform);

        static bool DrawsFace(MeshRenderer renderer) =>
            renderer.Materials.Exists(static material => FaceName.IsMatch(material.Name));
    }

    public abstract IEnumerator<Wait>? Play(CharacterAnimation motion);

    public IEnumerable<Animator> AsEnumerableAnimator() =>
        new[] { Animator, AltAnimator, WeaponLAnimator, WeaponRAnimator }.Where(AnimatorUtility.IsUsable)!;

    public IEnumerable<Animator> AsEnumerableAnimatorWithoutAlt() =>
        AsEnumerableAnimator().Where(animator => animator != AltAnimator);

    public virtual void SetRendererEnabled(bool isEnabled)
    {
        foreach (var renderer in LivingRenderers())
            renderer.Enabled = isEnabled;
    }

    public void SetTargetEnabled(bool isEnabled)
    {
        foreach (var renderer in LivingRenderers())
            renderer.Values.Set(Grayscale, isEnabled ? 0 : 1);
    }

    public void SetWeaponLAnimator(Animator animator) => WeaponLAnimator = animator;

    public void SetWeaponRAnimator(Animator animator) => WeaponRAnimator = animator;

    public void SetUnscaledTimeEnabled(bool isEnabled)
    {
        foreach (var animator in AsEnumerableAnimator())
            animator.IsUnscaled = isEnabled;
    }

    protected void SetFloat(string parameter, float value)
    {
        foreach (var animator in AsEnumerableAnimator())
            animator.SetFloat(parameter, value);
    }

    protected void SetBool(string parameter, bool value) => SetFloat(parameter, value ? 1 : 0);

    protected void HidePlate() => Node.Get<CharacterCommon>()?.TGaugePlate.Alive()?.Node.ActiveSelf = false;

    protected static ArgumentOutOfRangeException Unknown(CharacterAnimation motion) =>
        new(nameof(motion), motion, "This kind of body has no such motion.");

    IEnumerable<MeshRenderer> LivingRenderers()
    {
        foreach (var renderer in Renderers)
            if (renderer.IsAlive)
                yield return renderer;
            else
                Log.Error("モデルのレンダラが見つかりません。\n該当のプレハブをResetしてください");
    }

    [GeneratedRegex(@"_PC\d\d_(Face(_Alt\d)?|face)$")]
    internal static partial Regex FaceName { get; }
}

/// <summary>Plays the battle's motions on one body, and decides how the body is drawn.</summary>
public interface ICharacterAnimator
{
    Animator? Animator { get; }

    /// <summary>The animator of a piece of the model that moves by itself, on a node called "WEP_…".</summary>
    Animator? AltAnimator { get; }

    Animator? WeaponLAnimator { get; }
    Animator? WeaponRAnimator { get; }

    /// <summary>
    /// Plays a motion; the routine ends when the battle may go on. Null if this kind of body has no such motion.
    /// </summary>
    IEnumerator<Wait>? Play(CharacterAnimation motion);

    /// <summary>The animators that have a controller.</summary>
    IEnumerable<Animator> AsEnumerableAnimator();

    IEnumerable<Animator> AsEnumerableAnimatorWithoutAlt();
    void SetRendererEnabled(bool isEnabled);

    /// <summary>Draws the body in its colours if it is a target, and in grey otherwise.</summary>
    void SetTargetEnabled(bool isEnabled);

    void SetWeaponLAnimator(Animator animator);
    void SetWeaponRAnimator(Animator animator);
    void SetUnscaledTimeEnabled(bool isEnabled);
}
