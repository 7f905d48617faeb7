namespace Nerith.UI;

// The templates of the screens of moving an account, of gift codes and of support.
public static partial class AssetPath
{
    public const string VIEW_USER_SUPPORT = "UI_sub_support";
    public const string VIEW_ACCOUNT_COOP = "UI_sub_accountcoop";
    public const string VIEW_ACCOUNT_VERIFICATION = "UI_sub_passwordinput";
    public const string VIEW_ACCOUNT_PASSWORD_SETTING = "UI_sub_passwordsetting";
    public const string VIEW_SERIAL_INPUT = "UI_sub_Serial";
    public const string VIEW_SERIAL_GET = "UI_anim_SerialGet";
}
