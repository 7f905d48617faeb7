using Nerith.Api.DataUserInventory;
using Arguments = System.Collections.Generic.Dictionary<string, object?>;

namespace Nerith.UI;

/// <summary>
/// What lessons have brought. It stays until it is tapped, and opens before the answer is merged: its rows compare the two.
/// </summary>
public sealed class TrainingResultAnimPresenter : AnimationPresenterBase<TrainingResultAnimPresenter.Context>
{
    /// <param name="Pieces">How many more she has than before.</param>
    public sealed record Gain(int CharacterId, int Pieces);

    /// <param name="HeroineLvUpArgument">The heroines who have risen, if any has.</param>
    public sealed record Context(IReadOnlyList<Gain> Gains, IReadOnlyList<TUserHeroineInventory> Heroines,
        HeroineLvUpArgument? HeroineLvUpArgument);

    [Authored] readonly TrainingResultInfo originalObject = null!;
    [Authored] readonly Button background = null!;

    /// <summary>The levels have been celebrated too.</summary>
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
        baseView.AddOpenComplateCallback = () => Run(CheckHeroineLv(context.HeroineLvUpArgument));
    }

    static void ToLimitBreak(int characterId)
    {
        Arguments arguments = new() { ["main"] = "formation" };
        arguments.AddAfterOpenViewActionForFormationScene(
            () => MainCanvas.AddStrengthCharaView(new(characterId, isLimitBreak: true)));
        if (!LevelManager.Instance.ChangeTo(LevelManager.SceneType.Formation, arguments))
            return;
        Loading.Instance.Show(LoadingType.Tips);
        // The lessons merge the heroines' records when this screen closes; with the scene it would only vanish.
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

/// <summary>One character's pieces, on the way to her next star, and the experience of her heroine.</summary>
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
        var (total, needed) = (gain.Pieces + (owned?.Fragment ?? 0), GameDefine.GetRequireFragment(owned?.Rare ?? 0));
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
