namespace Nerith.General;

/// <summary>Gives a monster the skin of its element. The monster is hidden while that loads.</summary>
public sealed class EnemyColorChanger : MaterialChanger
{
    const string Folder = "Assets/AssetBundle/Graphics/Textures/";

    /// <summary>
    /// The monster whose skin for the authored <see cref="Element"/> is shown from the start. Without it, the model keeps the
    /// skin that it was made with, which is that of earth.
    /// </summary>
    [Authored] readonly string skin = "";

    string? wanted;

    [Authored] public eElementType Element { get; private set; } = eElementType.Earth;

    public static string ModelType(eElementType element) => element switch
    {
        eElementType.Earth => "A",
        eElementType.Water => "B",
        eElementType.Fire => "C",
        eElementType.Wind => "D",
        _ => ""
    };

    /// <param name="prefabName">Such as "MOBs/em001/em001".</param>
    /// <param name="onEnd">Not called when the monster has that element already.</param>
    public void ChangeElement(string prefabName, eElementType element, Action? onEnd = null)
    {
        if (element == Element)
            return;
        Element = element;
        ReflectElement(SkinOf(prefabName.Split('/').ElementAtOrDefault(1), element), onEnd);
    }

    protected override void OnCreate()
    {
        if (skin != "")
            ReflectElement(SkinOf(skin, Element), onEnd: null);
    }

    public void ReflectElement(string file, Action? onEnd)
    {
        if (Renderer is not { } renderer)
            return;
        wanted = file;
        renderer.Enabled = false;
        ResourceLoader.LoadFor<Texture>(this, Folder + file).Subscribe(Show, _ =>
        {
            // Loads need not end in the order in which they began.
            renderer.Enabled |= wanted == file;
            onEnd?.Invoke();
        }).AddTo(this);

        void Show(Texture texture)
        {
            if (wanted == file)
                ChangeMainTexture(texture);
        }
    }

    static string SkinOf(string? monster, eElementType element) => $"MOBs/{monster}/{monster}_{ModelType(element)}_alb.tga";
}
