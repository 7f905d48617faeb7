namespace Nerith.Scenario;

/// <summary>Shakes a still, and enlarges it meanwhile so that its edges stay off the screen.</summary>
public sealed class StillAnimation(Quadnode rect)
{
    /// <summary>The zoom for a shake as wide as the screen.</summary>
    const float Zoom = 6;

    readonly ParameterData parameter = new();
    float counter;

    /// <summary>When <see cref="AnimationInit"/> was called last.</summary>
    public double StartTime { get; private set; }

    /// <summary>Callers change them in place.</summary>
    public ParameterData GetAnimationParameter() => parameter;

    public void AnimationInit() => StartTime = Time.Now;

    /// <summary>One frame's step.</summary>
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

        /// <summary>Canvas units to either side.</summary>
        public Vector2 range { get; set; }

        /// <summary>Radians a frame.</summary>
        public float speed { get; set; }

        /// <summary>The quake's progress: at 0 it is in full, from 1 on it is over.</summary>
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
