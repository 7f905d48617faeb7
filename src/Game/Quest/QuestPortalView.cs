namespace Nerith.UI;

/// <summary>The first screen of the quests.</summary>
public sealed partial class QuestPortalView : UIView
{
    /// <summary>The lists with which it was opened, so that it can be opened anew without asking the server.</summary>
    public object? Context => NotBuilt.Yet<object?>("the lists of the quest portal", null);
}
