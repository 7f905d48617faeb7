/*
 * Models the options offered in a scenario choice and the choices made, each as a thin wrapper
 * around a mutable JSON record. The property setters write straight through to that record, so
 * ToString shows changes at once. FromJson keeps the record it is given, so both sides see each
 * other's changes, whereas Clone goes through JSON text and yields an independent record.
 */
namespace Nerith.Velmor.Api.Models.Scenario;

/// <summary>An option of a choice in a scenario, as stored in JSON.</summary>
public sealed class SelectionObject(SelectionJson json) : JsonModel<SelectionJson>(json)
{
    public SelectionObject(SelectionType type, string tagName, string param1, string param2)
        : this(new() { Type = type, TagName = tagName, Param1 = param1, Param2 = param2 }) { }

    public SelectionType Type { get => ToJson().Type; set => ToJson().Type = value; }
    public string TagName { get => ToJson().TagName; set => ToJson().TagName = value; }
    public string Param1 { get => ToJson().Param1; set => ToJson().Param1 = value; }
    public string Param2 { get => ToJson().Param2; set => ToJson().Param2 = value; }

    public static SelectionObject FromJson(SelectionJson json) => new(json);

    public SelectionObject Clone() => new(Copy());
}

/// <summary>
/// The properties need their setters, because Clone fills a new record from JSON. Names are stored
/// in snake case, so TagName becomes tag_name, and renaming a property changes the stored key.
/// </summary>
public sealed class SelectionJson
{
    public SelectionType Type { get; set; }
    public string TagName { get; set; } = "";
    public string Param1 { get; set; } = "";
    public string Param2 { get; set; } = "";
}

/// <summary>
/// Stored as numbers, from Sel = 1 to Randomsel = 6, so inserting or reordering members changes the
/// meaning of saved JSON.
/// </summary>
public enum SelectionType { Sel = 1, Selitem, Selcos, Touchsel, Ifsel, Randomsel }

/// <summary>A choice that was made, as stored in JSON.</summary>
public sealed class SelectionLogObject(SelectionLogJson json) : JsonModel<SelectionLogJson>(json)
{
    public SelectionLogObject(string name, string value) : this(new() { Name = name, Value = value }) { }

    public string Name { get => ToJson().Name; set => ToJson().Name = value; }
    public string Value { get => ToJson().Value; set => ToJson().Value = value; }

    public static SelectionLogObject FromJson(SelectionLogJson json) => new(json);

    public SelectionLogObject Clone() => new(Copy());
}

public sealed class SelectionLogJson
{
    public string Name { get; set; } = "";
    public string Value { get; set; } = "";
}
