using Nerith.Makers.Models;

namespace Nerith.Game.Tests;

static class MadeModels
{
    /// <summary>Hands a model from its maker to the engine, through a file that no test in another process shares.</summary>
    public static Engine.Model Load(this Makers.Models.Model made)
    {
        var folder = Directory.CreateTempSubdirectory("model");
        try
        {
            var path = Path.Combine(folder.FullName, "model.glb");
            GlbWriter.Write(made, path);
            return Engine.Model.Load(path);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
