using Nerith.Api.DataUserInventory;

namespace Nerith.UI;

/// <summary>
/// Shows what the lessons have brought, until the player taps. Open it before the answer is merged, because its rows compare
/// the answer with the player's old records.
/// </summary>
public sealed class TrainingResultAnimPresenter : AnimationPresenterBase<TrainingResultAnimPresenter.Context>
{
    /// <param name="Pieces">How many pieces the character has gained.</param>
    public sealed record Gain(int CharacterId, int Pieces);

    /// <param name="HeroineLvUpArgument">The heroines who have reached a new level; null if none has.</param>
    public sealed record Context(IReadOnlyList<Gain> Gains, IReadOnlyList<TUserHeroineInventory> Heroines,
        HeroineLvUpArgument? HeroineLvUpArgument);

    [Authored] readonly TrainingResultInfo originalObject = null!;
    [Authored] readonly Button background = null!;

    /// <summary>The celebration of the heroines' levels is over, so that taps count.</summary>
    bool isReady;

    protected override void OnAwake(Context context)
    {
        base.OnAwake(context);
        foreach (var gain in context.Gains)
        {
            var row = originalObject.Another();
            row.SetFragment(gain);
            var heroineId = MasterData.GetMCharacter(gain.CharacterId)?.HeroineId;
            row.SetHeroineExp(context.Heroines.FirstOrDefault(heroine => heroine.HeroineId == heroineId));
            row.LimitBreak = ConfirmLimitBreak;
        }
        background.Clicked.Where(_ => isReady).Subscribe(_ => baseView.Close()).AddTo(this);
        baseView.AfterOpen += () => Run(CheckHeroineLv(context.HeroineLvUpArgument));
    }

    static void ToLimitBreak(int characterId)
    {
        Arguments arguments = new() { ["main"] = "formation" };
        arguments.AddAfterOpenViewActionForFormationScene(
            () => MainCanvas.AddStrengthCharaView(new(characterId, isLimitBreak: true)));
        if (!LevelManager.Instance.ChangeTo(LevelManager.SceneType.Formation, arguments))
            return;
        Loading.Instance.Show(LoadingType.Tips);
        // The heroines' records are merged when this screen closes. A change of scenes alone would destroy it unclosed.
        MainCanvas.Instance.DeleteAllView();
        Header.Instance.SetSection(Section.Formation, isCallOnValueChanged: false);
    }

    IEnumerator<Wait> CheckHeroineLv(HeroineLvUpArgument? rise)
    {
        if (rise is not null)
            yield return MainCanvas.AddHeroineLvUp(rise).ToYieldInstruction();
        isReady = true;
    }

    void ConfirmLimitBreak(int characterId)
    {
        if (isReady)
            Dialog.Instance.AddYesNoDialog(Word.DIALOG_TILE_CONFIRM,
                    "限界突破画面に移動します。\nよろしいですか？\n\n※レッスン完了画面は閉じます")
                .Where(static isYes => isYes).Subscribe(_ => ToLimitBreak(characterId)).AddTo(this);
    }
}

/// <summary>The pieces that a character has gained towards her next star, and the experience of her heroine.</summary>
public sealed class TrainingResultInfo : Component
{
    [Authored] readonly ItemIcon charaIcon = null!, rewardIcon = null!;
    [Authored] readonly Text charaName = null!, heroineName = null!, getFragmentText = null!, fragmentNumText = null!,
        fragmentMaxNumText = null!, heroineExpText = null!;
    [Authored] readonly Scenode heroineExpParent = null!;
    [Authored] readonly Slider fragmentGauge = null!;
    [Authored] readonly Button limitBreakButton = null!;

    int characterId;

    public Action<int>? LimitBreak { get; set; }

    public void SetFragment(TrainingResultAnimPresenter.Gain gain)
    {
        characterId = gain.CharacterId;
        var owned = LocalUser.Instance.GetTUserCharacterInventoryByCharaId(characterId);
        var row = MasterData.GetMCharacter(characterId);
        charaIcon.SetItem(owned);
        rewardIcon.ShowAlone(ItemIconType.CharacterFragment, characterId);
        charaName.Value = row?.Name ?? "";
        heroineName.Value = MasterData.GetMHeroine(row?.HeroineId ?? 0)?.Name ?? "";
        var total = gain.Pieces + (owned?.Fragment ?? 0);
        var needed = GameDefine.GetRequireFragment(owned?.Rare ?? 0);
        getFragmentText.Value = $"+{gain.Pieces}";
        fragmentNumText.Value = $"{total}";
        fragmentMaxNumText.Value = needed > 0 ? $"/ {needed}" : "MAX";
        fragmentGauge.Value = needed > 0 ? Math.Min((float)total / needed, 1) : 1;
        limitBreakButton.Node.ActiveSelf = needed > 0 && total >= needed;
    }

    public void SetHeroineExp(TUserHeroineInventory? after)
    {
        var before = after is null ? null : LocalUser.Instance.GetTUserHeroineInventoryByHeroineId(after.HeroineId);
        var gained = before is null ? 0 : after!.Exp - before.Exp;
        heroineExpText.Value = $"+{gained}";
        heroineExpParent.ActiveSelf = gained >= 1;
    }

    void ClickLimitBreak() => LimitBreak?.Invoke(characterId);
}
