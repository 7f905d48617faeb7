using Nerith.ADV;
using Nerith.OvraEx;

namespace Nerith.EventMacro;

/// <summary>Shows the animated faces of characters in images of the interface, each with its own camera.</summary>
public sealed class IDPhoto : Component
{
    /// <summary>Width and height of the pictures in pixels.</summary>
    const int Size = 512;

    /// <summary>Half the height of the visible area, and the camera's distance from the face, in metres.</summary>
    const float CameraWidth = 0.2f, Distance = 1;

    /// <summary>
    /// Height in metres at which characters are kept who are only shown in pictures, and the distance between them.
    /// </summary>
    const float HiddenHeight = 1000, HiddenDistance = 10;

    readonly List<IDPhotoData> datas = [];

    /// <summary>
    /// Shows a character in the first raw image below a node. If she is not on the stage, she is loaded out of sight.
    /// <paramref name="onFinish"/> is also called after a failed load.
    /// </summary>
    /// <param name="angles">Degrees by which the camera moves around her face.</param>
    public void Create(Scenode holder, string cid, int heroineId, Transform parent, CharacterModel cast,
        Vector3 angles, Action? onFinish = null)
    {
        holder.ActiveSelf = false;
        Run(LoadCharacter(cid, heroineId, parent, cast)).WhenEnded(() =>
        {
            holder.Alive()?.ActiveSelf = true;
            Create(holder, cast.Find(cid)?.Model, angles);
            onFinish?.Invoke();
        });
    }

    /// <summary>
    /// Shows a model in the first raw image below a node. That ends when the image or the model is destroyed or used for
    /// another picture.
    /// </summary>
    public void Create(Scenode? holder, Scenode? model, Vector3 angles = default)
    {
        if (holder.Alive()?.Below<RawImage>(inactive: true) is not { } image
            || model.Alive()?.FindBelow("Face") is not { } face)
            return;
        datas.FindAll(data => data.Model == model || data.Image == image).ForEach(static data => data.Dispose());
        var photo = new IDPhotoData(datas, model!, image, CreateCamera(model!, face.Transform.Position, angles));
        datas.Add(photo);
        photo.AddTo(model!).AddTo(image);
    }

    protected override void OnDestroy() => datas.ToList().ForEach(static data => data.Dispose());

    static Camera CreateCamera(Scenode model, Vector3 focus, Vector3 angles)
    {
        var camera = (Camera)new Scenode("IDPhotoCamera", model.Parent).Add(new Camera
        {
            Target = new RenderTexture(Size, Size),
            IsOrthographic = true,
            Size = CameraWidth,
            Near = 0.01f,
            Far = Distance + 0.6f,
            CullingMask = Layers.Mask((int)LayerType.EventChara),
            Clear = ClearMode.Color,
            Background = Color.White,
            DrawsShadows = false
        });
        var side = model.Transform.Rotation * Angles.ToRotation(angles);
        camera.Transform.Position = focus + Vector3.Transform(Vector3.UnitZ * Distance, side);
        camera.Transform.LookAt(focus);
        return camera;
    }

    IEnumerator<Wait> LoadCharacter(string cid, int heroineId, Transform parent, CharacterModel cast)
    {
        if (!cast.IsAttached(cid) && heroineId >= 0)
            yield return Wait.For(cast.Load(cid, heroineId,
                new(parent, new(0, HiddenHeight + HiddenDistance * (datas.Count + 1), 0), Quaternion.Identity, new Acting())));
        // Her pose determines the position of her face, so it has to be applied first.
        yield return Wait.Frame;
    }

    sealed class IDPhotoData(List<IDPhotoData> datas, Scenode model, RawImage image, Camera camera) : IDisposable
    {
        readonly Texture film = image.Texture = camera.Target!;

        public Scenode Model => model;

        public RawImage Image => image;

        public void Dispose()
        {
            if (!datas.Remove(this))
                return;
            image.Alive()?.Texture = null;
            camera.Node.DestroyNow();
            film.Dispose();
        }
    }
}
