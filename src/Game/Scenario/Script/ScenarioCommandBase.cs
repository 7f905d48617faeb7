namespace Nerith.ADV;

/// <summary>
/// Gives access to a row by its keys and parameters. Missing values, and those that are not strings, read as empty
/// strings.
/// </summary>
public class ScenarioCommandBase(ScenarioArgsBase arguments)
{
    public ScenarioArgsBase Arguments { get; } = arguments;

    /// <summary>
    /// Indices of the rows to which this one links, such as its next branch, the end of its block, or the target of a
    /// jump.
    /// </summary>
    public IReadOnlyList<int>? Targets { get; internal set; } = arguments.Json.GetValue<List<object?>?>("targets", null)
        ?.ConvertAll(static target => target is long row ? (int)row : 0);

    public string Command => Arguments.Cmd;
    public string Name => Key("name");
    public string CharaName => Name;
    public string StageName => Name;
    public string DisplayName => Key("disp_name");
    public string Voice => Key("voice");
    public string Position => Key("position");
    public string Anim => Key("anim");
    public string Eye => Key("eye");
    public string Anchor => Key("anchor");
    public string Fontsize => Key("fontsize");
    public string Title => Key("title");
    public string Layer => Key("layer");
    public string Easing => Key("easing");
    public string FieldOfView => Key("fov");
    public string Target => Key("target");
    public string LogChara => Key("log_chara");
    public string LogIcon => Key("log_icon");
    public string Heard => Key("heard");
    public string Pose => Param(0);
    public string Face => Param(1);

    public string Param(int index) => Arguments.ParamList.ElementAtOrDefault(index) as string ?? "";

    public override string ToString() => Arguments.Json.JsonString;

    string Key(string key) => Arguments.Json.GetValue(key, "");
}
