using System.ComponentModel;
using System.ComponentModel.DataAnnotations;
using Nerith.Home;

namespace Nerith;

/// <summary>The camera and the stage of the home, while the player is there.</summary>
[Category(CATEGORY)]
public sealed class HomeDevopts
{
    public const string CATEGORY = "Home";

    static readonly PerGame<HomeDevopts> instance = new(static () => new HomeDevopts());

    public static HomeDevopts Instance => instance.Value;

    /// <summary>Degrees for a drag across the whole window.</summary>
    [DisplayName("カメラ感度"), Range(1, 1000)]
    public int Ratio { get; set { field = Math.Max(1, value); Apply(); } } = 150;

    /// <summary>In how many frames the camera would reach the pointer if it kept its first speed.</summary>
    [DisplayName("カメラアクセル"), Range(1, 100)]
    public int Accel { get; set { field = Math.Max(1, value); Apply(); } } = 8;

    [DisplayName("カメラ上下反転")]
    public bool Vertical { get; set { field = value; Apply(); } }

    [DisplayName("カメラ左右反転")]
    public bool Horizontal { get; set { field = value; Apply(); } }

    [DisplayName("更衣室カメラ感度"), Range(1, 1000)]
    public int DressRoomRatio { get; set { field = Math.Max(1, value); Apply(); } } = 150;

    [DisplayName("更衣室カメラアクセル"), Range(1, 100)]
    public int DressRoomAccel { get; set { field = Math.Max(1, value); Apply(); } } = 8;

    /// <summary>The home's own switch, which needs a member with a card.</summary>
    [DisplayName("ホームにカード画像を表示する")]
    public bool ShowCardHome
    {
        get => Top is { IsIllustMode: true };
        set
        {
            if (value != ShowCardHome)
                Top?.SwitchDisplay();
        }
    }

    [DisplayName("5人表示")]
    public bool DisplayFiveChara
    {
        get => FifthPosition is { ActiveSelf: true };
        set => FifthPosition?.ActiveSelf = value;
    }

    [DisplayName("背景表示")]
    public bool IsEnableBackground
    {
        get => Home?.HomeStageManager.GetStageObject is { ActiveSelf: true };
        set => Home?.HomeStageManager.GetStageObject?.ActiveSelf = value;
    }

    [DisplayName("GlitchTest")]
    public bool IsGlitch
    {
        get => MainCamera?.IsActivateVanticGlitch() == true;
        set => MainCamera?.ActivateVanticGlitch(value);
    }

    static HomeManager? Home => HomeManager.IsInstance ? HomeManager.Instance : null;

    static HomeTopView? Top => Scenes.FindFirst<HomeTopView>();

    static Scenode? FifthPosition => Home?.HomeStageManager.GetMapLocator?.Node.FindBelow("Position_05");

    static StageResolutionCamera? MainCamera => Camera.Main?.Node.Get<StageResolutionCamera>();

    void Apply()
    {
        if (Home?.HomeCameraManager is not { } cameras)
            return;
        // The camera goes against the drag, as if the player held the stage.
        var direction = new Vector2(Horizontal ? 1 : -1, Vertical ? 1 : -1);
        cameras.Ratio = direction * Ratio;
        cameras.DressRoomRatio = direction * DressRoomRatio;
        cameras.Accel = new(1f / Accel);
        cameras.DressRoomAccel = new(1f / DressRoomAccel);
    }
}
