namespace Nerith.ADV;

/// <summary>
/// Marks a scene's weather, which the host can switch. No command uses it: scripts play snow and petals as effects.
/// </summary>
public sealed class ADVWeather : Component
{
    [Authored] public Color SnowColor { get; set; } = Color.White;

    [Authored] public Color AshColor { get; set; } = Color.Parse("#808080");
}

public static class WeatherCommands
{
    public static void ActSetWeatherActive(this ADVCmds story, bool isOn) => story.Node.Below<ADVWeather>(inactive: true)?.Node.ActiveSelf = isOn;
}
