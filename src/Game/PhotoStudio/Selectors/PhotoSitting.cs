using Nerith.Figures;
using static Nerith.General.FacialDefine;

namespace Nerith.Photo;

/// <summary>
/// Takes the small pictures of a window of poses or faces. The selected heroine's double, high above the stage, goes
/// through all of them, a picture a frame, while the window can be used already.
/// </summary>
public sealed class PhotoSitting : PhotoBase
{
    const int Pixels = 176;
    const float Loft = 900, Distance = 4;

    /// <summary>The moment of a movement that is photographed, as a share of its length.</summary>
    const float BestMoment = 0.5f;

    const int FramesToAnExpression = 4;

    readonly List<RenderTexture> films = [];
    Scenode? booth;

    public void TakePoses(PhotoCharaData sitter, IReadOnlyList<(int Animation, RawImage Image)> poses) =>
        Run(Take(sitter, halfHeight: 0.94f, middle: 0.88f, [.. poses.Select(static pose => pose.Image)],
            (figure, i) => Pose(figure, poses[i].Animation)));

    public void TakeFaces(PhotoCharaData sitter, IReadOnlyList<(eFacialTags Face, RawImage Image)> faces) =>
        Run(Take(sitter, halfHeight: 0.15f, middle: null, [.. faces.Select(static face => face.Image)],
            (figure, i) => MakeFace(figure, sitter.Character!.HeroineId, faces[i].Face)));

    protected override void OnDestroy()
    {
        booth?.DestroyNow();
        films.ForEach(static film => film.Dispose());
    }

    /// <param name="middle">Where the camera aims, in metres above the heroine's feet; null aims at her face.</param>
    IEnumerator<Wait> Take(PhotoCharaData sitter, float halfHeight, float? middle, IReadOnlyList<RawImage> images,
        Func<LiveFigure, int, IEnumerator<Wait>> prepare)
    {
        if (MasterData.GetPhotoModel(sitter.ArmorViewID) is not { } character)
            yield break;
        booth = new Scenode("booth", Hub.Node.Parent);
        booth.Transform.Position = new(0, Loft, 0);
        LiveFigure? figure = null;
        yield return Wait.For(LiveFigure.Load(character.Id, booth).Do(loaded => figure = loaded));
        if (figure.Alive() is not { } heroine)
            yield break;
        // The heroine faces the camera, and the light falls on her as on the others.
        heroine.Transform.Rotation = Hub.Transform.Rotation * Angles.ToRotation(new(0, 180, 0));
        heroine.IsAttentive = false;
        heroine.Motion.SetBlink(false);
        heroine.Face.Blinks = false;
        yield return Wait.Frame;
        var camera = AddCamera(booth, halfHeight);
        for (var i = 0; i < images.Count; i++)
        {
            camera.Node.ActiveSelf = false;
            yield return Wait.For(prepare(heroine, i));
            var aim = middle is { } height ? heroine.Transform.Position + new Vector3(0, height, 0)
                : heroine.Node.FindBelow("Face")!.Transform.Position;
            camera.Transform.Position = aim - Hub.Transform.Forward * Distance;
            camera.Transform.Rotation = Hub.Transform.Rotation;
            var film = new RenderTexture(Pixels, Pixels);
            films.Add(film);
            var isTaken = false;
            film.Changed += () => isTaken = true;
            camera.Target = film;
            camera.Node.ActiveSelf = true;
            // A window that is put away draws nothing for a while.
            yield return Wait.Until(() => isTaken);
            images[i].Texture = film;
        }
        booth.Destroy();
    }

    static Camera AddCamera(Scenode booth, float halfHeight) => (Camera)new Scenode("camera", booth).Add(new Camera
    {
        IsOrthographic = true,
        Size = halfHeight,
        Near = 0.1f,
        Far = Distance * 2,
        Clear = ClearMode.Color,
        Background = Color.Parse("#DCEBF2"),
        DrawsShadows = false
    });

    static IEnumerator<Wait> Pose(LiveFigure figure, int animationId)
    {
        AnimationClip? clip = null;
        var path = ADV.AssetPath.ToAnimationPath(MasterData.GetMAnimation(animationId)!.filePath);
        yield return Wait.For(ResourceLoader.LoadFor<AnimationClip>(figure, path).Do(loaded => clip = loaded));
        yield return Wait.For(PhotoStool.Follow(figure, animationId));
        figure.Motion.SetBodyBaseAnim(clip);
        figure.Motion.PlayBase(BestMoment);
        yield return Wait.Frame;
        figure.Node.Below<SpringBones>()?.Reset();
    }

    static IEnumerator<Wait> MakeFace(LiveFigure figure, int heroineId, eFacialTags face)
    {
        yield return Wait.For(FacialManager.Instance.LoadAnimationClip(heroineId, face,
            clip => figure.Face.Express(clip?.Expression)));
        // The heroine's face goes softly over to the next expression.
        for (var i = 0; i < FramesToAnExpression; i++)
            yield return Wait.Frame;
    }
}
