using Nerith.Api.Myhome;

namespace Nerith.UI;

/// <summary>
/// Shows a login bonus with all its days. The server has given today's reward already, so the screen sends nothing.
/// </summary>
public sealed class LoginBonusPresenter : UIPresenter<LoginBonusPresenter.AwakeData>
{
    public const int EventType = 2;

    /// <summary>The type of login bonuses whose last day is celebrated.</summary>
    public const int CompletionType = 3;

    public override void ReturnUpdate(bool isOverlay)
    {
        base.ReturnUpdate(isOverlay);
        baseView.ReturnUpdate();
    }

    protected override void OnAwake(AwakeData data)
    {
        ((LoginBonusView)baseView).Init(data);
        baseView.OnAwake();
    }

    /// <summary>A whole login bonus, or one of its days.</summary>
    public sealed class AwakeData
    {
        public AwakeData(LoginBonus card)
        {
            login_bonus = card;
            if (card.EventId != 0)
                card.Type = EventType;
        }

        public AwakeData(Bonus day) => bonus = day;

        public LoginBonus login_bonus { get; } = new();

        public Bonus? bonus { get; }
    }
}
