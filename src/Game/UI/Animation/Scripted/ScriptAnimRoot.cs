namespace Nerith.UI;

/// <summary>
/// Advances all tracks once a frame, in game time. While a component is inactive, its tracks stand still.
/// </summary>
public sealed class ScriptAnimRoot : Component, IUpdate
{
    static readonly GameComponent<ScriptAnimRoot> instance = new();

    readonly Dictionary<ScriptAnimBase, ScriptAnimSetting> settings = [];

    /// <summary>An event, because tracks start and end while they are being stepped.</summary>
    event Action<float>? OnUpdate;

    public static ScriptAnimRoot Instance => instance.Value;

    public static void AddUpdate(ScriptAnimBase script, Action<float> step)
    {
        var root = Instance;
        if (!root.settings.TryGetValue(script, out var setting))
        {
            root.settings[script] = setting = new ScriptAnimSetting(script);
            root.OnUpdate += setting.Update;
        }
        setting.OnUpdate += step;
    }

    public static void RemoveUpdate(ScriptAnimBase script, Action<float> step)
    {
        if (instance.Existing?.settings.GetValueOrDefault(script) is { } setting)
            setting.OnUpdate -= step;
    }

    /// <summary>Forgets a component with all its tracks.</summary>
    public static void RemoveUpdate(ScriptAnimBase script)
    {
        if (instance.Existing is { } root && root.settings.Remove(script, out var setting))
            root.OnUpdate -= setting.Update;
    }

    public void Update() => OnUpdate?.Invoke(Time.Delta);

    /// <summary>The running tracks of one component.</summary>
    sealed class ScriptAnimSetting(ScriptAnimBase script)
    {
        public event Action<float>? OnUpdate;

        public void Update(float seconds)
        {
            try
            {
                if (script.IsActive)
                    OnUpdate?.Invoke(seconds);
            }
            catch (Exception error)
            {
                // One listener's failure must not hold up every animation after it.
                Log.Error(error, script);
            }
        }
    }
}
