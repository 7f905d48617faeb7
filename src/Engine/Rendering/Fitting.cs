namespace Nerith.Engine;

/// <summary>Puts separate models, such as weapons, on a figure.</summary>
public static class Fitting
{
    /// <summary>
    /// Shows one mesh of a model and hides its others. From now on it follows the figure's bones instead of its own
    /// ones of the same names, wherever the model itself stands.
    /// </summary>
    public static void FitTo(this Scenode model, Scenode figure, string mesh)
    {
        var renderers = model.AllBelow<MeshRenderer>(inactive: true).ToList();
        var shown = renderers.Find(renderer => renderer.Node.Name == mesh)
            ?? throw new ArgumentException($"{model} has no mesh \"{mesh}\" for {figure}.", nameof(mesh));
        foreach (var renderer in renderers)
            renderer.Node.ActiveSelf = renderer == shown;
        shown.Bones =
            shown.Bones.ConvertAll(bone => figure.Tree().First(node => node.Name == bone.Name && !node.IsBelow(model)));
    }
}
