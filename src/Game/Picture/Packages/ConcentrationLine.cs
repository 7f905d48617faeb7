namespace Qel.Graphics.PostEffect.ShaderPackage;

/// <summary>The flickering lines with which a comic draws the eye to one point.</summary>
public sealed class ConcentrationLine : PackageBase
{
    const float TimeIncrementValue = 2;

    static readonly ShaderName moveTime = "_MoveTime", centerX = "_CenterX", centerY = "_CenterY",
        centerScale = "_CenterSacle";
    static readonly ShaderName lineAmount = "_LineAmount", lineBetweenWidth = "_LineBetweenWidth", speed = "_Speed";

    float timer;
    bool isTimerFlag = true;

    [Authored] public float CenterX { get; set; } = 0.5f;
    [Authored] public float CenterY { get; set; } = 0.5f;

    /// <summary>How large the middle is that stays free.</summary>
    [Authored] public float CenterScale { get; set; } = 0.8f;

    /// <summary>How far the lines have grown, from 0 to 1. It begins at 0 whenever the set comes to be shown.</summary>
    [Authored] public float LineAmount { get; set; } = 0.4f;

    [Authored] public float LineBetweenWidth { get; set; } = 3.4f;
    [Authored] public float Speed { get; set; } = 16;

    public void StartAnimation() => isTimerFlag = true;

    public void StopAnimation()
    {
        isTimerFlag = false;
        timer = 0;
    }

    public override void Initialize()
    {
        base.Initialize();
        LineAmount = 0;
    }

    protected override void UpdateParameter()
    {
        if (isTimerFlag)
            timer += TimeIncrementValue * Time.Delta;
    }

    protected override void SetShaderProperty(CommandList commands)
    {
        commands.Set(moveTime, timer);
        commands.Set(centerX, CenterX);
        commands.Set(centerY, CenterY);
        commands.Set(centerScale, CenterScale);
        commands.Set(lineAmount, LineAmount);
        commands.Set(lineBetweenWidth, LineBetweenWidth);
        commands.Set(speed, Speed);
    }
}
