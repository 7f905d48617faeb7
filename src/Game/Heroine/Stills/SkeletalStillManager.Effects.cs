using Nerith.Effect;

namespace Nerith.UI;

// A bone names the effect that follows it: "head_STL_CMN_Layer01_00_b" carries STL_CMN_Layer01_00.
public sealed partial class SkeletalStillManager
{
    const string BONE_SIGN_STL = "STL";

    /// <summary>Effects with this in their names lie behind the figure, all others in front of it.</summary>
    const string EFFECT_SIGN_BACKWARD = "Layer01";

    const float EFFECT_DISTANCE_CONSTANT = 1.171875f;

    readonly List<(int Bone, string Effect, Transform Follower)> boneFollowers = [];
    readonly List<EffHandle?> effectHandles = [];

    /// <summary>The name of the effect that a bone carries; empty for none.</summary>
    public static string GetEffectNameFromBone(string boneName) => string.Join('_',
        boneName.Split('_').SkipWhile(static part => part != BONE_SIGN_STL).Where(static part => part is not ("b" or "f")));

    /// <summary>Scales the effects, on top of the still's own scale.</summary>
    public void SetEffectScale(float scale) => boneFollowers.ForEach(entry => entry.Follower.LocalScale = new(scale));

    protected override void OnEnable() => PlayEffect();

    protected override void OnDisable() => StopEffect();

    /// <summary>
    /// Creates a node for each bone with an effect. It lies within a layer of the still, so that the effect is scaled and
    /// turned with that.
    /// </summary>
    void InitBoneFollower(SkeletonData skeleton)
    {
        boneFollowers.ForEach(static entry => entry.Follower.Node.Destroy());
        boneFollowers.Clear();
        foreach (var (index, bone) in skeleton.Bones.Index())
        {
            var effect = GetEffectNameFromBone(bone.Name);
            var layer = effect.Contains(EFFECT_SIGN_BACKWARD) ? BackgroundImage.Node : SkeletonAnimation.Node;
            if (MasterData.GetMEffectAll().Any(row => row.Name == effect))
                boneFollowers.Add((index, effect, new Scenode(bone.Name, layer).Transform));
        }
    }

    void PlayEffect()
    {
        StopEffect();
        if (!IsActive)
            return;
        foreach (var (_, effect, follower) in boneFollowers)
            effectHandles.Add(UIManager.Instance.PlayEffect(
                effect, Vector3.Zero, EFFECT_DISTANCE_CONSTANT, EFFECT_DISTANCE_CONSTANT, parent: follower));
    }

    void StopEffect()
    {
        foreach (var handle in effectHandles)
            if (handle is { status: not EffHandle.Status.Stopped } && UIManager.IsInstance)
                UIManager.Instance.StopEffect(handle, isHide: true);
        effectHandles.Clear();
    }

    void LateUpdateEffectTransform()
    {
        foreach (var (bone, _, follower) in boneFollowers)
            follower.Position = SkeletonAnimation.Transform.ToWorld(new Vector3(SkeletonAnimation.PositionOf(bone), 0));
    }
}
