/*
 * Steps the fog values of every manager it is given, one block for each; with an empty list only
 * the keyword switch is drawn. In each pass a helper gets the current value and its answer is
 * stored again, pressed or not, so values outside a helper's range are pulled in as soon as they
 * are shown. StepGUI draws the buttons for single numbers, and DepthGUI and BorderGUI add limits
 * to it.
 */
using System.Globalization;

namespace Nerith.General;

/// <summary>Tunes the fog of the loaded stages while they are seen. Nothing of it is saved.</summary>
public sealed class ShaderGlobalPropertyDebugWindow : DebugWindow
{
    /// <summary>
    /// The order must match X, Y, Z, W of the colour's vector, since a button's place is used as
    /// the index into it.
    /// </summary>
    static readonly string[] channels = ["R", "G", "B", "A"];
    static readonly EditorOptionsWrap switchSize = new() { width = 90 };

    readonly DebugRuntimeWindow rw = new(0, 0, 800, 20);

    public IReadOnlyList<ShaderGlobalPropertyManager> managers { get; set; } = [];

    protected override void OnGUI()
    {
        rw.Init();
        if (!rw.Window(nameof(ShaderGlobalPropertyDebugWindow), Close))
            return;
        using (rw.HorizontalScope())
        {
            rw.LabelField("Shader Keyword : _SKELLAN_FOG");
            // Fog is static and takes no manager, unlike everything in the blocks below.
            if (rw.Button("ON", switchSize))
                ShaderGlobalPropertyManager.Fog(true);
            if (rw.Button("OFF", switchSize))
                ShaderGlobalPropertyManager.Fog(false);
        }
        using var indent = rw.IndentScope();
        foreach (var manager in managers)
            ManagerGUI(manager);
    }

    void ManagerGUI(ShaderGlobalPropertyManager manager)
    {
        using (rw.HorizontalScope())
        {
            rw.LabelField(manager.Node.Scene?.Name ?? "null");
            if (rw.Button("強制更新"))
                manager.ForceUpdate();
        }
        using (rw.HorizontalScope())
        {
            rw.LabelField("濃度", Text(manager.FogRate.Value));
            // Adds a fixed 0.1 and not a tenth of the present value: 0.5 becomes 0.6.
            if (rw.Button("+10%"))
                manager.FogRate.Value += 0.1f;
            if (rw.Button("-10%"))
                manager.FogRate.Value -= 0.1f;
        }
        manager.ColorDirect.Value = ColorGUI("Color Direct", manager.ColorDirect.Value);
        manager.ColorScattered.Value = ColorGUI("Color Scattered", manager.ColorScattered.Value);
        manager.StartDepth.Value = DepthGUI("深度：Near", manager.StartDepth.Value);
        manager.EndDepth.Value = DepthGUI("深度：Far", manager.EndDepth.Value);
        manager.BorderOffset.Value = BorderGUI("Border Offset", manager.BorderOffset.Value);
        manager.BorderWidth.Value = BorderGUI("Border Width", manager.BorderWidth.Value);
        manager.ScrollSpeedX.Value = uvGUI("霧テクスチャースクロール：u", manager.ScrollSpeedX.Value);
        manager.ScrollSpeedZ.Value = uvGUI("霧テクスチャースクロール：v", manager.ScrollSpeedZ.Value);
        // Borrowed from the borders for its steps and its range of 0 to 10.
        manager.CloudMapScale.Value = BorderGUI("霧テクスチャースクロール：倍率", manager.CloudMapScale.Value);
    }

    Color ColorGUI(string label, Color color)
    {
        rw.LabelField(label, $"R {Text(color.R)}  G {Text(color.G)}  B {Text(color.B)}  A {Text(color.A)}");
        using var indent = rw.IndentScope();
        using var row = rw.HorizontalScope();
        // The buttons change this vector, and the colour is built from it at the end; the label
        // above shows the value from before a press until the next pass.
        var value = color.ToVector();
        foreach (var (words, step) in ((string, float)[])[("+10%", 0.1f), ("-10%", -0.1f)])
        {
            rw.LabelField(words);
            // Each channel is clamped by itself, so a step up and down need not lead back: 0.95
            // goes up to 1 and then down to 0.9.
            for (var i = 0; i < channels.Length; i++)
                if (rw.Button(channels[i]))
                    value[i] = Math.Clamp(value[i] + step, 0, 1);
        }
        return new Color(value.X, value.Y, value.Z, value.W);
    }

    /// <summary>
    /// The limits apply after the step: 98 with +5m becomes 100, and 0.5 with -1m becomes 0.
    /// </summary>
    float DepthGUI(string label, float value) => Math.Clamp(StepGUI(label, value, [5, 1, 0.1f], "m"), 0, 100);

    float BorderGUI(string label, float value) => Math.Clamp(StepGUI(label, value, [1, 0.5f, 0.1f]), 0, 10);

    /// <summary>
    /// Without limits, so a scroll speed can go below zero.
    /// </summary>
    float uvGUI(string label, float value) => StepGUI(label, value, [1, 0.1f, 0.01f]);

    /// <summary>
    /// Draws one row of buttons that add and one that take away, both in the order of steps: 5, 1
    /// and 0.1 with "m" give "+5m", "+1m", "+0.1m" and then the same with a minus. Returns the
    /// changed value and stores nothing itself.
    /// </summary>
    float StepGUI(string label, float value, float[] steps, string unit = "")
    {
        rw.LabelField(label, Text(value));
        using var indent = rw.IndentScope();
        foreach (var sign in (int[])[1, -1])
            using (rw.HorizontalScope())
                foreach (var step in steps)
                    if (rw.Button($"{(sign > 0 ? "+" : "-")}{Text(step)}{unit}"))
                        value += sign * step;
        return value;
    }

    /// <summary>
    /// At most three decimals, which hides the rounding errors that repeated steps of 0.1 pile up
    /// in a float.
    /// </summary>
    static string Text(float value) => value.ToString("0.###", CultureInfo.InvariantCulture);
}
