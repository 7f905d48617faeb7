/*
 * Opens the raid screens with the contexts of their own presenters: the top screen and the targets
 * through Content, the participants and the result through Overlay. C# prefers these overloads to
 * those that take an object whenever the argument has the exact context type.
 */
using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of the raid event.
public sealed partial class MainCanvas
{
    public static UIView? AddTarskTopView(TarskTopPresenter.Context context) => Content(VIEW_TARSK_TOP, context);
    public static UIView? AddTarskTargetsView(TarskTargetsPresenter.Context context) =>
        Content(VIEW_TARSK_TARGETS, context);
    public static UIView? AddTarskParticipantsView(TarskParticipantsPresenter.Context context) =>
        Overlay(VIEW_TARSK_PARTICIPANTS, context);
    public static UIView? AddTarskResultView(TarskResultPresenter.Context context) =>
        Overlay(VIEW_TARSK_RESULT, context);
}

public static partial class AssetPath
{
    /// <summary>
    /// The overloads that take an object use these names too, so a change here reaches both.
    /// </summary>
    public const string VIEW_TARSK_TOP = "UI_view_TarskTop";
    public const string VIEW_TARSK_TARGETS = "UI_sub_TarskList";
    public const string VIEW_TARSK_RESULT = "UI_view_TarskResultReward";
    public const string VIEW_TARSK_PARTICIPANTS = "UI_sub_TarskListC";
}
