using Nerith.Api.Myhome;

namespace Nerith.UI;

/// <summary>The days of a login bonus in a row. Today's day is stamped, and then its reward is shown.</summary>
public class LoginBonusView : UIView
{
    const string effect_name = "UI_02_Home07_LoginBonus";
    const float EffectScale = 2;

    [Authored] readonly List<LoginBonusIcon> bonusObjectList = [];
    [Authored] readonly ScrollView? scrollrect = null;
    [Authored] readonly GridLayout? gridLayout = null;

    /// <summary>The buttons that scroll by a day. They are shown if not all days fit on the screen.</summary>
    [Authored] readonly Scenode? steps = null;

    Bonus? receiveBonus;
    LoginBonusIcon? receiveLoginBonusIcon, nextLoginBonusIcon;
    bool is_skip;

    /// <summary>How many days are outside the visible part, with fractions.</summary>
    float hide_num;

    protected LoginBonus Card { get; private set; } = null!;

    public void Init(LoginBonusPresenter.AwakeData data) => Card = data.login_bonus;

    public override void OnAwake()
    {
        BeforeClose += () =>
        {
            is_skip = true;
            UIManager.Instance.StopAllEffect();
        };
        SetUp(Card.Type);
        SetOpenComplateCallback();
    }

    public override void ReturnUpdate()
    {
        receiveLoginBonusIcon?.SetGetActive(active: true, isToday: false);
        nextLoginBonusIcon?.SetNextActive(true);
    }

    protected virtual void SetOpenComplateCallback()
    {
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0317_sys_login_bonus);
        AfterOpen += () => Run(LoadingWait());
    }

    protected virtual void SetUp(int type)
    {
        bonusObjectList.ForEach(static slot => slot.Node.ActiveSelf = false);
        var days = Card.BonusList.Take(bonusObjectList.Count).ToList();
        foreach (var (slot, day) in bonusObjectList.Zip(days))
        {
            var (isReceived, isToday) = (day.IsReceipt == 1, day.Days == Card.Days);
            slot.Node.ActiveSelf = true;
            slot.SetBonus(day);
            slot.SetGetActive(isReceived && !isToday, isReceived && isToday);
            if (isReceived)
            {
                receiveBonus = day;
                receiveLoginBonusIcon = slot;
            }
            else
                nextLoginBonusIcon ??= slot;
        }
        CalculateHorizontalSpaces(days.Count);
        CurrentHorizontalPosition(days.FindIndex(day => day.Days == Card.Days));
    }

    void CalculateHorizontalSpaces(int days)
    {
        if (scrollrect is null || gridLayout is null)
            return;
        var pitch = gridLayout.CellSize.X + gridLayout.Spacing.X;
        var window = ((Quadnode)scrollrect.Transform).Width;
        gridLayout.Columns = days;
        hide_num = MathF.Max(days - (window - gridLayout.Padding.Left) / pitch, 0);
        scrollrect.Content.Width = window + hide_num * pitch;
        steps?.ActiveSelf = hide_num > 0;
    }

    void CurrentHorizontalPosition(int index) =>
        scrollrect?.HorizontalPosition = hide_num > 0 ? Math.Clamp(index / hide_num, 0, 1) : 0;

    /// <summary>
    /// Scrolls by a number of days from the present position, also if a drag has ended between two days.
    /// </summary>
    protected void Step(int days)
    {
        var position = scrollrect!.HorizontalPosition;
        CurrentHorizontalPosition((int)(position >= 1 ? MathF.Ceiling(hide_num) : MathF.Round(position * hide_num)) + days);
    }

    IEnumerator<Wait> LoadingWait()
    {
        yield return Wait.Until(static () => !Loading.IsShown);
        if (is_skip || receiveLoginBonusIcon is null)
            yield break;
        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0339_sphere_open01);
        receiveLoginBonusIcon.Stamp();
        if (UIManager.Instance.PlayEffect(effect_name, Vector3.Zero, EffectScale, EffectScale, destroy: EffectPlayComplete,
            parent: receiveLoginBonusIcon.Transform) is null)
            EffectPlayComplete();
    }

    void EffectPlayComplete()
    {
        if (is_skip || !IsAlive || receiveBonus is not { } today)
            return;
        if (Card.Type == LoginBonusPresenter.CompletionType && today.Days == Card.LastBonus?.Days)
            MainCanvas.AddGetLoginBonusAllCompleteView(new((eRewardTypes)today.ItemType, today.ItemId, today.ItemQuantity));
        else
            MainCanvas.AddGetLoginBonusView(new(today));
    }
}

/// <summary>The login bonus of an event, with the event's background and title.</summary>
public sealed class LoginBonusEventView : LoginBonusView
{
    [Authored] readonly DownloadedArt imageEx = null!, imageBg = null!;
    [Authored] readonly Text textEx = null!;

    public override void OnAwake()
    {
        base.OnAwake();
        if (MasterData.GetMEvent(Card.EventId) is not { } row)
            return;
        textEx.Value = row.Name;
        // If there is a picture of the title, it contains the name.
        textEx.Node.ActiveSelf = row.Asset == "";
        if (row.Asset != "")
            Run(LoadArt(row.Asset));
    }

    IEnumerator<Wait> LoadArt(string asset)
    {
        var missing = 2;
        Loading.Instance.Show(LoadingType.Loading);
        try
        {
            imageEx.Show($"Assets/AssetBundle/UI/EventLoginTitle/{asset}.png", () => missing--);
            imageBg.Show($"Assets/AssetBundle/UI/BG/EventBonus_{asset}.png", () => missing--);
            yield return Wait.Until(() => missing == 0);
        }
        finally
        {
            Loading.Instance.Hide(LoadingType.Loading);
        }
    }
}
