using Nerith.Figures;

namespace Nerith.Photo;

/// <summary>What a heroine sits on, in the poses that need it.</summary>
static class PhotoStool
{
    const string Name = "stool", Address = "Assets/AssetBundle/Graphics/Props/stool.prefab";

    /// <summary>
    /// Height in metres of the heroine for whom the stool has its natural size. It grows with taller ones.
    /// </summary>
    const float HeightOfSitter = 1.58f;

    /// <summary>The feet of the heroine who sits on it stand a little before it.</summary>
    static readonly Vector3 position = new(0, 0, -0.11f);

    /// <summary>Brings the stool for a seated pose, and hides it for any other.</summary>
    public static IEnumerator<Wait> Follow(LiveFigure figure, int animationId)
    {
        var isSeated = MasterData.IsSeatedPhotoPose(animationId);
        var stool = figure.Node.Find(Name);
        if (stool is null && isSeated)
        {
            yield return Wait.For(ResourceLoader.Instantiate(Address, figure.Node).Do(loaded => stool = loaded));
            if (stool is null)
                yield break;
            stool.Name = Name;
            stool.Transform.LocalPosition = position;
            stool.Transform.LocalScale = new(figure.Height / HeightOfSitter);
        }
        stool?.ActiveSelf = isSeated;
    }
}
