using Nerith.Api.DataReward;
using Nerith.Api.Gacha;
using Nerith.Effect;
using Nerith.Tutorial;
using Nerith.UI;
using Nerith.UI.Gacha;
using static Nerith.General.TutorialDefine;

namespace Nerith.Gacha;

/// <summary>Shows the prizes of a draw as cards, then their extras, and then announces each new character.</summary>
public sealed class ResultView : UIView
{
    /// <summary>One prize of a draw.</summary>
    /// <param name="ExtendData">The extras that came with it: pieces, a limit break, a story.</param>
    public sealed record ResultData(GachaItemType Type, int Id, int Quantity, bool IsNew, IReadOnlyList<Reward> ExtendData)
    {
        public bool IsSinario => ExtendData.Any(static extra => extra.RewardType == (int)eRewardTypes.Scenario);

        public static ResultData Of(Api.DataResult.DisplayData shown)
        {
            var prize = shown.ResultData;
            var type = ((eRewardTypes)prize.RewardType).ToGachaItemType();
            if (type is null)
                Log.Error($"Draw data no type :{prize.RewardType}");
            return new(type ?? GachaItemType.Card, prize.RewardId, prize.Quantity, shown.IsNew == 1, shown.ExtendsDataList);
        }
    }

    const float SingleScale = 1.4f, ManyScale = 0.9f;
    const float DealSeconds = 0.06f, StepSeconds = 1, AnnounceSeconds = 0.5f;

    [Authored] readonly Transform resultCardTransform = null!;
    [Authored] readonly ResultCard card = null!;

    readonly List<(ResultData Data, ResultCard Card)> resultList = [];
    Routine? sequence;
    bool isPerforming;

    /// <summary>Covers the screen with a copy of the template, which opens when the player taps it.</summary>
    public void Perform(Scenode template) => Run(Perform(template.Instantiate(Node).Get<Animator>()!));

    /// <summary>Shows a draw. It can be called again for another one.</summary>
    /// <param name="gachaId">Units with a bonus in this gacha's event show it.</param>
    /// <param name="shown">Runs when everything has been shown.</param>
    public void DrawSuccess(ResponseDraw draw, int gachaId = -1, Action? shown = null)
    {
        sequence?.Stop();
        resultList.ForEach(static result => result.Card.Node.DestroyNow());
        resultList.Clear();
        foreach (var owned in draw.TUserCharacterInventoryList)
        {
            owned.Level = Math.Max(owned.Level, GameDefine.CHARA_MIN_LEVEL);
            owned.SkillLevel = Math.Max(owned.SkillLevel, GameDefine.MIN_SKILL_LEVEL);
        }
        LocalUser.Instance.UpdateTUserCharacterInventory(draw.TUserCharacterInventoryList);

        resultCardTransform.LocalScale = new(draw.ResultList.Count == 1 ? SingleScale : ManyScale);
        foreach (var data in draw.ResultList.SelectMany(static result => result.DisplayList).Select(ResultData.Of))
        {
            var copy = card.Another();
            copy.Node.Name = $"card{resultList.Count}";
            copy.Show(data, gachaId);
            resultList.Add((data, copy));
        }
        sequence = Run(ShowExtras(shown));
    }

    /// <summary>Plays a flash at a position, and ends with it. Nothing calls it.</summary>
    public static IEnumerator<Wait> OpenExtraEffect(Vector3 position)
    {
        var flash = UIManager.Instance.PlayEffect("CMN_0000_Hit_L", position, parent: GachaUI.Instance.DetailRoot);
        yield return Wait.Until(() => flash is null or { status: EffHandle.Status.Stopped });
    }

    static void Guard(bool isOn)
    {
        Header.Instance.EmphasisGuardActive(isOn, isBgActive: false);
        Header.Instance.SetActiveTouchGuard(isOn);
        Header.Instance.EmphasisTouchGuard(true);
    }

    /// <summary>Announces new characters one after the other, until the player skips the rest.</summary>
    static IEnumerator<Wait> Announce(List<MCharacter> joined)
    {
        var goesOn = true;
        for (var i = 0; goesOn && i < joined.Count; i++)
        {
            var row = joined[i];
            var text = string.Format(Word.BODY_GET_NEW_CHARACTER, row.Name, HeroineUtility.GetPersonalName(row.HeroineId));
            yield return Wait.For(Dialog.Instance.AddNewCharacterDialog(Word.TITLE_GET_NEW_CHARACTER, text, row.Id,
                skipText: i < joined.Count - 1 ? Word.SKIP_NEW_CHARACTERS : null).Do(answer => goesOn = answer));
        }
    }

    IEnumerator<Wait> Perform(Animator performer)
    {
        isPerforming = true;
        SetHeader(HeaderMode.Hide);
        GachaSceneManager.PlayDrawMusic();
        performer.Speed = 0;
        yield return Wait.For(performer.Node.Below<Button>()!.Clicked.Take(1));

        SoundUtility.PlaySE(SoundDefine.eSoundIDs.se_0743_gacha_sozai);
        performer.Speed = 1;
        yield return Wait.Until(() => performer.Current().NormalizedTime >= 1);

        performer.Node.ActiveSelf = isPerforming = false;
        SetHeader(HeaderMode.Gacha);
        GachaSceneManager.PlayMusic();
    }

    IEnumerator<Wait> ShowExtras(Action? shown)
    {
        using var backKey = BackButtonManager.RegisterBackAction(null);
        yield return Wait.Until(() => !isPerforming);
        Guard(true);
        foreach (var (index, result) in resultList.Index())
            result.Card.Deal(index * DealSeconds);
        yield return Wait.Seconds(StepSeconds);

        resultList.ForEach(static result => result.Card.ShowExtras());
        yield return Wait.Seconds(StepSeconds);

        var joined = resultList.Where(static result => result.Data is { Type: GachaItemType.Character, IsNew: true })
            .Select(static result => MasterData.GetMCharacter(result.Data.Id)).OfType<MCharacter>().Distinct().ToList();
        if (joined.Count > 0)
            yield return Wait.Seconds(AnnounceSeconds);
        yield return Wait.For(Announce(joined));

        resultList.ForEach(static result => result.Card.AllowLongPress());
        Guard(false);
        shown?.Invoke();
        LeadOn();
    }

    /// <summary>During the first tutorials, highlights the section that comes next.</summary>
    void LeadOn()
    {
        var tutorials = TutorialFlag.Instance;
        if (tutorials.IsFlag(TutorialFlag.CustomFlag.Forced_Strengthen))
        {
            SetHeader(HeaderMode.GachaResult);
            Utility.TutorialGuideCharaDialogsWithWait(Utility.TUTORIAL_GCSET_003_3,
                static () => Header.Instance.EmphasisGrandMenu(Section.GrowUp, null));
        }
        else if (tutorials.IsNotFlag(eTutorialIds.ASSETBUNDLE_DOWNLOADED_8))
        {
            LocalUser.Instance.UpdateTutorialFlags(LocalUser.Instance.TutorialFlags.CurrentValue | BitOf(eTutorialIds.HOME_7));
            SetHeader(HeaderMode.GachaResult);
            Header.Instance.EmphasisGrandMenu(Section.Home, null);
        }
    }

    void SetHeader(HeaderMode mode)
    {
        HeaderMode = mode;
        Header.ChangeHeaderModeStatic(mode);
    }
}
