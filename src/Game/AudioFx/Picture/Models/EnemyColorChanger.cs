namespace Nerith.General;

/// <summary>Gives a monster the skin of its element. The monster is hidden while that loads.</summary>
public sealed class EnemyColorChanger : MaterialChanger
{
    const string Folder = "Assets/AssetBundle/Graphics/Textures/";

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
        var name = prefabName.Split('/').ElementAtOrDefault(1);
        ReflectElement($"MOBs/{name}/{name}_{ModelType(element)}_alb.tga", onEnd);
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
}
