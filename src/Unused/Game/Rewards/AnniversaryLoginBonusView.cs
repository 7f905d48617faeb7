namespace Nerith.UI;

/// <summary>A login bonus for an anniversary, with a heroine's portrait instead of a card of days.</summary>
public sealed class AnniversaryLoginBonusView : LoginBonusView
{
    public const string Template = "ViewNew/UI_view_LoginBonusAnniversary";

    const int Heroine = 5;

    [Authored] readonly HeroineIcon? charaIconImage = null;

    protected override void SetOpenComplateCallback() { }

    protected override void SetUp(int type) => charaIconImage?.SetHeroine(Heroine);
}
