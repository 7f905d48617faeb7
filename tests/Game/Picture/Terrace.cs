/*
 * Sets the stage for pictures. Open loads the home scene beside the current one, fixes the camera,
 * stands two figures below the scene's first root one after the other, and switches to noon. The
 * record it returns holds what it loaded, and Show and ShowSet later change the light and the
 * effects of that same camera.
 */
using System.Numerics;
using Nerith.Figures;
using Qel.Graphics.PostEffect;
using static Nerith.General.GameDefine;

namespace Nerith.Game.Tests.Picture;

/// <summary>The home's stage at noon with two heroines on it, whose shadows can be seen.</summary>
sealed record Terrace(Scene Scene, Camera Camera, LiveFigure Near, LiveFigure Far)
{
    public const string Address = "Assets/AssetBundle/Graphics/Scenes/Map_00_home.ovra";

    public StageResolutionCamera Stage => Camera.Node.Get<StageResolutionCamera>()!;

    public static async Task<Terrace> Open(TestPlayer player)
    {
        var scene = (await player.WaitFor(ResourceLoader.AssetBundleSceneLoadAsync(Address, SceneMode.Additive)))!;
        var camera = Scenes.FindFirst<StageResolutionCamera>()!.Node.Get<Camera>()!;
        // Removed before the position and angles are set by hand, so that the view rests on those
        // numbers alone.
        camera.Node.Get<CameraBrain>()!.DestroyNow();
        camera.Transform.Position = new(0, 1.75f, -6.4f);
        camera.Transform.LocalAngles = new(6.5f, 0, 0);
        var terrace = new Terrace(scene, camera, await Stand(1, new(-0.7f, 0, -1.7f), 170), await Stand(2, new(1, 0, -0.9f), 200));
        await player.Wait(0.5);
        terrace.Show(eTimezoneTypes.NOON);
        return terrace;

        async Task<LiveFigure> Stand(int character, Vector3 position, float turn)
        {
            var figure = await player.WaitFor(LiveFigure.Load(character, scene.Roots[0]));
            (figure.Transform.Position, figure.Transform.WorldAngles, figure.LooksAt) = (position, new(0, turn, 0), camera.Transform);
            figure.Face.Express("smile");
            return figure;
        }
    }

    public void Show(eTimezoneTypes zone) => Scenes.FindFirst<PostProcessTimezone>()!.Set(zone, Stage);

    /// <summary>Shows a set of post effects in place of the one before.</summary>
    public Scenode ShowSet(string xml)
    {
        var set = Snippet.Read(xml).Instantiate(Camera.Node);
        // The manager is made on the first call and found again on later ones, which then just
        // swap the set it shows.
        Camera.Node.GetOrAdd<PostEffectManager>().ShowPostEffectSet = set.Get<PostEffectSet>();
        return set;
    }
}
