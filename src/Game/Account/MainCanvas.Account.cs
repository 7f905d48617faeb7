using static Nerith.UI.AssetPath;

namespace Nerith.UI;

// The screens of moving an account, of gift codes and of support.
public sealed partial class MainCanvas
{
    public static UIView? AddAccountCoop() => Overlay(VIEW_ACCOUNT_COOP);
    public static UIView? AddAccountPasswordSetting() => Overlay(VIEW_ACCOUNT_PASSWORD_SETTING);
    public static UIView? AddAccountVerification() => Overlay(VIEW_ACCOUNT_VERIFICATION);
    public static UIView? AddUserSupport() => Overlay(VIEW_USER_SUPPORT);
    public static UIView? AddSerialInputView() => Overlay(VIEW_SERIAL_INPUT);
}
