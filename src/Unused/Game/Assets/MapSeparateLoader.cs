namespace Nerith.General;

/// <summary>Loads the pieces of a large map one after the other, so that no frame has to bear them all.</summary>
public sealed class MapSeparateLoader : Component
{
    int next;

    /// <summary>What stands before the path of every part.</summary>
    [Authored] public string CommonPath { get; set; } = "";

    [Authored] public List<Part> Parts { get; } = [];

    /// <summary>A part that cannot be loaded is left out.</summary>
    public void LoadStart(Action finished) => Run(Load(finished));

    /// <summary>The same, after all that nobody uses has been let go.</summary>
    public void ClearAndLoad(Action finished)
    {
        Assets.ForgetUnused();
        GC.Collect();
        LoadStart(finished);
    }

    IEnumerator<Wait> Load(Action finished)
    {
        while (next < Parts.Count)
        {
            var part = Parts[next++];
            yield return Wait.For(ResourceLoader.LoadFor<Scenode>(this, CommonPath + part.Path).Do(template =>
            {
                var loaded = template.Instantiate(part.Anchor ?? Node);
                if (part.LightMap >= 0)
                    foreach (var surface in loaded.AllBelow<MeshRenderer>(inactive: true))
                    {
                        surface.LightMap = part.LightMap;
                        surface.LightMapPlace = part.LightMapPlace;
                    }
                Warmup.Request(loaded);
            }));
        }
        finished();
    }

    public sealed class Part
    {
        [Authored] public Scenode? Anchor { get; set; }

        [Authored] public string Path { get; set; } = "";

        /// <summary>Its light map among those of the scene; below 0 for none, or for that of its template.</summary>
        [Authored] public int LightMap { get; set; } = -1;

        [Authored] public Vector4 LightMapPlace { get; set; } = new(1, 1, 0, 0);
    }
}
