using Nerith.UI;
using static Nerith.Battle.BattleResultUtility;
using static Nerith.General.SoundDefine;

namespace Nerith.Battle;

/// <summary>A box that opens when its turn has come, and the reward that leaps out of it.</summary>
public sealed class DropIconNode : Component, IUpdate
{
    /// <summary>Seconds between the opening of a box and that of the next.</summary>
    public const float DELAY_TIME = 0.3f;

    [Authored] readonly ItemIcon itemImage = null!;
    [Authored] readonly Text valueText = null!, infoText = null!;
    [Authored] readonly Scenode infoTop = null!, button = null!;
    [Authored] readonly UISwitch switcher = null!;
    [Authored] readonly Animator dropAnim = null!;
    [Authored] readonly ImageEx? closeBox = null, openBox = null;

    TreasureTextureSet? box;
    int order;
    float passedTime;
    bool isRare, isSkipped;

    /// <summary>Raised when the box begins to open. A skipped animation doesn't raise it.</summary>
    public event Action? Opened;

    public bool IsFinished => isSkipped || dropAnim.Enabled && dropAnim.Current().NormalizedTime >= 1;

    /// <param name="index">The index of the box, which decides when it opens.</param>
    public void SetItemData(DropView.DropItem drop, TreasureTextureSet? textures, int index = 0)
    {
        box = textures;
        order = index;
        isRare = drop.IsRare;
        Node.ActiveSelf = true;
        itemImage.ShowBare(drop.Type, drop.Id);
        valueText.Value = $"× {drop.Quantity}";
        infoText.Value = drop.Text;
        infoTop.ActiveSelf = drop.Text != "";
        switcher.SetMode(isRare ? SwitchMode.PatternC : SwitchMode.PatternA);
    }

    public void SkipShow()
    {
        isSkipped = true;
        Show();
        dropAnim.Play("Open", normalizedTime: 1);
    }

    /// <summary>Turns off the details that a long press opens.</summary>
    public void ClickDisable() => itemImage.LongClick = null;

    public void Update()
    {
        if (dropAnim.Enabled || box is { IsSettled: false })
            return;
        if (passedTime == 0)
        {
            box?.Close.SetTexture(closeBox);
            box?.Open.SetTexture(openBox);
        }
        passedTime += Time.UnscaledDelta;
        if (passedTime <= order * DELAY_TIME)
            return;
        Show();
        Opened?.Invoke();
    }

    void Show()
    {
        dropAnim.Enabled = true;
        button.ActiveSelf = true;
    }

    /// <summary>The animation calls this as the lid flies open.</summary>
    void Burst()
    {
        if (isSkipped)
            return;
        Cascade.PlayNote(order);
        SoundUtility.PlaySE(isRare ? eSoundIDs.se_0293_sys_reward : eSoundIDs.se_0305_sys_cmn_box_open);
    }
}
