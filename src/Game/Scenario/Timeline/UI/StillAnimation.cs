namespace Nerith.Scenario;

/// <summary>Shakes a still and enlarges it meanwhile, so that its edges stay outside of the screen.</summary>
public sealed class StillAnimation(Quadnode rect)
{
    /// <summary>Zoom for a movement as wide as the screen.</summary>
    const float Zoom = 6;

    readonly ParameterData parameter = new();
    float counter;

    /// <summary>Time of the last call of <see cref="AnimationInit"/>.</summary>
    public double StartTime { get; private set; }

    /// <summary>The parameters, which callers can change directly.</summary>
    public ParameterData GetAnimationParameter() => parameter;

    public void AnimationInit() => StartTime = Time.Now;

    /// <summary>Applies one frame of the animation.</summary>
    public void AnimationSelect(StillAnimationType type, ParameterData parameters)
    {
        if (type == StillAnimationType.Vibration)
            VibrationAnimation(parameters);
    }

    public void VibrationAnimation(ParameterData quake)
    {
        var strength = 1 - Math.Clamp(quake.duration, 0, 1);
        counter += quake.speed;
        rect.AnchoredPosition = quake.range * strength * new Vector2(MathF.Sin(counter), MathF.Cos(counter));
        var share = MathF.Max(quake.range.X / GameDefine.WIDTH, quake.range.Y / GameDefine.HEIGHT);
        rect.LocalScale = new(new Vector2(share * Zoom * strength + 1), 1);
    }

    public sealed class ParameterData
    {
        public ParameterData() => Init();

        /// <summary>Range of the movement in canvas units to either side.</summary>
        public Vector2 range { get; set; }

        /// <summary>Speed of the circling movement in radians per frame.</summary>
        public float speed { get; set; }

        /// <summary>
        /// The progress of the shaking, not its length: 0 is its strong beginning, and from 1 on it has ended.
        /// </summary>
        public float duration { get; set; }

        public void Init()
        {
            range = new(0, 50);
            speed = 1;
            duration = 1;
        }
    }
}

public enum StillAnimationType { Vibration }
