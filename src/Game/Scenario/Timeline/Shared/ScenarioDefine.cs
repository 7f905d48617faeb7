/*
 * Fixes the spelling of node and track names that other code compares as strings, and builds asset
 * addresses by putting names into fixed patterns. The methods only join strings and keep no state,
 * so they can be called in any order. None of them checks that the asset exists: a misspelt or
 * empty part gives a wrong address without an error here.
 */
namespace Nerith.Scenario;

/// <summary>Names of the objects and tracks in a timeline scene, and addresses of the assets that it loads.</summary>
public static class ScenarioDefine
{
    /// <summary>
    /// ScenarioUtility.getRootInScenarioObjects stops below the node whose name equals
    /// ScenarioObjects exactly; if the scene's node had another name, the search would climb to the
    /// root.
    /// </summary>
    public const string
        SceneManager = "SceneManager",
        Presenter = "Presenter",
        MainCamera = "Main Camera",
        ScenarioObjects = "ScenarioObjects";

    /// <summary>Names of top-level tracks.</summary>
    public const string
        PauseTrack = "Pause",
        TalkTrack = "Talk",
        SubtitleTrack = "Subtitle",
        LabelTrack = "Label",
        Choice1Track = "Choice1",
        Choice2Track = "Choice2",
        InputGuardTrack = "InputGuard",
        RuleTransitionTrack = "Rule Transition Track",
        InformationTrack = "Information",
        ChatterTrack = "Chatter",
        AdditiveSceneTrack = "Additive Scene Track";

    /// <summary>Names of tracks in a character's group.</summary>
    public const string
        ActivationTrack = "Game Object Activation Track",
        TransformTweenTrack = "Transform Tween Track",
        AnimationStateTrack = "Animation State Track",
        AnimationTrack = "Animation Track",
        FacialTrack = "Facial Track",
        FacialShaderTrack = "Facial Shader Track",
        LookAtTargetTrack = "Look At Target Track",
        LookAtActivationTrack = "Look At Activation Track",
        WeaponTrack = "Weapon Track",
        WeaponTransformTweenTrack = "Weapon Transform Tween Track",
        AttachedAnimationStateTrack = "Attached Animation State Track",
        LeftWeaponAnimationStateTrack = "Left Weapon Animation State Track",
        RightWeaponAnimationStateTrack = "Right Weapon Animation State Track",
        AttachedAnimationTrack = "Attached Animation Track",
        LeftWeaponAnimationTrack = "Left Weapon Animation Track",
        RightWeaponAnimationTrack = "Right Weapon Animation Track";

    const string Graphics = "Assets/AssetBundle/Graphics";

    /// <summary>Address of a timeline scene, by the name in a script.</summary>
    public static string TimelineScenePath(string name) => $"Assets/{name}.ovra";

    /// <summary>Address of a stage of a timeline scene.</summary>
    public static string ScenePath(string name) => $"{Graphics}/Scenes/{name}.ovra";

    /// <summary>
    /// The folder is the part of the prefix before the first underscore, plus "s": "PC_01" with
    /// costume "PC_01_A_Scl" gives "Prefabs/PCs/PC_01/PC_01_A_Scl.prefab" under Graphics.
    /// </summary>
    public static string ModelPath(string prefix, string costume) =>
        $"{Graphics}/Prefabs/{prefix.Split('_')[0]}s/{prefix}/{costume}.prefab";

    /// <param name="side">"L" or "R".</param>
    public static string WeaponPath(string kind, string folder, string side) =>
        $"{Graphics}/Prefabs/WEPs/{kind}/{folder}/{folder}_{side}.prefab";

    /// <summary>
    /// Scene "S1", prefix "PC_01" and side "L" give
    /// "AssetBundle/Scenario/S1/PC_01_WEP_BI_L_AnimatorController.controller".
    /// </summary>
    public static string WeaponAnimatorPath(string scene, string prefix, string side) =>
        $"AssetBundle/Scenario/{scene}/{prefix}_WEP_BI_{side}_AnimatorController.controller";

    /// <summary>
    /// Kind and group name both the folder and the file: "A", "01" and "02" give
    /// "ITEMs/A_01/A_01_02.prefab".
    /// </summary>
    public static string ItemPath(string kind, string group, string variant) =>
        $"{Graphics}/Prefabs/ITEMs/{kind}_{group}/{kind}_{group}_{variant}.prefab";
}
