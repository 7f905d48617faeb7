namespace Nerith.Scenario;

public sealed partial class ModelAgent
{
    /// <summary>Maps each placeholder of a floating weapon in the scene to the real weapon.</summary>
    readonly Dictionary<Transform, Transform> replaceBitDic = [];

    public bool isBitReplaced => replaceBitDic.Count == 0;

    /// <summary>Loads a weapon such as "SW/WEP_SW01" and attaches it to a figure, hidden.</summary>
    public void LoadWeapon(string? weaponName, string prefix, ScenarioPcProperties figure,
        Vector3 position = default, Vector3 angles = default)
    {
        if (weaponName?.Split('/') is not [var kind, var folder, ..])
            return;
        foreach (var side in kind is "SW" or "SP" ? ["R"] : (string[])["L", "R"])
            LoadCounted(ScenarioDefine.WeaponPath(kind, folder, side), weapon =>
            {
                var isBit = kind == "BI";
                var anchor = Anchor(figure, isBit, side);
                var dummy = anchor.Node.Children.FirstOrDefault();
                Hang(weapon, anchor, position, angles);
                // Floating weapons are shown and hidden by their anchor, others by themselves.
                weapon.ActiveSelf = isBit;
                anchor.Node.ActiveSelf = !isBit;
                if (isBit && weapon.Get<Animator>() is { } animator)
                    Animate(animator, dummy, prefix, figure, side);
            });
    }

    /// <summary>
    /// Creates a weapon from a template and puts it, hidden, into a figure's right hand after five seconds. The
    /// timeline waits for it. Only tests call it.
    /// </summary>
    public IEnumerator<Wait> LoadWeaponPostProcess(Scenode template, ScenarioPcProperties figure, Vector3 position,
        Vector3 angles)
    {
        LoadRemainingCounter++;
        yield return Wait.Seconds(5);
        LoadRemainingCounter--;
        var weapon = template.Instantiate(Root);
        Hang(weapon, figure.RightHand, position, angles);
        weapon.ActiveSelf = false;
        figure.RightHand.Node.ActiveSelf = true;
    }

    /// <summary>Moves all weapons from one model to another, where they are hidden.</summary>
    public void TakeOverWeapon(Scenode old, Scenode model)
    {
        if (PropertiesOf(old) is not { } from || PropertiesOf(model) is not { } to)
            return;
        foreach (var side in (string[])["L", "R"])
        {
            Anchor(to, isBit: false, side).Node.ActiveSelf = true;
            foreach (var held in Anchor(from, isBit: false, side).Node.Children.Where(IsCarried).ToList())
                Hang(held, Anchor(to, isBit: false, side));
            foreach (var bit in Anchor(from, isBit: true, side).Node.Children.ToList())
            {
                Hang(bit, Anchor(to, isBit: true, side));
                SetBitAnimator(to, side, bit.Get<Animator>());
            }
        }
        to.ShowWeapon(false);

        // Other children of a hand are bones, which belong to the model.
        static bool IsCarried(Scenode child) =>
            child.Get<ParentConstraint>() is not null || child.Below<MeshRenderer>(inactive: true) is not null;
    }

    /// <summary>
    /// When everything is loaded, attaches the effects of the placeholders to the real floating weapons and removes the
    /// placeholders.
    /// </summary>
    public void StartCoroutineReplaceBitOnFyrexClips()
    {
        Run(Replace());

        IEnumerator<Wait> Replace()
        {
            yield return Wait.Until(() => !isLoading);
            foreach (var group in Groups)
                Repin(group, replaceBitDic.GetValueOrDefault);
            RemoveDummyBits();
        }
    }

    static string? WeaponOf(string group)
    {
        var own = GetUserSettingWeapon(group);
        var isQuest = ResumeSettings.Instance.scenarioPlayMode.Value == ResumeSettings.ScenarioPlayMode.Quest;
        return isQuest || string.IsNullOrEmpty(own) ? ScenarioUtility.DefaultWeaponDic.GetValueOrDefault(group) ?? own : own;
    }

    static Transform Anchor(ScenarioPcProperties figure, bool isBit, string side) => (side, isBit) switch
    {
        ("L", true) => figure.LeftBit,
        ("L", false) => figure.LeftHand,
        (_, true) => figure.RightBit,
        (_, false) => figure.RightHand
    };

    static void Hang(Scenode weapon, Transform anchor, Vector3 position = default, Vector3 angles = default)
    {
        weapon.SetParent(anchor.Node);
        weapon.SetLayer(anchor.Node.Layer);
        weapon.Transform.LocalPosition = position;
        weapon.Transform.LocalAngles = angles;
        weapon.Transform.LocalScale = Vector3.One;
        weapon.Get<ParentConstraint>()?.Sources = [new(anchor)];
    }

    static void SetBitAnimator(ScenarioPcProperties figure, string side, Animator? animator)
    {
        if (side == "L")
            figure.WeaponAnimatorL = animator;
        else
            figure.WeaponAnimatorR = animator;
    }

    /// <summary>
    /// Animates a floating weapon with the controller of its placeholder, or else with the scene's own controller.
    /// </summary>
    void Animate(Animator bit, Scenode? dummy, string prefix, ScenarioPcProperties figure, string side)
    {
        if (dummy?.Get<Animator>()?.Controller is { } controller)
            Lead(controller);
        else
            Load<AnimatorController>($"Assets/{ScenarioDefine.WeaponAnimatorPath(Node.Scene!.Name, prefix, side)}", Lead);
        if (dummy is not null)
            replaceBitDic.TryAdd(dummy.Transform, bit.Transform);

        void Lead(AnimatorController? found)
        {
            bit.Controller = found;
            SetBitAnimator(figure, side, bit);
        }
    }

    void RemoveDummyBits()
    {
        foreach (var dummy in replaceBitDic.Keys)
        {
            dummy.Node.ActiveSelf = false;
            dummy.Node.SetParent(presenter.ScenarioObjects.ItemFolder);
        }
        replaceBitDic.Clear();
    }
}
