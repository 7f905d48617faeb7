/*
 * Walks an animator from its controller down to its layers, their current states and clips, and
 * writes a row for each through EditorWrap. The label calls there have empty bodies, so in the
 * game the values are read and formatted but nothing appears.
 */
using System.Globalization;

namespace Nerith;

/// <summary>Lists what an animator does, as rows of an inspector.</summary>
public static class DetailGUI
{
    public static void AnimatorGUI(string label, Animator? animator)
    {
        // Without an animator this row still comes, reading "null", and is the only one.
        EditorWrap.LabelField(label, animator?.Node.Name ?? "null");
        if (animator is null)
            return;
        EditorWrap.LabelField("Controller", animator.Controller?.ToString());
        EditorWrap.LabelField("Update Mode", animator.IsUnscaled ? "Unscaled" : "Normal");
        EditorWrap.LabelField("layerCount", Text(animator.LayerCount));
        for (var i = 0; i < animator.LayerCount; i++)
        {
            EditorWrap.LabelField($"layer[{i}]");
            // Lasts until the end of this pass of the loop, so the next layer's heading is outside
            // it again. StateInfoGUI and ClipInfoGUI open a further level inside it.
            using var indent = new EditorWrap.IndentLevelScope();
            EditorWrap.LabelField("Weight", Text(animator.GetLayerWeight(i)));
            StateInfoGUI("Current State Info", animator.Current(i));
            foreach (var (number, clip) in animator.CurrentClips(i).Index())
                ClipInfoGUI($"clipInfos[{number}]", clip);
        }
    }

    public static void StateInfoGUI(string label, StateInfo stateInfo)
    {
        EditorWrap.LabelField(label);
        using var indent = new EditorWrap.IndentLevelScope();
        EditorWrap.LabelField("Normalized Time", Text(stateInfo.NormalizedTime));
        EditorWrap.LabelField("Length", Text(stateInfo.Length));
    }

    public static void ClipInfoGUI(string label, AnimationClip clip)
    {
        EditorWrap.LabelField(label, clip.Name);
        using var indent = new EditorWrap.IndentLevelScope();
        EditorWrap.LabelField("Length", Text(clip.Length));
    }

    /// <summary>
    /// The invariant culture keeps the decimal point the same on every device: 0.5 is "0.5", and 2
    /// is "2".
    /// </summary>
    static string Text(float value) => value.ToString(CultureInfo.InvariantCulture);
}
