using System.ComponentModel;

namespace Nerith.General;

/// <summary>Whether a developer wants the assets of the program itself registered anew. The device keeps the answer.</summary>
[Category(CATEGORY)]
public sealed class ResourceDevopt
{
    public const string CATEGORY = "InAppResources";

    const string REGISTER_IN_APP = "Register";

    public static ResourceDevopt Instance { get; } = new();

    [DisplayName(REGISTER_IN_APP)]
    public bool RegisterInAppResources
    {
        get => Preferences.Game.GetInt(REGISTER_IN_APP) == 1;
        set
        {
            Preferences.Game.Set(REGISTER_IN_APP, value ? 1 : 0);
            Preferences.Game.Save();
        }
    }
}
