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

    int ratio = 150, accel = 8, dressRoomRatio = 150, dressRoomAccel = 8;
    bool vertical, horizontal;

    public static HomeDevopts Instance => instance.Value;

    /// <summary>Degrees for a drag across the whole window.</summary>
    [DisplayName("カメラ感度"), Range(1, 1000)]
    public int Ratio
    {
        get => ratio;
        set
        {
            ratio = Math.Max(1, value);
            Turn();
        }
    }

    /// <summary>In how many frames the camera would reach the pointer if it kept its first speed.</summary>
    [DisplayName("カメラアクセル"), Range(1, 100)]
    public int Accel
    {
        get => accel;
        set
        {
            accel = Math.Max(1, value);
            Home?.HomeCameraManager.Accel = new(1f / accel);
        }
    }

    [DisplayName("カメラ上下反転")]
    public bool Vertical
    {
        get => vertical;
        set
        {
            vertical = value;
            Turn();
        }
    }

    [DisplayName("カメラ左右反転")]
    public bool Horizontal
    {
        get => horizontal;
        set
        {
            horizontal = value;
            Turn();
        }
    }

    [DisplayName("更衣室カメラ感度"), Range(1, 1000)]
    public int DressRoomRatio
    {
        get => dressRoomRatio;
        set
        {
            dressRoomRatio = Math.Max(1, value);
            Turn();
        }
    }

    [DisplayName("更衣室カメラアクセル"), Range(1, 100)]
    public int DressRoomAccel
    {
        get => dressRoomAccel;
        set
        {
            dressRoomAccel = Math.Max(1, value);
            Home?.HomeCameraManager.DressRoomAccel = new(1f / dressRoomAccel);
        }
    }

    [DisplayName("5人表示")]
    public bool DisplayFiveChara
    {
        get => FifthPlace is { ActiveSelf: true };
        set => FifthPlace?.ActiveSelf = value;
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

    static Scenode? FifthPlace => Home?.HomeStageManager.GetMapLocator?.Node.FindBelow("Position_05");

    static StageResolutionCamera? MainCamera => Camera.Main?.Node.Get<StageResolutionCamera>();

    void Turn()
    {
        // The camera goes against the drag, as if the player held the stage.
        var way = new Vector2(horizontal ? 1 : -1, vertical ? 1 : -1);
        Home?.HomeCameraManager.Ratio = way * ratio;
        Home?.HomeCameraManager.DressRoomRatio = way * dressRoomRatio;
    }
}
